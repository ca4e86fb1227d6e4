import { ascending } from 'd3-array'
import { missing } from '../shown'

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
  typeof value === 'number' ? `${written(value)} ${unit}`.trim() : missing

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

/** How much of the beginning all times have in common, so that an axis need not repeat it: the day, else the year. */
export function sharedStart(times: readonly string[]): number {
  const [first = ''] = times
  return (
    [11, 5].find((length) => times.every((time) => time.startsWith(first.slice(0, length)))) ?? 0
  )
}
