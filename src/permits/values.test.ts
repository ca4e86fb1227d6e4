/*
 * Checks how one stored value is shown, sent and judged as missing, mostly on a made-up kind whose
 * fields cover the different inputs and their defaults. Only the height classes at the end use the
 * fields of the real `workAtHeight`.
 */
import { describe, expect, it } from 'vitest'
import {
  choice,
  department,
  fixed,
  flag,
  hazards,
  numbered,
  people,
  person,
  text,
  type Field,
} from './field'
import { workAtHeight } from './kinds/workAtHeight'
import { applies, followingFrom, isMissing, readable, valueOf } from './values'

const kindWith = (fields: Record<string, Field>) => ({ ...workAtHeight, fields })

/**
 * The number of a flag is its state while nothing is stored: `crossRegion` begins off, `newPlant`
 * on. `method` has a `none` of 0, which is sent for an empty choice; `way` has none and sends "".
 */
const kind = kindWith({
  crossRegion: flag('是否跨区作业', 0),
  newPlant: flag('是否新区', 1),
  officer: person('安全员', { when: 'crossRegion' }),
  workers: people('作业人'),
  method: choice('动火方式', numbered(['电焊', '气焊']), {
    none: 0,
  }),
  way: choice('吊装方式', numbered(['吊车'])),
  risks: hazards('危险辨识'),
  pressure: text('压力'),
  no: fixed('编号', 'ROZ-JL-11'),
  unit: department('属地部门'),
})

describe('what is shown and what is sent', () => {
  // Names "甲,," beside users "a,b," both cut to two places, so the nameless second shows as "b".
  // With three users and two names the places cannot be matched, and only the names are shown.
  it.each<[key: string, record: Record<string, unknown>, shown: string, sent: unknown]>([
    ['newPlant', {}, '是', 1],
    ['newPlant', { newPlant: '0' }, '否', 0],
    ['newPlant', { newPlant: '' }, '否', 0],
    ['crossRegion', {}, '否', 0],
    ['crossRegion', { crossRegion: '1' }, '是', 1],
    ['officer', { officer: 'li_si', officerRealName: '李四' }, '李四', 'li_si'],
    ['officer', { officer: 'li_si' }, 'li_si', 'li_si'],
    ['officer', { officer: 'li_si', officerRealName: '' }, 'li_si', 'li_si'],
    ['officer', { officer: null }, '', ''],
    ['workers', { workers: 'a,b', workersRealName: '甲,乙' }, '甲、乙', 'a,b,'],
    ['workers', { workers: 'a,b,', workersRealName: '甲,,' }, '甲、b', 'a,b,'],
    ['workers', { workers: 'a,b,c,', workersRealName: '甲,丙,' }, '甲、丙', 'a,b,c,'],
    ['workers', { workers: null }, '', ''],
    ['method', {}, '', 0],
    ['method', { method: '2' }, '气焊', '2'],
    ['way', {}, '', ''],
    ['risks', { risks: '7,1' }, '高处坠落、其他', '7,1'],
    ['pressure', { pressure: 0 }, '0', 0],
    ['pressure', {}, '', ''],
    ['no', {}, '', ''],
    ['unit', { unit: 'A01' }, '', 'A01'],
    ['unit', { unit: 'A01', unitRealName: '粘胶车间' }, '粘胶车间', 'A01'],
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
  // A choice equal to its `none` is missing, yet a pressure of 0 is a reading; "," holds no names
  // at all.
  expect(isMissing(kind, key, record)).toBe(asked)
})

it('leaves out a field whose flag is off', () => {
  expect(applies(kind, 'officer', {})).toBe(false)
  expect(applies(kind, 'officer', { crossRegion: 1 })).toBe(true)
})

it.each([
  ['', 4],
  [null, 4],
  ['1.5', 1],
  ['4.9', 1],
  ['5', 2],
  ['15', 3],
  ['29.9', 3],
  [30, 4],
  ['5-8', 4],
])('a height of "%s" is of class %i', (height, type) => {
  // The 4 lies beneath, so a height that sets no type passes as class 4 too. 5, 15 and 30 already
  // belong to the next class, and "5-8" is not read as 5.
  expect({ type: 4, ...followingFrom(workAtHeight, { height }, ['height']) }).toEqual({ type })
})
