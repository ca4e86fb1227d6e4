/*
 * Checks the text and the colour that cards give for sent values, through the functions that build
 * the lines of a card. Each entry of the table names a function from a sent value to one line, and
 * its cases go through that function one after another.
 */
import { expect, test } from 'vitest'
import type { RecordLine } from '@/ui/RecordCard.vue'
import { shown } from '@/ui/shown'
import { cs2OnOverview, cs2Reading, levelReading, readingLines } from './devices'
import { emissionLines, inList, onOverview } from './emission'

const id = 7
const level = (NumericalValue: unknown) =>
  readingLines('液位', levelReading({ LDYWJ_Id: id, NumericalValue }))[2]!
/**
 * The name decides what was measured: the one ending in 检测 is read as a value in the air although
 * it also contains 液位, and the one with neither word has no value to show.
 */
const cs2 = (DYParamName: string, read: typeof cs2Reading) => (DYParamValue: unknown) =>
  readingLines('CS2', read({ DY_TESTId: id, DYParamName, DYParamValue }))[2]!

const red = true
const black = false

// 21.996 reads 22.00 in both places, but black in the list and red on the overview.
test.each<[string, (sent: unknown) => RecordLine, [sent: unknown, text: string, red: boolean][]]>([
  [
    'a level',
    level,
    [
      [1000.4, '1000', red],
      [1000, '1000', black],
      [999.6, '1000', black],
      [-0.4, '0', black],
      [null, '暂无数据', black],
      ['--', '暂无数据', black],
    ],
  ],
  [
    'carbon disulfide in the air',
    cs2('罐区液位检测', cs2Reading),
    [
      [0.104, '0.10', black],
      [0.11, '0.11', red],
      [-0.001, '0.00', black],
    ],
  ],
  [
    'a level of carbon disulfide',
    cs2('一号罐液位', cs2Reading),
    [
      [5000.4, '5000', black],
      [5000.6, '5001', red],
    ],
  ],
  ['what nobody knows', cs2('水封温度', cs2Reading), [[6000, '暂无数据', black]]],
  [
    'a level of carbon disulfide on the overview',
    cs2('一号罐液位', cs2OnOverview),
    [
      [1200.4, '1200', red],
      [1000, '1000', black],
      [0, '暂无数据', black],
    ],
  ],
  [
    'oxygen',
    (O2) => emissionLines({ O2 }, inList)[0]!,
    [
      [21.996, '22.00', black],
      ['21.5', '21.50', red],
      [0, '0', black],
      [undefined, '暂无数据', black],
    ],
  ],
  [
    'an emission',
    (NOX) => emissionLines({ NOX }, inList)[1]!,
    [
      [0.001, '0.00', red],
      [12.5, '12.50', red],
      [-3, '0', black],
      ['--', '暂无数据', black],
    ],
  ],
  [
    'oxygen on the overview',
    (O2) => emissionLines({ O2 }, onOverview)[0]!,
    [
      [21.5, '21.50', red],
      [21.996, '22.00', red],
      [22, '22', black],
    ],
  ],
  [
    'an emission on the overview',
    (NOX) => emissionLines({ NOX }, onOverview)[1]!,
    [
      [0.004, '0.00', red],
      [0, '0', black],
      [-1.5, '-1.5', black],
    ],
  ],
])('%s', (_, line, cases) => {
  const shownAs = cases.map(([sent]) => {
    const [, text, colour] = line(sent)
    // A line without a number may carry undefined as its text; shown turns that into 暂无数据, as the
    // cases expect.
    return [sent, shown(text), colour === 'red']
  })
  expect(shownAs).toEqual(cases)
})
