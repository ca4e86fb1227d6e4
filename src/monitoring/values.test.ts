import { expect, test } from 'vitest'
import {
  deviceValues,
  emissionValues,
  judge,
  judgeEmission,
  judgeOnOverview,
  judgeStandard,
} from './values'

const red = true
const black = false
const { level, gas, cs2Level } = deviceValues
const { O2, NOX } = emissionValues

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
    (sent) => judge(cs2Level, sent),
    [
      [5000.4, '5000', black],
      [5000.6, '5001', red],
    ],
  ],
  [
    'oxygen',
    (sent) => judgeEmission(O2, sent),
    [
      [21.996, '22.00', black],
      ['21.5', '21.50', red],
      [0, '0', black],
      [undefined, '暂无数据', black],
    ],
  ],
  [
    'an emission',
    (sent) => judgeEmission(NOX, sent),
    [
      [0.001, '0.00', red],
      [12.5, '12.50', red],
      [-3, '0', black],
      ['--', '暂无数据', black],
    ],
  ],
  [
    'oxygen on the overview',
    (sent) => judgeOnOverview(O2, sent),
    [
      [21.996, '22.00', red],
      [22, '22', black],
      ['--', '暂无数据', black],
    ],
  ],
  [
    'an emission on the overview',
    (sent) => judgeOnOverview(NOX, sent),
    [
      [0.004, '0.00', red],
      [0, '0', black],
      [-1.5, '-1.5', black],
      ['--', '暂无数据', black],
    ],
  ],
  [
    'the standard of an alarm',
    judgeStandard,
    [
      [35.5, '35.5', red],
      ['35.50', '35.50', red],
      [0, '0', black],
    ],
  ],
])('%s', (_, judged, cases) => {
  expect(cases.map(([sent]) => judged(sent))).toEqual(cases.map(([, text, red]) => ({ text, red })))
})
