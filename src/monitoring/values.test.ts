import { expect, test } from 'vitest'
import { shown } from '@/ui/shown'
import { cs2Points, levelGauges } from './devices'
import { emissionLines, emissions } from './emission'
import type { EmissionRow } from './requests'
import { judge } from './values'

const red = true
const black = false
const [level] = levelGauges.values
const [gas, cs2Level] = cs2Points.values
const { O2, NOX } = emissions
function onOverview(row: EmissionRow, place: number) {
  const [, text, colour] = emissionLines(row, true)[place]!
  return { text: shown(text), red: colour === 'red' }
}

test.each<[string, (sent: unknown) => object, [sent: unknown, text: string, red: boolean][]]>([
  [
    'a level',
    (sent) => judge(level, sent),
    [
      [1000.4, '1000', red],
      [1000, '1000', black],
      [999.6, '1000', black],
      [-0.4, '0', black],
      [0, '0', black],
      [null, '暂无数据', black],
      ['', '暂无数据', black],
      ['--', '暂无数据', black],
    ],
  ],
  [
    'carbon disulfide in the air',
    (sent) => judge(gas, sent),
    [
      [0.104, '0.10', black],
      [0.11, '0.11', red],
    ],
  ],
  [
    'a level of carbon disulfide',
    (sent) => judge(cs2Level!, sent),
    [
      [5000.4, '5000', black],
      [5000.6, '5001', red],
    ],
  ],
  [
    'oxygen',
    (sent) => judge(O2, sent),
    [
      [21.996, '22.00', black],
      ['21.5', '21.50', red],
      [0, '0', black],
      [undefined, '暂无数据', black],
    ],
  ],
  [
    'an emission',
    (sent) => judge(NOX, sent),
    [
      [0.001, '0.00', red],
      [12.5, '12.50', red],
      [-3, '0', black],
      ['--', '暂无数据', black],
    ],
  ],
  [
    'oxygen on the overview',
    (sent) => onOverview({ O2: sent }, 0),
    [
      [21.5, '21.50', red],
      [21.996, '21.996', black],
      [22, '22', black],
      ['--', '暂无数据', black],
    ],
  ],
  [
    'an emission on the overview',
    (sent) => onOverview({ NOX: sent }, 1),
    [
      [0.004, '0.00', red],
      [0, '0', black],
      [-1.5, '-1.5', black],
      ['--', '暂无数据', black],
    ],
  ],
])('%s', (_, judged, cases) => {
  expect(cases.map(([sent]) => judged(sent))).toEqual(cases.map(([, text, red]) => ({ text, red })))
})
