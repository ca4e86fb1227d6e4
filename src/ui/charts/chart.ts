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
export const written = (value: number | null | undefined) =>
  typeof value === 'number' ? String(Number(value.toFixed(2))) : noData
