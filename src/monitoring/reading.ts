import type { RecordLine } from '@/ui/RecordCard.vue'
import { noData, shown } from '@/ui/shown'
import type { Cs2Row, LevelRow, PastRow } from './requests'
import { cs2Values, deviceValues, judge, type Judged, type Measure } from './values'

interface Sent {
  id: string | number
  name?: string
  time?: string
  value: unknown
  /** Nothing when the device's name does not tell it. */
  measure?: Measure
}

/** One reading of one device; `text` and `red` tell how it stands against the limit of what it measures. */
export type Reading = Sent & Judged

const reading = (sent: Sent): Reading => ({
  ...sent,
  ...(sent.measure ? judge(deviceValues[sent.measure], sent.value) : { text: noData, red: false }),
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
  id: string
  name?: string
}

/** A high second value puts a reading out of bounds too; that of a gas detector tells nothing. */
const past = ({ id, name }: Device, row: PastRow, measure?: Measure): Reading => {
  const sent = { id, name: row.name || name, time: row.CreateDate, value: row.NumericalValue }
  const { red, ...judged } = reading({ ...sent, measure })
  return { ...judged, red: red || (measure !== 'gas' && Number(row.TJ) > 500) }
}

export const fromLevelPast = (device: Device, row: PastRow) => past(device, row, 'level')

/** A value of unknown kind stands as it was sent. */
export function fromCs2Past(device: Device, row: PastRow): Reading {
  const measure = cs2Measure(device.name) ?? cs2Measure(row.name)
  const judged = past(device, row, measure)
  return measure ? judged : { ...judged, text: shown(row.NumericalValue) }
}

export const withUnit = ({ text, measure }: Reading) =>
  measure && text !== noData ? `${text} ${deviceValues[measure].unit}` : text

function valueLine({ measure, text, red }: Reading): RecordLine {
  const label = measure ? deviceValues[measure].label : text === noData ? noData : '数值'
  return [label, text, red ? 'red' : undefined]
}

/** A reading on its card; `device` is what the kind is called. */
export const deviceLines = (device: string, reading: Reading): RecordLine[] => [
  [`${device}编号`, reading.id],
  [`${device}名称`, reading.name],
  valueLine(reading),
  ['更新时间', reading.time],
]

/** The same on the overview, where the name leads. */
export const overviewLines = (device: string, reading: Reading): RecordLine[] => [
  [`${device}名称`, reading.name, 'blue'],
  ...deviceLines(device, reading).slice(2),
]
