/*
 * Pins the text forms in which permits store their lists: measures joined by "_", analyses joined
 * by "^", and names and hazard codes each ended by a comma. Most cases make a round trip, reading
 * a stored text into rows, writing the rows back and comparing, so that saving a permit doesn't
 * alter pieces that can't be parsed. The analyses have a second path, changeAnalyses, which edits
 * the stored text without parsing it. The cases share no state and can run in any order.
 */
import { describe, expect, it } from 'vitest'
import {
  changeAnalyses,
  isRead,
  nextAnalysisId,
  noMeasure,
  readAnalyses,
  readHazards,
  readMeasures,
  readNames,
  writeAnalyses,
  writeHazards,
  writeMeasures,
  writeNames,
  type RowChanges,
} from './codecs'
import { generalHazards, numbered } from './field'

/**
 * The same row as an object and as text. The keys of the text must stay in the order in which
 * readMeasures builds a row, since JSON.stringify follows that order and the comparison is by
 * text.
 */
const zhang = { personid: 'zhangsan', personname: '张三', option: true }
const written = '{"personid":"zhangsan","personname":"张三","option":true}'
/**
 * What noMeasure looks like once written; it fills each position for which nothing is stored.
 */
const empty = '{"personid":"","personname":"点击选择监护人","option":false}'

describe('safety measures', () => {
  it.each<[string, unknown, string]>([
    ['nothing stored', undefined, [empty, empty, empty].join('_')],
    ['fewer rows than the kind has', written, [written, empty, empty].join('_')],
    [
      'more rows than the kind has',
      Array(5).fill(written).join('_'),
      Array(3).fill(written).join('_'),
    ],
    [
      'a username with the separator, written without an escape',
      `${written.replace('zhangsan', 'zhang_san')}_${written}_${written}`,
      `${written.replace('zhangsan', 'zhang\\u005fsan')}_${written}_${written}`,
    ],
    ['a broken row', `${written}_{"personid":_${written}`, `${written}_{"personid":_${written}`],
    ['no text at all', 12, [empty, empty, empty].join('_')],
  ])('reads and writes back %s', (_, stored, expected) => {
    // The count is 3 throughout, so shorter lists are padded and longer ones cut. The unescaped
    // "zhang_san" falls into two parts that are joined again, because the first opens with "{"
    // without closing and the second doesn't open a row. The broken row is left alone, as the part
    // after it does open one.
    expect(writeMeasures(readMeasures(stored, 3))).toBe(expected)
  })

  it.each([
    ['"true"', true],
    ['1', true],
    ['"1"', true],
    ['"false"', false],
    ['0', false],
  ])('reads a tick stored as %s as %s, and names who has only a username', (option, ticked) => {
    // The option is pasted in as raw JSON, so 1 and "1" reach the reader as a number and a string;
    // it compares them as text and ticks both.
    const [row] = readMeasures(`{"personid":"li","personname":"","option":${option}}`, 1)
    expect(row).toEqual({ personid: 'li', personname: 'li', option: ticked })
  })

  it.each(['{broken}', '{"personid":"li', 'null', ''])(
    'keeps every row at its place beside %s',
    (broken) => {
      // None of these pieces may shift the row behind it, because measures are matched by
      // position. "null" stays text since only pieces that open with "{" are parsed; a parsed null
      // would pass isRead, as its typeof is "object".
      const rows = readMeasures(`${written}_${broken}_${written}`, 4)
      expect(rows).toEqual([zhang, broken, zhang, noMeasure])
    },
  )

  it('writes names so that readers who cut at every separator get whole rows', () => {
    const text = writeMeasures([{ ...zhang, personid: 'li_si', personname: '李\\_四' }, zhang])
    expect(text.split('_')).toHaveLength(2)
    expect(readMeasures(text, 2)).toEqual([
      { ...zhang, personid: 'li_si', personname: '李\\_四' },
      zhang,
    ])
  })
})

describe('gas analyses', () => {
  // Compact JSON without spaces: a parsed row is written by JSON.stringify, so other spacing would
  // not come back unchanged.
  const first = '{"id":1,"timet":"2026-03-07 08:05:00","name":"罐口","percent":"0"}'

  it.each(['', first, `${first}^{"id":2,"name":"罐底"}`, `${first}^{broken}^${first}`])(
    'writes back unchanged: %s',
    (stored) => expect(writeAnalyses(readAnalyses(stored))).toBe(stored),
  )

  it.each<[stored: string, changes: RowChanges, expected: string]>([
    [first, { '{"id":2}': 'added' }, `${first}^{"id":2}`],
    // As other clients write it.
    [
      '{"id": 1, "name": "V_1\\u005f"}',
      { '{"id":2}': 'added' },
      '{"id": 1, "name": "V_1\\u005f"}^{"id":2}',
    ],
    ['{"id":1}^{"id":2}^{"id":1}', { '{"id":2}': 0 }, '{"id":1}^{"id":1}'],
    // Of two that say the same one stays.
    ['{"id":1}^{"id":2}^{"id":1}', { '{"id":1}': 1 }, '{"id":1}^{"id":2}'],
    // They have arrived before, and somebody else has changed the list since.
    ['{"id":2}^{"id":3}', { '{"id":1}': 0, '{"id":2}': 'added' }, '{"id":2}^{"id":3}'],
  ])('changes in %s the rows %j alone', (stored, changes, expected) => {
    // The rows are compared as whole texts and never parsed. A round trip through readAnalyses and
    // writeAnalyses would turn the second case into {"id":1,"name":"V_1_"}, and its row would no
    // longer match the text that others hold. With one copy to stay, the first {"id":1} has none
    // before it and is kept, while the second has one and goes.
    expect(changeAnalyses(stored, changes)).toBe(expected)
  })

  it('keeps the separator within a text apart', () => {
    const rows = [
      { id: 1, name: 'a^b_c' },
      { id: 2, name: 'd' },
    ]
    // Only "^" is escaped here; the "_" in the same name is no separator for analyses and is
    // written as it is.
    expect(writeAnalyses(rows).split('^')).toHaveLength(2)
    expect(readAnalyses(writeAnalyses(rows)).filter(isRead)).toEqual(rows)
  })

  it.each([
    ['', 1],
    ['{"id":2}^{"id":7}^{"id":3}', 8],
    ['{"name":"x"}^{broken}', 1],
  ])('numbers the analysis after %s with %i', (stored, next) => {
    // The next number follows the highest id, not the length of the list: 2, 7 and 3 give 8. Rows
    // without a usable id and pieces that stayed text count as 0, so a list of nothing else starts
    // at 1.
    expect(nextAnalysisId(readAnalyses(stored))).toBe(next)
  })
})

it.each([
  ['', []],
  ['a,b', ['a', 'b']],
  ['a,,b,', ['a', 'b']],
  ['a,a,', ['a', 'a']],
])('reads the people of "%s"', (stored, people) => {
  // Empty parts are dropped but duplicates stay, so "a,a," gives two names.
  expect(readNames(stored)).toEqual(people)
  expect(readNames(writeNames(people))).toEqual(people)
})

it('names hazards in the order of the list and writes them so', () => {
  const options = numbered(generalHazards)
  // The code 99 matches no option and is dropped. The text says 7 before 1, yet the result follows
  // the list of options.
  expect(readHazards('7,1,99', options).map(({ name }) => name)).toEqual(['高处坠落', '其他'])
  expect(readHazards(null, options)).toEqual([])
  expect(writeHazards(readHazards('7,1', options))).toBe('1,7,')
  expect(writeHazards([])).toBe('')
})
