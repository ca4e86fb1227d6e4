/*
 * Checks the counts and ratios of dangers for a month, a quarter, a whole year and an empty period
 * against one small fixed list.
 */
import { expect, test } from 'vitest'
import type { Danger } from './danger.ts'
import { statistics } from './statistics.ts'

const danger = (findTime: string, deadline = '', mendedAt = ''): Danger => ({
  ...({} as Danger),
  findTime,
  rectifyCloseTime: deadline,
  state: mendedAt ? '2' : '1',
  rectify: mendedAt
    ? [{ image: '', suggestions: '', officer: '', signature: '', handleTime: mendedAt }]
    : [],
})

/**
 * Finding times sit at the edges of periods. The first was mended late on its deadline day and
 * still counts as on time, the second ten minutes after that day ended. The fourth has no
 * deadline, so it cannot be late, and the last falls out by its year.
 */
const dangers = [
  danger('2026-01-01 00:00:00', '2026-01-05', '2026-01-05 23:59:00'),
  danger('2026-03-31 23:59:59', '2026-04-02', '2026-04-03 00:10:00'),
  danger('2026-04-01 00:00:00', '2026-04-02'),
  danger('2026-12-31 23:59:59', '', '2027-02-01 08:00:00'),
  danger('2025-03-02 10:00:00', '2025-03-09'),
]

test.each([
  ['March', 3, { total: 1, ontime_rectify: 0, not_ontime_rectify: 1 }],
  ['the first quarter', 13, { total: 2, rectify_ratio: '100.00%', ontime_rectify_ratio: '50.00%' }],
  ['the second quarter', 14, { total: 1, not_rectify: 1, rectify_ratio: '0.00%' }],
  ['the fourth quarter', 16, { total: 1, ontime_rectify: 1 }],
  ['the whole year', 17, { total: 4, already_rectify: 3, not_rectify: 1, rectify_ratio: '75.00%' }],
  [
    'a month without dangers',
    8,
    { total: 0, rectify_ratio: '0.00%', ontime_rectify_ratio: '0.00%' },
  ],
])('%s of 2026', (_, period, counts) => {
  expect(statistics(dangers, 2026, period)).toMatchObject(counts)
})
