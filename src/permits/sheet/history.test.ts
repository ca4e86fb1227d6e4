/*
 * Checks how the history of a permit is put in order, numbered and timed, and who is named as
 * having sent it back.
 */
import { expect, it } from 'vitest'
import type { HistoryStep } from '../requests'
import { formatDuring, newestFirst, returnedBy, stepNumbers } from './history'

// Seconds are rounded last and never carried over: 119 500 ms leaves 59.5 s after one minute,
// which reads 60 秒.
it.each([
  [undefined, undefined],
  [null, undefined],
  [0, '0 秒'],
  [499, '0 秒'],
  [500, '1 秒'],
  [59_500, '60 秒'],
  [119_500, '1 分钟 60 秒'],
  [3_600_000, '1 小时 0 分钟 0 秒'],
  [90_061_000, '1 天 1 小时 1 分钟 1 秒'],
])('tells %s ms as %s', (ms, text) => expect(formatDuring(ms)).toBe(text))

it('numbers the steps from the one under way', () => {
  const over = { endTime: '2026-03-07 08:05:00' }
  expect(stepNumbers([over, over], false)).toEqual(['1', '2'])
  expect(stepNumbers([{}, over, over], false)).toEqual(['当前流程', '1', '2'])
  // A task is always under way, so its first step is the current one even if it has an end time.
  expect(stepNumbers([over, over], true)).toEqual(['当前流程', '1'])
})

it('knows who sent a permit back until somebody has handled it again', () => {
  const endTime = '2026-03-07 08:05:00'
  const waiting: HistoryStep = { endTime: null }
  const rejected: HistoryStep = { endTime, deleteReason: '驳回至发起人', comment: '换人' }
  const passed: HistoryStep = { endTime, deleteReason: '通过' }
  expect(returnedBy([waiting, rejected, passed])).toBe(rejected)
  // Only the newest ended step counts: a pass after the reject clears it.
  expect(returnedBy([waiting, passed, rejected])).toBeUndefined()
  expect(returnedBy([waiting])).toBeUndefined()
})

// An open step sorts as `not yet`, which comes after any date that starts with a digit and so
// lands first in descending order.
it.each([
  ['newest first', '3 2 1'],
  ['in the order of the work', '1 2 3'],
  ['with the open one before the others', '3 1 2'],
])('takes steps that a server tells %s', (_, order) => {
  const steps: Record<string, HistoryStep> = {
    1: { name: '1', endTime: '2026-03-07 08:05:00' },
    2: { name: '2', endTime: '2026-03-07 10:00:00' },
    3: { name: '3', endTime: null },
  }
  const told = order.split(' ').map((name) => steps[name]!)
  expect(newestFirst(told)?.map(({ name }) => name)).toEqual(['3', '2', '1'])
})
