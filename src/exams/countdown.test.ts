/*
 * Pins the clock text, including rounding up to whole seconds: 59_001 ms reads 01:00, not 00:59.
 */
import { expect, test } from 'vitest'
import { clockText } from './countdown'

test.each([
  [20 * 60_000, '20:00'],
  [545_000, '09:05'],
  [59_001, '01:00'],
  [1, '00:01'],
  [0, '00:00'],
  [90 * 60_000, '90:00'],
  [undefined, '--:--'],
])('%i ms left read %s', (left, text) => expect(clockText(left)).toBe(text))
