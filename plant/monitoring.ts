import {
  allEmissions,
  allLevels,
  cs2History,
  emissionHistory,
  findCs2,
  findLevel,
  latestCs2,
  latestEmissions,
  latestLevels,
  levelHistory,
  listAlarms,
} from '../src/monitoring/requests.ts'
import type { Request } from '../src/shell/request.ts'
import { dateTime, day } from './dates.ts'
import {
  cs2Points,
  everyMs,
  lastOf,
  levelGauges,
  moments,
  readingOf,
  type Device,
} from './monitoring/devices.ts'
import { alarms, emission, historyTables, latestTables } from './monitoring/emissions.ts'
import { ok, refuse, type Call, type Plant } from './plant.ts'

/** What one history may hold: a week of every reading, a year of every ninetieth. */
const mostReadings = 70_000

/** Levels, carbon disulfide and emissions: a reading every ten seconds, worked out when somebody asks. */
export function monitoring(plant: Plant): void {
  const get = (request: Request, answer: (call: Call) => unknown) =>
    plant.get(request, (call) => ok(answer(call)))

  get(latestLevels, (call) => only(call, levelGauges.map(levelNow)))
  get(findLevel, (call) => call.page(found(levelGauges, call).map(latest)))
  get(levelHistory, (call) => {
    const gauge = known(levelGauges, call)
    return call.page(asked(call, gauge, interval(call))).map((at) => past(gauge, at))
  })

  get(latestCs2, (call) => only(call, cs2Points.map(cs2Now)))
  get(findCs2, (call) => call.page(found(cs2Points, call).map(cs2Now)))
  get(cs2History, (call) => {
    const point = known(cs2Points, call)
    return asked(call, point).map((at) => past(point, at))
  })

  get(latestEmissions, (call) => {
    const point = latestTables.get(call.text('tableName')) ?? refuse('数据表不存在')
    const times = moments(Date.now() - day, Date.now(), interval(call))
    return call.page(times).map((at) => emission(point, at))
  })
  get(emissionHistory, (call) => {
    const point = historyTables.get(call.text('tableName')) ?? refuse('数据表不存在')
    const page = call.records(period(call, interval(call)))
    return { ...page, records: page.records.map((at) => emission(point, at)) }
  })
  get(listAlarms, (call) => {
    const point = latestTables.get(call.text('tableName')) ?? refuse('数据表不存在')
    return call.records(alarms(point, interval(call)))
  })

  get(allLevels, (call) => {
    call.mine()
    return {
      LDYWJ_Update: levelGauges.map(levelNow),
      Test_CS2JC_Update: cs2Points.map(cs2Now),
    }
  })
  get(allEmissions, (call) => {
    call.mine()
    return Object.fromEntries(
      [...latestTables].map(([table, point]) => [table, [emission(point, now())]]),
    )
  })
}

const now = () => moments(Date.now() - 2 * everyMs, Date.now())[0]!

function levelNow(gauge: Device) {
  const { CreateDate, NumericalValue } = latest(gauge)
  return { LDYWJ_Id: gauge.id, CreateDate, LDYWJ_Name: gauge.name, NumericalValue }
}

function cs2Now(point: Device) {
  const { CreateDate, NumericalValue } = latest(point)
  return {
    DY_TESTId: point.id,
    CreateDate,
    DYParamName: point.name,
    DYParamValue: NumericalValue,
  }
}

const latest = (device: Device) => past(device, Math.min(now(), lastOf(device)))

function past(device: Device, at: number) {
  const value = readingOf(device, at)
  const NumericalValue = value === null ? null : Number(value.toFixed(3))
  return { CreateDate: dateTime(at), name: device.name, NumericalValue, TJ: 0 }
}

/** Lists of devices come whole, on their first page. */
const only = <Row>(call: Call, rows: Row[]) => (call.number('pageNo', 1) === 1 ? rows : [])

const found = (devices: Device[], call: Call) =>
  devices.filter(({ id }) => String(id) === call.optional('id'))

const known = (devices: Device[], call: Call) => found(devices, call)[0] ?? refuse('设备不存在')

const interval = (call: Call) => Math.max(1, Math.trunc(call.number('interval')))

/** The moments of a device's readings that a history asks for. */
const asked = (call: Call, device: Device, every = 1) =>
  period(call, every).filter((at) => at <= lastOf(device))

/** Readings are kept for a year. */
function period(call: Call, every: number): number[] {
  const [from, to] = ['startTime', 'endTime'].map((name) => {
    const text = call.text(name)
    const at = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(text) ? new Date(text).getTime() : NaN
    return Number.isNaN(at) ? refuse(`参数 ${name} 格式错误`) : at
  })
  const [first, last] = [Math.max(from!, Date.now() - 365 * day), Math.min(to!, Date.now())]
  if (last - first > mostReadings * every * everyMs) refuse('数据过多，请缩短查询时间')
  return moments(first, last, every)
}
