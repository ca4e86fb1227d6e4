import { expect, test } from 'vitest'
import { extremes, inOrder, sharedStart } from './chart'

test.each([
  [[3, null, 9, -1, 9], { highest: 2, lowest: 3 }],
  [[null, 0], { highest: 1, lowest: 1 }],
  [[null, null], undefined],
  [[], undefined],
])('the highest and the lowest of %j', (values, found) => {
  expect(extremes(values)).toEqual(found)
})

test.each([
  [['2026-03-07 08:05:00', '2026-03-07 09:00:00'], '08:05:00'],
  [['2026-03-07 08:05:00', '2026-03-08 09:00:00'], '03-07 08:05:00'],
  [['2025-12-31 23:59:00', '2026-01-01 00:00:00'], '2025-12-31 23:59:00'],
  [['08:05', '暂无数据'], '08:05'],
])('an axis of %j begins with %s', (times, label) => {
  expect(times[0]!.slice(sharedStart(times))).toBe(label)
})

test('readings that come newest first run from the earliest to the newest', () => {
  expect(inOrder(['09:15', '09:00', '09:00', '08:45'])).toEqual([3, 1, 2, 0])
})
