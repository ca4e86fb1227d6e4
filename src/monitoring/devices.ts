import type { PageTaking } from '@/pages'
import { http, recordsOf } from '@/shell/http'
import type { RecordLine } from '@/ui/RecordCard.vue'
import { noData } from '@/ui/shown'
import type { ChartQuery } from './charts'
import { askedFor, type Period } from './period'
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
import { rounded } from './values'

/** Carbon disulfide in the air is measured in ppm, levels in mm. */
type Unit = 'ppm' | 'mm'

export interface Reading {
  id: string | number
  name?: string
  time?: string
  value: unknown
  /** Nothing where it is not known what the device measures. */
  unit?: Unit
  red: boolean
}

const labels = { ppm: 'CS2数值(PPM)', mm: '液位数值(mm)' }
const textOf = ({ value, unit }: Pick<Reading, 'value' | 'unit'>) =>
  unit && rounded(value, unit === 'ppm' ? 2 : 0)

/** A reading on its card; `device` is what the card calls it. */
export const readingLines = (device: string, reading: Reading): RecordLine[] => [
  [`${device}编号`, reading.id],
  [`${device}名称`, reading.name, 'blue'],
  [reading.unit ? labels[reading.unit] : noData, textOf(reading), reading.red ? 'red' : undefined],
  ['更新时间', reading.time],
]

export const levelReading = (row: LevelRow): Reading => ({
  id: row.LDYWJ_Id,
  name: row.LDYWJ_Name,
  time: row.CreateDate,
  value: row.NumericalValue,
  unit: 'mm',
  red: Number(row.NumericalValue) > 1000,
})

/** The name of a point tells what it measures. */
const cs2Unit = (name: unknown) => (String(name).includes('检测') ? 'ppm' : 'mm')

export function cs2Reading(row: Cs2Row): Reading {
  const { DY_TESTId: id, DYParamName: name, CreateDate: time, DYParamValue: value } = row
  const unit = /检测|液位/.test(String(name)) ? cs2Unit(name) : undefined
  const red = Number(textOf({ value, unit })) > (unit === 'ppm' ? 0.1 : 5000)
  return { id, name, time, value, unit, red }
}

/** The overview has limits of its own, and a value of 0 tells nothing there. */
export function cs2OnOverview(row: Cs2Row): Reading {
  const value = Number(row.DYParamValue) > 0 ? row.DYParamValue : undefined
  const unit = cs2Unit(row.DYParamName)
  return { ...cs2Reading(row), value, unit, red: Number(value) > 1000 }
}

/** It keeps all that the server says: two readings may differ in nothing that is shown. */
const pastReading = (id: Reading['id'], row: PastRow, unit: Unit): Reading => ({
  ...row,
  id,
  name: row.name,
  time: row.CreateDate,
  value: row.NumericalValue,
  unit,
  red: Number(row.NumericalValue) > 1000 || Number(row.TJ) > 500,
})

/** What the history page hears: the number of a device under the key of its kind. */
export type DeviceQuery = Record<'ldywid' | 'elhtid', Reading['id']>

export interface DeviceKind {
  name: string
  /** What a card of the list calls a device. */
  device: string
  /** The name of a drawing among our own. */
  picture: string
  /** What the search asks for. */
  sought: string
  historyPage: PageTaking<DeviceQuery>
  idKey: keyof DeviceQuery
  barsPage: PageTaking<ChartQuery>
  bars: (readings: readonly Reading[]) => Partial<ChartQuery>
  latest: () => Promise<Reading[]>
  find: (id: string) => Promise<Reading[]>
  history: (id: Reading['id'], period: Period, pageNo: number) => Promise<Reading[]>
  /** Its history comes whole, not page by page. */
  historyIsWhole?: boolean
}

const firstTen = { pageSize: 10, pageNo: 1 }

export const levelGauges: DeviceKind = {
  name: '雷达液位',
  device: '液位',
  picture: 'ldyw',
  sought: '输入搜索的雷达液位计编号',
  historyPage: 'levelHistory',
  idKey: 'ldywid',
  barsPage: 'deviceBars',
  bars: (readings) => ({
    wxyname: '雷达液位',
    xxxrray: readings.map(({ name }) => name),
    yyyarray: readings.map(({ value }) => value),
  }),
  latest: async () => recordsOf(await http.get(latestLevels, { pageNo: 1 })).map(levelReading),
  async find(id) {
    const rows = recordsOf(await http.get(findLevel, { id, ...firstTen }))
    return rows.map((row) => pastReading(id, row, 'mm'))
  },
  async history(id, period, pageNo) {
    const question = { id, ...askedFor(period), interval: 90, pageNo }
    const rows = recordsOf(await http.get(levelHistory, question))
    return rows.map((row) => pastReading(id, row, 'mm'))
  },
}

export const cs2Points: DeviceKind = {
  name: '二硫化碳',
  device: 'CS2',
  picture: 'elht',
  sought: '输入搜索的二硫化碳计编号',
  historyPage: 'cs2History',
  idKey: 'elhtid',
  barsPage: 'cs2Bars',
  bars(readings) {
    const gases = readings.filter(({ unit }) => unit === 'ppm')
    const tanks = readings.filter(({ unit }) => unit === 'mm')
    return {
      ppmxxxrray: gases.map(({ name }) => name),
      ppmyyyarray: gases.map(textOf),
      mmxxxrray: tanks.map(({ name }) => name),
      mmyyyarray: tanks.map(textOf),
    }
  },
  latest: async () => recordsOf(await http.get(latestCs2, { pageNo: 1 })).map(cs2Reading),
  find: async (id) => recordsOf(await http.get(findCs2, { id, ...firstTen })).map(cs2Reading),
  async history(id, period) {
    const rows = recordsOf(await http.get(cs2History, { id, ...askedFor(period) }))
    return rows
      .filter((_, place) => place % 180 === 0)
      .map((row) => pastReading(id, row, cs2Unit(row.name)))
  },
  historyIsWhole: true,
}
