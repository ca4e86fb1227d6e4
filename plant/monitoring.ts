import { dateTime, day } from './dates.ts'
import {
  cs2Points,
  everyMs,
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
  const get = (name: string, answer: (call: Call) => unknown) =>
    plant.get(`/hss/qelvSqlserver/${name}`, (call) => ok(answer(call)))

  get('getLDYWJUpdate', (call) => only(call, levelGauges.map(latestLevel)))
  get('getLDYWJUpdateByLDYWJ_Id', (call) =>
    call.page(found(levelGauges, call).map((gauge) => past(gauge, now()))),
  )
  get('getLDYWJHistory', (call) => {
    const gauge = known(levelGauges, call)
    return call.page(asked(call, interval(call))).map((at) => past(gauge, at))
  })

  get('getCS2Update', (call) => only(call, cs2Points.map(latestCs2)))
  get('getCS2UpdateByCS2_Id', (call) => call.page(found(cs2Points, call).map(latestCs2)))
  get('getCS2History', (call) => {
    const point = known(cs2Points, call)
    return asked(call).map((at) => past(point, at))
  })

  get('getBoilerUpdate', (call) => {
    const point = latestTables.get(call.text('tableName')) ?? refuse('数据表不存在')
    const times = moments(Date.now() - day, Date.now(), interval(call))
    return call.page(times).map((at) => emission(point, at))
  })
  get('getBoilerHistoryPage', (call) => {
    const point = historyTables.get(call.text('tableName')) ?? refuse('数据表不存在')
    const page = call.records(asked(call, interval(call)))
    return { ...page, records: page.records.map((at) => emission(point, at)) }
  })
  get('getAlarmPageByTableName', (call) => {
    const point = latestTables.get(call.text('tableName')) ?? refuse('数据表不存在')
    return call.records(alarms(point, interval(call)))
  })

  get('getAllOneMinute', (call) => {
    call.mine()
    return {
      LDYWJ_Update: levelGauges.map(latestLevel),
      Test_CS2JC_Update: cs2Points.map(latestCs2),
    }
  })
  get('getAllTenSeconds', (call) => {
    call.mine()
    return Object.fromEntries(
      [...latestTables].map(([table, point]) => [table, [emission(point, now())]]),
    )
  })
}

const now = () => moments(Date.now() - 2 * everyMs, Date.now())[0]!

function latestLevel(gauge: Device) {
  const { CreateDate, NumericalValue } = past(gauge, now())
  return { LDYWJ_Id: gauge.id, CreateDate, LDYWJ_Name: gauge.name, NumericalValue }
}

function latestCs2(point: Device) {
  const { CreateDate, NumericalValue } = past(point, now())
  return {
    DY_TESTId: point.id,
    CreateDate,
    DYParamName: point.name,
    DYParamValue: NumericalValue,
  }
}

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

/** The moments that a history asks for; readings are kept for a year. */
function asked(call: Call, every = 1): number[] {
  const [from, to] = ['startTime', 'endTime'].map((name) => {
    const text = call.text(name)
    const at = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(text) ? new Date(text).getTime() : NaN
    return Number.isNaN(at) ? refuse(`参数 ${name} 格式错误`) : at
  })
  const [first, last] = [Math.max(from!, Date.now() - 365 * day), Math.min(to!, Date.now())]
  if (last - first > mostReadings * every * everyMs) refuse('数据过多，请缩短查询时间')
  return moments(first, last, every)
}
