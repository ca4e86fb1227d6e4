import { expect, it } from 'vitest'
import { writeMeasures, type Measure } from './codecs'
import { area, measures, text, type Values } from './field'
import { defineKind } from './kind'
import { workAtHeight } from './kinds/workAtHeight'
import { confirmed, measureRows } from './measures'

const kind = defineKind({
  ...workAtHeight,
  fields: {
    list: measures('安全措施列表', [
      '警戒带。',
      '盲板（{plates}）块，压力（{pressure}）',
      '{other}',
    ]),
    plates: text('盲板数量', { empty: '0' }),
    pressure: text('压力'),
    other: area('其他安全措施'),
  },
})

it.each<[values: Values, filling: boolean, reads: string]>([
  [{ plates: '3', pressure: 0 }, false, '盲板（[3]）块，压力（[0]）'],
  [{}, false, '盲板（[0]）块，压力（[暂无数据]）'],
  [{}, true, '盲板（[]）块，压力（[]）'],
])('%j with filling %s reads %s', (values, filling, reads) => {
  const { parts } = measureRows(kind, 'list', values, filling)[1]!
  expect(parts.map(({ text, live }) => (live ? `[${text}]` : text)).join('')).toBe(reads)
})

it('counts a measure of the guardian once it has words', () => {
  const by = (option: boolean): Measure => ({ personid: 'li', personname: '李', option })
  const list = writeMeasures([by(true), by(false), by(false)])
  const count = (values: Values) => confirmed(measureRows(kind, 'list', values))
  expect(count({ list })).toEqual({ done: 1, all: 2 })
  expect(count({ list, other: '夜间照明' })).toEqual({ done: 1, all: 3 })
  expect(count({ list: writeMeasures([by(true), by(true), by(true)]) })).toEqual({
    done: 3,
    all: 3,
  })
})
