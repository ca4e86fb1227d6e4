/*
 * Checks how the marks of a round, kept by place, become the rows that are sent, and how those
 * rows are counted. The rows of `checklist` go straight into `dangerCounts`, so both tests also
 * cover the two working together.
 */
import { expect, test } from 'vitest'
import { checklist, dangerCounts } from './checklist'

const controls = ['a', 'b', 'c', 'd'].map((fxgkcsid) => ({
  fxgkcsid,
  content: `check ${fxgkcsid}`,
  reason: `accident ${fxgkcsid}`,
}))

test('every check is sent, whether it was looked at or not', () => {
  // Place 3 has no mark, while place 1 is marked 0: both rows carry the code 0, and only `fxradio`
  // tells them apart.
  const rows = checklist(controls, { 0: 2, 1: 0, 2: 3 })
  expect(rows.map(({ fxradio, xjresult }) => [fxradio, xjresult])).toEqual([
    [true, 2],
    [true, 0],
    [true, 3],
    [false, 0],
  ])
  expect(rows[3]).toEqual({
    id: 3,
    number: 4,
    fxgkcsid: 'd',
    info: 'check d',
    reason: 'accident d',
    fxradio: false,
    xjresult: 0,
  })
  expect(dangerCounts(rows)).toEqual({ hasyhnum: 2, noyhnum: 2 })
})

test('a danger that is known already is no new one', () => {
  expect(dangerCounts(checklist(controls, { 0: 1, 1: 1 }))).toEqual({ hasyhnum: 0, noyhnum: 4 })
  expect(dangerCounts([])).toEqual({ hasyhnum: 0, noyhnum: 0 })
})
