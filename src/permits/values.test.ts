import { describe, expect, it } from 'vitest'
import {
  choice,
  flag,
  hazards,
  numbered,
  people,
  person,
  text,
  type Field,
  type Values,
} from './field'
import { defineKind } from './kind'
import { workAtHeight } from './kinds/workAtHeight'
import { applies, isMissing, measureParts, readable, valueOf } from './values'

const kindWith = (fields: Record<string, Field>) => defineKind({ ...workAtHeight, fields })

const kind = kindWith({
  crossRegion: flag('是否跨区作业', 0),
  newPlant: flag('是否新区', 1),
  officer: person('安全员', { when: 'crossRegion' }),
  workers: people('作业人'),
  method: choice('动火方式', numbered(['电焊', '气焊']), {
    none: 0,
  }),
  risks: hazards('危险辨识'),
  pressure: text('压力'),
  blindPlate: text('盲板数量', { empty: '0' }),
})

describe('what is shown and what is sent', () => {
  it.each<[key: string, record: Record<string, unknown>, shown: string, sent: unknown]>([
    ['newPlant', {}, '是', 1],
    ['newPlant', { newPlant: '0' }, '否', 0],
    ['newPlant', { newPlant: '' }, '否', 0],
    ['crossRegion', {}, '否', 0],
    ['crossRegion', { crossRegion: '1' }, '是', 1],
    ['officer', { officer: 'li_si', officerRealName: '李四' }, '李四', 'li_si'],
    ['officer', { officer: 'li_si' }, 'li_si', 'li_si'],
    ['officer', { officer: null }, '', ''],
    ['workers', { workers: 'a,b', workersRealName: '甲,乙' }, '甲、乙', 'a,b,'],
    ['workers', { workers: null }, '', ''],
    ['method', {}, '', 0],
    ['method', { method: '2' }, '气焊', '2'],
    ['risks', { risks: '7,1' }, '高处坠落、其他', '7,1'],
    ['pressure', { pressure: 0 }, '0', 0],
    ['pressure', {}, '', ''],
  ])('%s of %j', (key, record, shown, sent) => {
    expect(readable(kind, key, record)).toBe(shown)
    expect(valueOf(kind, key, record)).toBe(sent)
  })
})

it.each([
  ['pressure', { pressure: 0 }, false],
  ['pressure', { pressure: ' ' }, false],
  ['pressure', { pressure: '' }, true],
  ['method', { method: 0 }, true],
  ['method', { method: 1 }, false],
  ['workers', { workers: ',' }, true],
])('asks for %s of %j: %s', (key, record, asked) => {
  expect(isMissing(kind, key, record)).toBe(asked)
})

it('leaves out a field whose flag is off', () => {
  expect(applies(kind, 'officer', {})).toBe(false)
  expect(applies(kind, 'officer', { crossRegion: 1 })).toBe(true)
})

it('puts live values into the text of a measure', () => {
  const measure = '加盲板（{blindPlate}）块，压力（{pressure}）'
  const read = (values: Values) =>
    measureParts(measure, kind, values).map(({ text, live }) => (live ? `[${text}]` : text))
  expect(read({ blindPlate: '3' }).join('')).toBe('加盲板（[3]）块，压力（[暂无数据]）')
  expect(read({ pressure: 0 }).join('')).toBe('加盲板（[0]）块，压力（[0]）')
})

it.each([
  ['', 1],
  ['1.5', 1],
  ['4.9', 1],
  ['5', 2],
  ['15', 3],
  ['29.9', 3],
  [30, 4],
  ['35米', 4],
])('a height of "%s" is of class %i', (height, type) => {
  expect(valueOf(workAtHeight, 'type', { height, type: 4 })).toBe(type)
})
