import { expect, test } from 'vitest'
import { outSince } from './outSince'

const readings = (...values: [time: string, value: number | null][]) =>
  values.map(([time, value]) => ({ id: 3, time, value, measure: 'level' as const, lines: [] }))

test.each([
  [
    'newest first',
    readings(['09:00', 1100], ['08:45', 1001], ['08:30', 990], ['08:15', 1200]),
    '08:45',
    false,
  ],
  ['oldest first', readings(['08:30', 990], ['08:45', 1001], ['09:00', 1100]), '08:45', false],
  ['all out', readings(['09:00', 1100], ['08:45', 1001]), '08:45', true],
  ['sound again', readings(['09:00', 1000], ['08:45', 1001]), undefined, undefined],
  ['silent now', readings(['09:00', null], ['08:45', 1001]), '08:45', true],
  ['none', [], undefined, undefined],
])('%s', (_, given, time, earlier) => {
  expect(outSince(given)).toEqual(time && { time, earlier })
})
