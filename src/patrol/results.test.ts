/*
 * Checks how stored codes and marks are read back as names. Codes are compared as texts, so 3 and
 * '3' find the same entry, and an unknown code gives undefined instead of an error.
 */
import { expect, test } from 'vitest'
import { loggedResult, resultWithCode } from './results'

test.each([
  [0, '已检查无隐患'],
  ['1', '已存在未整改隐患'],
  [3, '疑似重大事故隐患'],
  ['3', '疑似重大事故隐患'],
  [4, undefined],
  ['', undefined],
  [null, undefined],
  [undefined, undefined],
])('a stored result %j reads %s', (code, name) => {
  expect(resultWithCode(code)?.name).toBe(name)
})

// The code is 0 throughout, so the mark alone decides; a missing mark counts as a check that was
// made.
test.each([
  [undefined, '已检查无隐患'],
  [true, '已检查无隐患'],
  [1, '已检查无隐患'],
  [false, '未检查'],
  ['0', '未检查'],
])('a check without a danger whose mark is %j reads %s', (fxradio, name) => {
  expect(loggedResult({ fxradio, xjresult: 0 })?.name).toBe(name)
})
