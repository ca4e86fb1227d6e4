/*
 * Checks where a stretch out of bounds begins and ends, from short histories of one level gauge. A
 * row of the table becomes readings, and outSince has to give the same answer whichever way they
 * are ordered in time.
 */
import { expect, test } from 'vitest'
import { outSince } from './outSince'
import { levelGauges } from './devices'
import { reading } from './reading'

type Past = [time: string, value: number | null, TJ?: number]

// In the first case the 1200 at 08:15 does not count: 990 at 08:30 breaks the stretch, so it
// begins at 08:45.
test.each<[string, Past[], ReturnType<typeof outSince>]>([
  [
    'newest first',
    [
      ['09:00', 1100],
      ['08:45', 1001],
      ['08:30', 990],
      ['08:15', 1200],
    ],
    { time: '08:45', before: '08:30', last: '09:00' },
  ],
  [
    'oldest first',
    [
      ['08:30', 990],
      ['08:45', 1001],
      ['09:00', 1100],
    ],
    { time: '08:45', before: '08:30', last: '09:00' },
  ],
  [
    'all out, one by its second value',
    [
      ['09:00', 1100],
      ['08:45', 700, 501],
    ],
    { time: '08:45', before: undefined, last: '09:00' },
  ],
  [
    'sound again',
    [
      ['09:00', 1000],
      ['08:45', 1001],
    ],
    undefined,
  ],
  [
    'silent now',
    [
      ['09:00', null],
      ['08:45', 1001],
    ],
    { time: '08:45', before: undefined, last: '08:45' },
  ],
  ['none', [], undefined],
])('%s', (_, past, since) => {
  const of = levelGauges.values[0]
  const readings = past.map(([time, value, second]) =>
    reading({ id: '3', time, value, of }, second),
  )
  expect(outSince(readings)).toEqual(since)
})
