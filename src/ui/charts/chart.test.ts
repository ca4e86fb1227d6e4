/*
 * Pins down three helpers for charts: where the extremes lie, how times are shortened on an axis,
 * and in which order readings are drawn.
 */
import { expect, test } from 'vitest'
import { axisTimes, extremes, inOrder } from './chart'

// Results are places, not values: 9 stands at 2 and 4, and the first one counts.
test.each([
  [[3, null, 9, -1, 9], { highest: 2, lowest: 3 }],
  [[null, 0], { highest: 1, lowest: 1 }],
  [[null, null], undefined],
  [[], undefined],
])('the highest and the lowest of %j', (values, found) => {
  expect(extremes(values)).toEqual(found)
})

test.each([
  [
    ['2026-03-07 08:05:40', '2026-03-07 09:00:40'],
    ['08:05', '09:00'],
  ],
  [
    ['2026-03-07 08:05:40', '2026-03-07 08:05:50'],
    ['08:05:40', '08:05:50'],
  ],
  [
    ['2025-12-31 23:59:40', '2026-01-01 00:00:40'],
    ['12-31 23:59', '01-01 00:00'],
  ],
  [
    ['', '早班', '2026-03-07 08:05:00'],
    ['', '早班', '08:05'],
  ],
])('an axis of %j reads %j', (times, labels) => {
  expect(axisTimes(times)).toEqual(labels)
})

// The two equal times keep their order, 1 before 2, which simply reversing the list would not do.
test('readings that come newest first run from the earliest to the newest', () => {
  expect(inOrder(['09:15', '09:00', '09:00', '08:45'])).toEqual([3, 1, 2, 0])
})
