/*
 * Checks which row withSavedFirst marks and puts on top: a new draft is known by its stored
 * record, a mended one by its id.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { http } from '@/shell/http'
import type { ListRow } from '../requests'
import { withSavedFirst } from './savedFirst'
import { savedLast } from './savedLast'

const row = (id: string, more: Partial<ListRow> = {}): ListRow => ({
  id,
  tableId: id,
  tableName: 'hot',
  status: 0,
  ...more,
})
const list = 'permitApplications'
const added = { tableName: 'hot', filedNames: 'content,height,', content: '雨棚', height: '8.50' }
/**
 * Matches added although 8.5 is written otherwise than "8.50", since both are the same number. The
 * null in no does not matter, as filedNames leaves it out.
 */
const mine = { content: '雨棚', height: 8.5, no: null }
const records: Record<string, object> = {}

beforeEach(() => {
  vi.spyOn(http, 'get').mockImplementation(async (_, query) => {
    const result = records[(query as { tableId: string }).tableId]
    // Row 2 has no record, so reading it fails; the search must go on to row 1.
    if (!result) throw new Error('no answer')
    return { success: true, result } as never
  })
})

async function first(saved: object, rows: ListRow[], all = rows) {
  // A fresh object each time, because withSavedFirst writes the id it finds into it.
  savedLast.value = { list, ...saved }
  const [top] = await withSavedFirst(list, rows, 1, async () => all)
  return top?.savedLast && top.id
}

it('takes only the draft that holds what was sent for the one that has just been added', async () => {
  Object.assign(records, { '1': mine, '3': { ...mine, content: '别处' } })
  expect(await first({ added }, [row('3'), row('2'), row('1')])).toBe('1')
  expect(await first({ added }, [row('3'), row('2')])).toBeFalsy()
  expect(await first({ added }, [row('1', { tableName: 'high' })])).toBeFalsy()
  expect(await first({ added }, [row('1', { status: 1 })])).toBeFalsy()
})

it('brings up what was mended, unless it is on its way by now', async () => {
  const rows = [row('3'), row('1', { status: 3 })]
  expect(await first({ id: '1' }, rows)).toBe('1')
  // Row 1 is missing from the rows given and is found through load.
  expect(await first({ id: '1' }, [rows[0]!], rows)).toBe('1')
  expect(await first({ id: '1' }, [row('1', { status: 1 })])).toBeFalsy()
})
