/*
 * Pins the pass line as inclusive, 60 against 60, and an undefined score as failing even a line of
 * 0.
 */
import { expect, test } from 'vitest'
import { gradeOf } from './score'

test.each([
  [60, 60, '考试合格'],
  [59, 60, '考试不合格'],
  [0, 60, '考试不合格'],
  [100, undefined, '考试不合格'],
  [null, 60, '考试不合格'],
  [undefined, 0, '考试不合格'],
])('a score of %s with the pass line at %s: %s', (userScore, qualifyScore, text) =>
  expect(gradeOf({ userScore, qualifyScore }).text).toBe(text),
)
