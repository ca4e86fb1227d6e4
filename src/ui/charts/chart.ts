import { ascending } from 'd3-array'
import { noData } from '../shown'

/** One bar, or one share of a whole. Without a value its place stays empty. */
export interface NamedValue {
  name: string
  value: number | null
  /** In place of the chart's own colour. */
  colour?: string
}

/** One line: a value for each place on the axis below. */
export interface Series {
  name: string
  values: readonly (number | null)[]
}

/** Each dark enough for white letters, and for the sun. */
export const colours = ['#0062cc', '#c2570c', '#13763a', '#7a3fb0', '#0b7285', '#c8271b']

/** Two decimals at most. */
export const written = (value: number) => String(Number(value.toFixed(2)))

export const withUnit = (value: number | null | undefined, unit: string) =>
  typeof value === 'number' ? `${written(value)} ${unit}`.trim() : noData

/** Where the highest and the lowest value stand; nothing when there is no value at all. */
export function extremes(values: readonly (number | null)[]) {
  let highest = -1
  let lowest = -1
  values.forEach((value, index) => {
    if (value === null) return
    if (highest < 0 || value > values[highest]!) highest = index
    if (lowest < 0 || value < values[lowest]!) lowest = index
  })
  return highest < 0 ? undefined : { highest, lowest }
}

/** The places of the times, the earliest first. */
export const inOrder = (times: readonly string[]): number[] =>
  [...times.keys()].sort((one, other) => ascending(times[one], times[other]))

const dated = /^\d{4}-\d\d-\d\d.\d\d:\d\d/

/** Times as short as an axis needs them: the day where there are several, seconds where minutes repeat. */
export function axisTimes(times: readonly string[]): string[] {
  const known = times.filter((time) => dated.test(time))
  const oneDay = known.every((time) => time.startsWith(known[0]!.slice(0, 10)))
  const minutes = new Set(known.map((time) => time.slice(0, 16)))
  const end = oneDay && minutes.size < known.length ? 19 : 16
  return times.map((time) => (dated.test(time) ? time.slice(oneDay ? 11 : 5, end) : time))
}
