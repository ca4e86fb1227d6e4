import type { PageName, PageTaking } from '@/pages'
import { http, recordsOf } from '@/shell/http'
import type { ChartQuery } from './charts'
import { askedFor, type Period } from './period'
import { reading, type DeviceValue, type Reading } from './reading'
import {
  cs2History,
  findCs2,
  findLevel,
  latestCs2,
  latestLevels,
  levelHistory,
  type Cs2Row,
  type LevelRow,
  type PastRow,
} from './requests'
import { noValue } from './values'

/** A device as the list of all knows it; its history may lack the name. */
interface Device {
  id: string
  name?: string
}

/** What the history page hears: the device's number under the key of its kind, and its name. */
export type DeviceQuery = Record<`${string}id`, Reading['id']> & { name: string }

export interface DeviceKind {
  name: string
  /** What one device is called before its number and its name. */
  device: string
  /** The name of a drawing among our own. */
  picture: string
  /** All that its devices measure: a chart each. */
  values: readonly [DeviceValue, ...DeviceValue[]]
  listPage: PageName
  /** What the search asks for. */
  sought: string
  historyPage: PageTaking<DeviceQuery>
  /** How the history page hears which device it is about. */
  idKey: `${string}id`
  barsPage: PageTaking<ChartQuery>
  latest: () => Promise<Reading[]>
  find: (id: string) => Promise<Reading[]>
  history: (device: Device, period: Period, pageNo: number) => Promise<Reading[]>
  /** Its history comes whole, not page by page. */
  historyIsWhole?: boolean
}

const firstTen = { pageSize: 10, pageNo: 1 }

const past = (of: DeviceValue, { id, name }: Device, row: PastRow) =>
  reading(
    { id, name: row.name || name, time: row.CreateDate, value: row.NumericalValue, of },
    row.TJ,
  )

const level: DeviceValue = {
  label: '液位数值(mm)',
  unit: 'mm',
  decimals: 0,
  limit: 1000,
  secondLimit: 500,
  curve: '雷达液位',
}

export const fromLevelRow = (row: LevelRow) =>
  reading({
    id: row.LDYWJ_Id,
    name: row.LDYWJ_Name,
    time: row.CreateDate,
    value: row.NumericalValue,
    of: level,
  })

export const levelGauges: DeviceKind = {
  name: '雷达液位',
  device: '液位',
  picture: 'ldyw',
  values: [level],
  listPage: 'levels',
  sought: '输入搜索的雷达液位计编号',
  historyPage: 'levelHistory',
  idKey: 'ldywid',
  barsPage: 'deviceBars',
  latest: async () => recordsOf(await http.get(latestLevels, { pageNo: 1 })).map(fromLevelRow),
  async find(id) {
    const rows = recordsOf(await http.get(findLevel, { id, ...firstTen }))
    return rows.map((row) => past(level, { id }, row))
  },
  async history(device, period, pageNo) {
    const question = { id: device.id, ...askedFor(period), interval: 90, pageNo }
    const rows = recordsOf(await http.get(levelHistory, question))
    return rows.map((row) => past(level, device, row))
  },
}

const gas: DeviceValue = {
  label: 'CS2数值(PPM)',
  unit: 'ppm',
  decimals: 2,
  limit: 0.1,
  rounded: true,
  curve: '二硫化碳',
  bars: 'CS2气体检测',
}
const cs2Level: DeviceValue = {
  label: '液位数值(mm)',
  unit: 'mm',
  decimals: 0,
  limit: 5000,
  rounded: true,
  secondLimit: 500,
  curve: '雷达液位',
  bars: 'CS2液位',
}
const unnamed: DeviceValue = {
  label: '数值',
  unit: '',
  limit: 1000,
  secondLimit: 500,
  curve: '历史',
}

/** The name of a point tells what it measures. */
function cs2ValueOf(name: unknown) {
  if (String(name).includes('检测')) return gas
  return String(name).includes('液位') ? cs2Level : undefined
}

export const fromCs2Row = (row: Cs2Row, of = cs2ValueOf(row.DYParamName)) =>
  reading({
    id: row.DY_TESTId,
    name: row.DYParamName,
    time: row.CreateDate,
    value: row.DYParamValue,
    of,
  })

/** On the overview a level of 0 tells nothing, and a point whose name tells nothing shows its value. */
export function onOverview(row: Cs2Row) {
  const of = cs2ValueOf(row.DYParamName) ?? unnamed
  const point = fromCs2Row(row, of)
  return of === gas || Number(point.value) > 0 ? point : { ...point, ...noValue }
}

export const cs2Points: DeviceKind = {
  name: '二硫化碳',
  device: 'CS2',
  picture: 'elht',
  values: [gas, cs2Level],
  listPage: 'cs2Points',
  sought: '输入搜索的二硫化碳计编号',
  historyPage: 'cs2History',
  idKey: 'elhtid',
  barsPage: 'cs2Bars',
  latest: async () =>
    recordsOf(await http.get(latestCs2, { pageNo: 1 })).map((row) => fromCs2Row(row)),
  async find(id) {
    const rows = recordsOf(await http.get(findCs2, { id, ...firstTen }))
    return rows.map((row) => fromCs2Row(row))
  },
  async history(device, period) {
    const rows = recordsOf(await http.get(cs2History, { id: device.id, ...askedFor(period) }))
    return rows.map((row) =>
      past(cs2ValueOf(device.name) ?? cs2ValueOf(row.name) ?? unnamed, device, row),
    )
  },
  historyIsWhole: true,
}

export const deviceKinds = [levelGauges, cs2Points]

/** Which devices a page is about. A page that is in none of the kinds shows none. */
export function devicesOf(page: PageName): DeviceKind {
  const kind = deviceKinds.find((one) => [one.listPage, one.historyPage].includes(page))
  if (!kind) throw new Error(`devices.ts has no kind for the page ${page}`)
  return kind
}
