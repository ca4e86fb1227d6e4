/*
 * Checks which stored values count as equal to what a form holds, once both are brought to one
 * plain text.
 */
import { expect, test } from 'vitest'
import { isSame } from './isSame'

// Zeros go only after a decimal point: "8.50" becomes "8.5", while 100 stays 100.
test.each<[held: unknown, entered: unknown, same: boolean]>([
  ['a.jpg,c.jpg', ['a.jpg', '', 'c.jpg'], true],
  ['a.jpg,,', ['a.jpg'], true],
  ['a.jpg', ['a.jpg', 'b.jpg'], false],
  ['b.jpg,a.jpg', ['a.jpg', 'b.jpg'], false],
  [null, [], true],
  ['灼烫,触电', '灼烫,触电,', true],
  ['换了垫片 ', '换了垫片', true],
  [undefined, '', true],
  [undefined, '换了垫片', false],
  [2, '2', true],
  [0, '', false],
  [8.5, '8.50', true],
  [16, '16.0', true],
  [100, '10', false],
])('a record with %j holds %j: %s', (held, entered, same) => {
  expect(isSame(held, entered)).toBe(same)
})
