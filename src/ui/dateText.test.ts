/*
 * Sends texts through the wheels of a date field and back, with a fixed present for those that
 * cannot be read.
 */
import { expect, test } from 'vitest'
import { dateColumns, dateText, type DatePrecision } from './dateText'

/**
 * Months count from 0, so this is 7 March.
 */
const now = new Date(2026, 2, 7, 8, 5, 9)

test.each<[string | null, DatePrecision, string]>([
  [null, 'month', '2026-03'],
  ['', 'day', '2026-03-07'],
  ['', 'minute', '2026-03-07 08:05'],
  ['', 'second', '2026-03-07 08:05:09'],
  ['2031-12-31 23:59:58', 'second', '2031-12-31 23:59:58'],
  ['2031-12-31 23:59:58', 'minute', '2031-12-31 23:59'],
  ['2031-12-31 23:59:58', 'month', '2031-12'],
  ['2031-02', 'second', '2031-02-01 00:00:00'],
  ['2031-2-3T4:05', 'second', '2031-02-03 04:05:00'],
  ['暂无数据', 'day', '2026-03-07'],
])('a field that holds %j opens and confirms at precision %s as %j', (value, precision, text) => {
  // Parts that a readable text lacks start at their lowest, not at now: "2031-02" gives day 01.
  expect(dateText(dateColumns(value, precision, now))).toBe(text)
})
