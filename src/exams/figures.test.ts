/*
 * Checks the share of people in the top two bands: with counts 1, 1, 0, 1, 1 that is 2 of 4, so
 * 50.00%.
 */
import { expect, test } from 'vitest'
import { passRate } from './figures'

test.each([
  [[1, 1, 0, 1, 1], '50.00%'],
  [[0, 0, 0, 0, 3], '100.00%'],
  [[0, 1, 0, 2, 0], '66.67%'],
  [[0, 2, 0, 0, 0], '0.00%'],
  [[0, 0, 0, 0, 0], '暂无数据'],
])('bands of %j people: %s', ([score20, score40, score60, score80, score100], rate) =>
  expect(passRate({ score20, score40, score60, score80, score100 })).toBe(rate),
)
