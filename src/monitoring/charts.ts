/**
 * What a chart page takes: names or times, and the values at the same places. In an address a list is a text
 * with commas.
 */
export type ChartQuery = Record<'wxyname' | 'vocname' | 'unit', string> &
  Record<`${string}rray`, readonly unknown[] | string>
