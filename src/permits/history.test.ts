/*
 * Pins down how the history words durations, numbers its steps and finds the step that sent a
 * permit back.
 */
import { expect, it } from 'vitest'
import type { HistoryStep } from './requests'
import { formatDuring, returnedBy, stepNumbers } from './history'

// Seconds are rounded last and never carried: 119,500 ms leaves 59.5 s after one minute, hence "1
// 分钟 60 秒". Units of zero appear only after a larger one.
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
  // A task counts as under way even when its first step has ended.
  expect(stepNumbers([over, over], true)).toEqual(['当前流程', '1'])
})

const endTime = '2026-03-07 10:00:00'
const waiting: HistoryStep = { endTime: null }
const rejected: HistoryStep = { endTime, deleteReason: '驳回至发起人', comment: '换人' }
const earlier: HistoryStep = { endTime: '2026-03-07 08:05:00', deleteReason: '通过' }
// The latest ended step decides, wherever it stands in the list: a pass at 11:00 outweighs the
// reject at 10:00.
it.each([
  ['newest first', [waiting, rejected, earlier], rejected],
  ['oldest first', [earlier, rejected, waiting], rejected],
  [
    'with a pass since',
    [waiting, { ...earlier, endTime: '2026-03-07 11:00:00' }, rejected],
    undefined,
  ],
  ['without one that is over', [waiting], undefined],
])('knows who sent a permit back: %s', (_, steps, step) => {
  expect(returnedBy(steps)).toBe(step)
})
