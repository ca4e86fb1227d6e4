import type { RecordLine } from '@/ui/RecordCard.vue'
import { noData } from '@/ui/shown'
import { judge, noValue, type Judged, type Value } from './values'

/** What a device measures. */
export interface DeviceValue extends Value {
  /** Names the chart of one device over time. */
  curve: string
  /** Names the chart that compares all devices, where it is called otherwise. */
  bars?: string
}

interface Sent {
  id: string | number
  name?: unknown
  time?: unknown
  value: unknown
  /** Nothing where it is not known what the device measures. */
  of?: DeviceValue
}

/** One reading of one device; `text` and `red` tell how it stands against the limit of what it measures. */
export interface Reading extends Sent, Judged {
  /** Both are empty where the server tells none. */
  name: string
  time: string
}

export const reading = (sent: Sent, second?: unknown): Reading => ({
  ...sent,
  name: String(sent.name ?? ''),
  time: String(sent.time ?? ''),
  ...(sent.of ? judge(sent.of, sent.value, second) : noValue),
})

export const withUnit = ({ text, of }: Reading) =>
  of && text !== noData ? `${text} ${of.unit}`.trim() : text

/** Beyond what a reading is out of bounds, where it is known what it measures. */
export const limitOf = ({ of }: Reading) => of?.unit && `${of.limit} ${of.unit}`

/** A reading on its card; `device` is what the kind is called. */
export const deviceLines = (device: string, reading: Reading): RecordLine[] => [
  [`${device}编号`, reading.id],
  [`${device}名称`, reading.name],
  [reading.of?.label ?? noData, reading.text, reading.red ? 'red' : undefined],
  ['更新时间', reading.time],
]

/** The same on the overview, where the name leads. */
export const overviewLines = (device: string, reading: Reading): RecordLine[] => [
  [`${device}名称`, reading.name, 'blue'],
  ...deviceLines(device, reading).slice(2),
]
