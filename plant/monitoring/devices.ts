/*
 * Holds the practice gauges and detectors and answers for their latest values, single devices and
 * histories. A request is narrowed to devices by id and to moments by the readings module; past
 * then turns one device and one moment into a reading. Latest values take the same path with the
 * current moment, so they match the newest entry of a history. The two kinds of device differ only
 * in their lists, their field names and how their histories are paged.
 */
import {
  cs2History,
  findCs2,
  findLevel,
  latestCs2,
  latestLevels,
  levelHistory,
} from '../../src/monitoring/requests.ts'
import type { Request } from '../../src/shell/request.ts'
import { dateTime } from '../dates.ts'
import { refuse, type Call } from '../plant.ts'
import { interval, now, period, readingOf, type Device } from './readings.ts'

/**
 * What is in `more` is spread last and so wins over the arguments before it: the gas detectors
 * pass 0 as usual and get 0.03 from detector.
 */
const gauge = (id: number, name: string, usual: number, more: Partial<Device> = {}): Device => ({
  ...{ id, name, usual, swing: 90 },
  ...more,
})

/** Levels in the pits and tanks of the acid and alkali pump station, in mm. */
const levelGauges: Device[] = [
  gauge(1, '1#浓硫酸储罐', 720),
  gauge(2, '2#浓硫酸储罐', 640),
  gauge(3, '3#浓硫酸储罐', 780, { raised: { hours: 1.6, by: 330 } }),
  gauge(4, '4#浓硫酸储罐', 510),
  gauge(5, '1#稀硫酸中间罐', 430),
  gauge(6, '2#稀硫酸中间罐', 560),
  gauge(7, '1#液碱储罐', 810),
  gauge(8, '2#液碱储罐', 690),
  gauge(9, '3#液碱储罐', 620, { silent: true }),
  gauge(10, '4#液碱储罐', 750),
  gauge(11, '碱液调配罐', 480),
  gauge(12, '碱液回收罐', 390),
  gauge(13, '酸浴循环槽东', 830),
  gauge(14, '酸浴循环槽西', 860, { raised: { hours: 7, by: 260 } }),
  gauge(15, '酸浴高位槽', 700),
  gauge(16, '硫酸锌溶解槽', 340),
  gauge(17, '卸酸地槽', 270),
  gauge(18, '卸碱地槽', 310),
  gauge(19, '酸站事故池', 150, { swing: 30 }),
  gauge(20, '碱站事故池', 120, { swing: 30 }),
  gauge(21, '中和池', 580),
  gauge(22, '次氯酸钠储罐', 650),
  gauge(23, '软水箱', 880, { swing: 60 }),
  gauge(24, '酸碱泵站集水坑', 220),
]

/**
 * Swings between 0 and about 0.06. With a rise of 0.21 a detector reads roughly 0.21 to 0.27.
 */
const detector = { usual: 0.03, swing: 0.03 }

/** Carbon disulfide: gas detectors in ppm, tank levels in mm. What a point measures shows in its name. */
const cs2Points: Device[] = [
  gauge(101, 'CS2库区东侧气体检测', 0, detector),
  gauge(102, 'CS2库区西侧气体检测', 0, { ...detector, raised: { hours: 0.9, by: 0.21 } }),
  gauge(103, 'CS2卸车台气体检测', 0, detector),
  gauge(104, 'CS2计量间气体检测', 0, detector),
  gauge(105, '黄化车间一层气体检测', 0, { usual: 0.05, swing: 0.03 }),
  gauge(106, '黄化车间二层气体检测', 0, { ...detector, silent: true }),
  gauge(107, 'CS2回收冷凝器气体检测', 0, { usual: 0.06, swing: 0.03 }),
  gauge(201, 'CS2一号储罐液位', 3900, { swing: 500 }),
  gauge(202, 'CS2二号储罐液位', 4600, { swing: 200, raised: { hours: 3, by: 700 } }),
  gauge(203, 'CS2三号储罐液位', 2800, { swing: 600 }),
  gauge(204, 'CS2计量罐液位', 860, { swing: 80 }),
  gauge(301, 'CS2储罐水封温度', 16, { swing: 2 }),
]

/** What the plant answers about each kind of device. */
export function devices(get: (request: Request, answer: (call: Call) => unknown) => void): void {
  get(latestLevels, (call) => only(call, levelsNow()))
  // An id that no device has gives an empty list here, while the histories refuse it.
  get(findLevel, (call) => call.page(found(levelGauges, call).map(latest)))
  get(levelHistory, (call) => {
    const gauge = known(levelGauges, call)
    return call.page(period(call, interval(call))).map((at) => past(gauge, at))
  })

  get(latestCs2, (call) => only(call, cs2Now()))
  get(findCs2, (call) => call.page(cs2Now(found(cs2Points, call))))
  // Takes no interval and no page: every reading of the period comes at once. The limit in period
  // therefore allows about eight days, 70,000 readings of ten seconds each.
  get(cs2History, (call) => {
    const point = known(cs2Points, call)
    return period(call, 1).map((at) => past(point, at))
  })
}

export const levelsNow = () =>
  levelGauges.map((gauge) => {
    const { CreateDate, NumericalValue } = latest(gauge)
    return { LDYWJ_Id: gauge.id, CreateDate, LDYWJ_Name: gauge.name, NumericalValue }
  })

/**
 * Without an argument it covers all points; findCs2 passes the ones it has found.
 */
export const cs2Now = (points = cs2Points) =>
  points.map((point) => {
    const { CreateDate, NumericalValue } = latest(point)
    return {
      DY_TESTId: point.id,
      CreateDate,
      DYParamName: point.name,
      DYParamValue: NumericalValue,
    }
  })

const latest = (device: Device) => past(device, now())

function past(device: Device, at: number) {
  const value = readingOf(device, at)
  // A silent device keeps null, so that it can be told from a reading of 0. Other values are
  // rounded to three decimals, 0.04217 to 0.042.
  const NumericalValue = value === null ? null : Number(value.toFixed(3))
  return { CreateDate: dateTime(at), name: device.name, NumericalValue, TJ: 0 }
}

/** Lists of devices come whole, on their first page. */
const only = <Row>(call: Call, rows: Row[]) => (call.number('pageNo', 1) === 1 ? rows : [])

/**
 * Compares as text, so "7" finds gauge 7 but "07" finds nothing.
 */
const found = (devices: Device[], call: Call) =>
  devices.filter(({ id }) => String(id) === call.optional('id'))

const known = (devices: Device[], call: Call) => found(devices, call)[0] ?? refuse('设备不存在')
