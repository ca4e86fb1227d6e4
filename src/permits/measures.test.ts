/*
 * Checks how the words of a measure mix with live field values and how many measures count as
 * confirmed.
 */
import { expect, it } from 'vitest'
import { writeMeasures, type Measure } from './codecs'
import { area, measures, text, type Values } from './field'
import { workAtHeight } from './kinds/workAtHeight'
import { confirmed, measureRows } from './measures'

const kind = {
  ...workAtHeight,
  fields: {
    list: measures('安全措施列表', [
      '警戒带。',
      '盲板（{plates}）块，压力（{pressure}）',
      '{other}',
    ]),
    plates: text('盲板数量'),
    pressure: text('压力'),
    other: area('其他安全措施'),
  },
}

it.each<[values: Values, reads: string]>([
  [{ plates: '3', pressure: 0 }, '盲板（[3]）块，压力（[0]）'],
  [{}, '盲板（[]）块，压力（[]）'],
])('%j reads %s', (values, reads) => {
  // Brackets make a live part visible even when it is empty: `measureRows` drops empty fixed text
  // but keeps empty values, hence `[]`.
  const { parts } = measureRows(kind, 'list', values)[1]!
  expect(parts.map(({ text, live }) => (live ? `[${text}]` : text)).join('')).toBe(reads)
})

const ticks = (...options: boolean[]) =>
  writeMeasures(options.map((option): Measure => ({ personid: 'li', personname: '李', option })))

// The third measure is nothing but `{other}`. While that is empty and unticked the row is left
// out, so 1 of 2; once ticked it counts even without words, so 3 of 3.
it.each<[values: Values, done: number, all: number]>([
  [{ list: ticks(true, false, false) }, 1, 2],
  [{ list: ticks(true, false, false), other: '夜间照明' }, 1, 3],
  [{ list: ticks(true, true, true) }, 3, 3],
])('%j: %i confirmed of %i that have words', (values, done, all) => {
  expect(confirmed(measureRows(kind, 'list', values))).toEqual({ done, all })
})
