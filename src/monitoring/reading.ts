import type { RecordLine } from '@/ui/RecordCard.vue'
import { noData } from '@/ui/shown'
import { judge, limits, type Judged } from './rules'

/** What a device measures, and from where on that is out of bounds. */
export const measures = {
  level: { label: '液位数值(mm)', unit: 'mm', limit: limits.level },
  gas: { label: 'CS2数值(PPM)', unit: 'ppm', limit: limits.gas },
  cs2Level: { label: '液位数值(mm)', unit: 'mm', limit: limits.cs2Level },
}
export type Measure = keyof typeof measures

/** One reading of one device; `text` and `red` tell how it stands against the limit of its kind. */
export interface Reading extends Judged {
  id: string | number
  name?: string
  time?: string
  /** As the server sent it. */
  value: unknown
  /** Nothing when the device's name does not tell it. */
  measure?: Measure
  lines: RecordLine[]
}

/** As of when readings tell how things stand. */
export const newestTime = (readings: readonly Reading[]) =>
  readings.reduce((latest, { time = '' }) => (time > latest ? time : latest), '')

/** A reading as histories and the search for a gauge give it. */
export interface PastRow {
  CreateDate?: string
  name?: string
  NumericalValue?: unknown
  /** A second value of the same reading. */
  TJ?: unknown
}

export interface LevelRow {
  LDYWJ_Id: string | number
  CreateDate?: string
  LDYWJ_Name?: string
  NumericalValue?: unknown
}

export interface Cs2Row {
  DY_TESTId: string | number
  CreateDate?: string
  DYParamName?: string
  DYParamValue?: unknown
}

/** What the server says of a reading, whatever list it stands in. */
type Sent = Omit<Reading, 'lines' | keyof Judged>

const reading = (sent: Sent, kind: string, label: string, judged: Judged): Reading => ({
  ...sent,
  ...judged,
  lines: [
    [`${kind}编号`, sent.id],
    [`${kind}名称`, sent.name],
    [label, judged.text, judged.red ? 'red' : undefined],
    ['更新时间', sent.time],
  ],
})

function levelReading(sent: Sent, TJ?: unknown): Reading {
  const { text, red } = judge('level', sent.value)
  return reading(sent, '液位', measures.level.label, { text, red: red || Number(TJ) > 500 })
}

function cs2Reading(sent: Sent): Reading {
  if (!sent.measure) return reading(sent, 'CS2', noData, { text: noData, red: false })
  return reading(sent, 'CS2', measures[sent.measure].label, judge(sent.measure, sent.value))
}

function cs2Measure(name: unknown): Measure | undefined {
  if (String(name).includes('检测')) return 'gas'
  return String(name).includes('液位') ? 'cs2Level' : undefined
}

export const fromLevelRow = (row: LevelRow) =>
  levelReading({
    id: row.LDYWJ_Id,
    name: row.LDYWJ_Name,
    time: row.CreateDate,
    value: row.NumericalValue,
    measure: 'level',
  })

export const fromCs2Row = (row: Cs2Row) =>
  cs2Reading({
    id: row.DY_TESTId,
    name: row.DYParamName,
    time: row.CreateDate,
    value: row.DYParamValue,
    measure: cs2Measure(row.DYParamName),
  })

const past = (id: string, row: PastRow) => ({
  id,
  name: row.name,
  time: row.CreateDate,
  value: row.NumericalValue,
})

export const fromLevelPast = (id: string, row: PastRow) =>
  levelReading({ ...past(id, row), measure: 'level' }, row.TJ)

/** A gas detector's past looks as its present does; any other point's as that of a level gauge. */
export function fromCs2Past(id: string, row: PastRow): Reading {
  const sent = { ...past(id, row), measure: cs2Measure(row.name) }
  const reading = cs2Reading(sent)
  return sent.measure === 'gas' ? reading : { ...reading, lines: levelReading(sent, row.TJ).lines }
}
