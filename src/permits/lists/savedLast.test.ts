/*
 * Checks which permit a list puts on top and marks as saved last. `first` sets the shared
 * `savedLast` ref and gives the top row's id only if that row carries the mark, so a falsy answer
 * can also mean that the row is there unmarked.
 */
import { expect, it } from 'vitest'
import type { ListRow } from '../requests'
import { savedLast, withSavedFirst } from './savedLast'

const row = (id: string, createTime: string, more: Partial<ListRow> = {}): ListRow => ({
  id,
  createTime,
  tableName: 'hot',
  status: 0,
  ...more,
})
const list = 'zypsqlist'

async function first(rows: ListRow[], id?: string, all = rows) {
  savedLast.value = { list, table: 'hot', id }
  const [top] = await withSavedFirst(list, rows, 1, async () => all)
  return top?.savedLast && top.id
}

it('takes only the newest of all for the draft that has just been added', async () => {
  expect(await first([row('3', '10:02'), row('1', '10:01')])).toBe('3')
  expect(await first([row('1', '10:01'), row('3', '10:02')])).toBeFalsy()
  expect(await first([row('3', '10:02', { tableName: 'high' }), row('1', '10:01')])).toBeFalsy()
  expect(await first([row('3', '10:02', { status: 1 }), row('1', '10:01')])).toBeFalsy()
})

it('brings up what was mended, unless it is on its way by now', async () => {
  const rows = [row('3', '10:02'), row('1', '10:01', { status: 3 })]
  expect(await first(rows, '1')).toBe('1')
  // The page itself lacks permit 1 here; only the callback that gives `all` can supply it.
  expect(await first([rows[0]!], '1', rows)).toBe('1')
  expect(await first([row('1', '10:01', { status: 1 })], '1')).toBeFalsy()
})
