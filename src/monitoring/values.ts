import { noData } from '@/ui/shown'

/** All there is to say about something measured; cards, banners and charts follow from it. */
interface Value {
  /** What stands before it on a card. */
  label: string
  unit: string
  /** Without them it stands as it was sent. */
  decimals?: number
  /** Above it the value is out of bounds; with `least`, below it. */
  limit: number
  least?: true
  /** A second value that histories send along puts the reading out of bounds above this. */
  secondLimit?: number
  /** The limit holds for the value as it is shown, not as it was measured. */
  rounded?: true
  /** The chart that draws it over time; values that name the same one share it. */
  curve: string
}

export interface Cs2Value extends Value {
  /** The word by which the name of a point tells that it measures this. */
  named: string
  /** The chart that compares all points, and the name of its own under which it gets them. */
  bars: string
  handedAs: string
  /** Its history and the overview judge it as this. */
  elsewhere?: 'level'
}

/** How the list of carbon disulfide judges its points. A name with several of the words counts as the first. */
export const cs2Values = {
  gas: {
    label: 'CS2数值(PPM)',
    unit: 'ppm',
    decimals: 2,
    limit: 0.1,
    rounded: true,
    curve: '二硫化碳',
    named: '检测',
    bars: 'CS2气体检测',
    handedAs: 'ppm',
  },
  cs2Level: {
    label: '液位数值(mm)',
    unit: 'mm',
    decimals: 0,
    limit: 5000,
    rounded: true,
    curve: '雷达液位',
    named: '液位',
    bars: 'CS2液位',
    handedAs: 'mm',
    elsewhere: 'level',
  },
} satisfies Record<string, Cs2Value>

export const deviceValues = {
  level: {
    label: '液位数值(mm)',
    unit: 'mm',
    decimals: 0,
    limit: 1000,
    secondLimit: 500,
    curve: '雷达液位',
  },
  ...cs2Values,
  /** A point whose name does not tell what it measures. */
  unknown: { label: '数值', unit: '', limit: 1000, secondLimit: 500, curve: '历史' },
} satisfies Record<string, Value>
export type Measure = keyof typeof deviceValues

const emission = { unit: 'mg/Nm3', decimals: 2, limit: 0 }

/** What an emission point measures, by the server's names, in the order of the cards. */
export const emissionValues = {
  O2: {
    label: '氧气(%)',
    unit: '%',
    decimals: 2,
    limit: 22,
    least: true,
    rounded: true,
    curve: 'VOC氧气',
  },
  NOX: { label: '氮氧化物(mg/Nm3)', ...emission, curve: 'VOC氮氧化物等' },
  SO2: { label: '二氧化硫(mg/Nm3)', ...emission, curve: 'VOC氮氧化物等' },
  DUST: { label: '烟尘(mg/Nm3)', ...emission, curve: 'VOC氮氧化物等' },
  NOX_ZS: { label: '氮氧化物折算(mg/Nm3)', ...emission, curve: 'VOC氮氧化物折算' },
  SO2_ZS: { label: '二氧化硫折算(mg/Nm3)', ...emission, curve: 'VOC二氧化硫折算' },
  DUST_ZS: { label: '烟尘折算(mg/Nm3)', ...emission, curve: '烟尘折算' },
} satisfies Record<string, Value>
export type Measured = keyof typeof emissionValues

/** A value as the screen shows it, red when it is out of bounds. */
export interface Judged {
  text: string
  red: boolean
}
const unknown: Judged = { text: noData, red: false }

/** The server sends numbers, numeric texts, nothing, or signs such as "--". */
export function numberOf(sent: unknown): number | undefined {
  const text = String(sent ?? '').trim()
  return text && Number.isFinite(Number(text)) ? Number(text) : undefined
}

/** Without a minus before a zero. */
const written = (number: number, { decimals }: Value) =>
  decimals === undefined ? String(number) : number.toFixed(decimals).replace(/^-(?=[0.]+$)/, '')

const isBeyond = (number: number, { limit, least }: Value) =>
  least ? number < limit : number > limit

export function judge(value: Value, sent: unknown, second?: unknown): Judged {
  const number = numberOf(sent)
  const text = number === undefined ? noData : written(number, value)
  const judged = value.rounded ? numberOf(text) : number
  const red =
    (judged !== undefined && isBeyond(judged, value)) ||
    Number(second) > (value.secondLimit ?? Infinity)
  return { text, red }
}

/** In the list of emissions, nothing measured is in bounds. */
export function judgeEmission(value: Value, sent: unknown): Judged {
  const number = numberOf(sent)
  return number !== undefined && number <= 0 ? { text: '0', red: false } : judge(value, sent)
}

/** The overview judges emissions as they were measured, and rounds only what is out of bounds. */
export function judgeOnOverview(value: Value, sent: unknown): Judged {
  const number = numberOf(sent)
  if (number === undefined) return unknown
  const red = isBeyond(number, value)
  return { text: red ? written(number, value) : String(number), red }
}

/** The standard that an alarm names stands as it was sent. */
export function judgeStandard(sent: unknown): Judged {
  const number = numberOf(sent)
  if (number === undefined) return unknown
  return number > 0 ? { text: String(sent), red: true } : { text: '0', red: false }
}
