import type { RecordLine } from '@/ui/RecordCard.vue'
import { noData } from '@/ui/shown'
import type { Cs2Row, LevelRow, PastRow } from './requests'
import { cs2Values, deviceValues, judge, type Cs2Value, type Judged, type Measure } from './values'

interface Sent {
  id: string | number
  name?: string
  time?: string
  value: unknown
  /** Nothing in the list of carbon disulfide, when the name of a point does not tell it. */
  measure?: Measure
}

/** One reading of one device; `text` and `red` tell how it stands against the limit of what it measures. */
export type Reading = Sent & Judged

const reading = (sent: Sent, second?: unknown): Reading => ({
  ...sent,
  ...(sent.measure
    ? judge(deviceValues[sent.measure], sent.value, second)
    : { text: noData, red: false }),
})

const measures = Object.keys(cs2Values) as (keyof typeof cs2Values)[]
const cs2Measure = (name: unknown) =>
  measures.find((measure) => String(name).includes(cs2Values[measure].named))

export const fromLevelRow = (row: LevelRow) =>
  reading({
    id: row.LDYWJ_Id,
    name: row.LDYWJ_Name,
    time: row.CreateDate,
    value: row.NumericalValue,
    measure: 'level',
  })

export const fromCs2Row = (row: Cs2Row) =>
  reading({
    id: row.DY_TESTId,
    name: row.DYParamName,
    time: row.CreateDate,
    value: row.DYParamValue,
    measure: cs2Measure(row.DYParamName),
  })

/** A device as the list of all knows it; its history may lack the name. */
export interface Device {
  id: string | number
  name?: string
}

const past = ({ id, name }: Device, row: PastRow, measure: Measure) =>
  reading(
    { id, name: row.name || name, time: row.CreateDate, value: row.NumericalValue, measure },
    row.TJ,
  )

export const fromLevelPast = (device: Device, row: PastRow) => past(device, row, 'level')

export function fromCs2Past(device: Device, row: PastRow) {
  const measure = cs2Measure(device.name) ?? cs2Measure(row.name)
  const { elsewhere }: Partial<Cs2Value> = measure ? cs2Values[measure] : {}
  return past(device, row, elsewhere ?? measure ?? 'unknown')
}

/** The overview judges a point as its history does. What is no gas has no level of 0: nothing is known of it. */
export function onOverview(row: Cs2Row) {
  const point = fromCs2Past(
    { id: row.DY_TESTId, name: row.DYParamName },
    { CreateDate: row.CreateDate, NumericalValue: row.DYParamValue },
  )
  return point.measure === 'gas' || Number(point.value) > 0 ? point : { ...point, text: noData }
}

export const withUnit = ({ text, measure }: Reading) =>
  measure && text !== noData ? `${text} ${deviceValues[measure].unit}`.trim() : text

/** Beyond what a reading is out of bounds, where it is known what it measures. */
export function limitOf({ measure }: Reading) {
  const { unit, limit } = deviceValues[measure ?? 'unknown']
  return unit && `${limit} ${unit}`
}

/** A reading on its card; `device` is what the kind is called. */
export const deviceLines = (device: string, reading: Reading): RecordLine[] => [
  [`${device}编号`, reading.id],
  [`${device}名称`, reading.name],
  [
    reading.measure ? deviceValues[reading.measure].label : noData,
    reading.text,
    reading.red ? 'red' : undefined,
  ],
  ['更新时间', reading.time],
]

/** The same on the overview, where the name leads. */
export const overviewLines = (device: string, reading: Reading): RecordLine[] => [
  [`${device}名称`, reading.name, 'blue'],
  ...deviceLines(device, reading).slice(2),
]
