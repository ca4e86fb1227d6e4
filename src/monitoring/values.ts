import { noData } from '@/ui/shown'

/** Something measured, and when it is out of bounds: cards, headings and charts follow from it. */
export interface Value {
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
  /** At 0 and below nothing was measured. */
  above0?: true
}

/** A value as the screen shows it, red when it is out of bounds. */
export interface Judged {
  text: string
  red: boolean
}
export const noValue: Judged = { text: noData, red: false }

/** The server sends numbers, numeric texts, nothing, or signs such as "--". */
export function numberOf(sent: unknown): number | undefined {
  const text = String(sent ?? '').trim()
  return text && Number.isFinite(Number(text)) ? Number(text) : undefined
}

/** Without a minus before a zero. */
const written = (number: number, { decimals }: Value) =>
  decimals === undefined ? String(number) : number.toFixed(decimals).replace(/^-(?=[0.]+$)/, '')

/** The only place that decides what is out of bounds. */
export function judge(value: Value, sent: unknown, second?: unknown): Judged {
  const { limit, least, secondLimit = Infinity, rounded, above0 } = value
  const number = numberOf(sent)
  if (above0 && number !== undefined && number <= 0) return { text: '0', red: false }
  const text = number === undefined ? noData : written(number, value)
  const judged = (rounded ? numberOf(text) : number) ?? NaN
  const red = (least ? judged < limit : judged > limit) || Number(second) > secondLimit
  return { text, red }
}
