/*
 * Runs `isAdded` against a faked `http.get` that answers with a list of applications or a single
 * record.
 */
import { expect, it, vi } from 'vitest'
import { http } from '@/shell/http'
import { isAdded } from './isAdded'
import { listApplications, type ListRow } from './requests'

/**
 * The height is sent as "8.50" and stored as 8.5, which must count as the same value.
 */
const added = { tableName: 'hot', filedNames: 'content,height,', content: '雨棚', height: '8.50' }
const records: Record<string, object> = {
  mine: { content: '雨棚', height: 8.5, no: null },
  other: { content: '别处', height: 8.5 },
}
const row = (tableId: string, more: Partial<ListRow> = {}) => ({
  tableId,
  tableName: 'hot',
  status: 0,
  ...more,
})

// The row "unanswered" has no record, so reading it fails; the search must go on to "mine". The
// last two rows hold matching values but are passed over for their table or status.
it.each([
  ['a draft with the same values', [row('other'), row('unanswered'), row('mine')], true],
  ['another draft', [row('other')], false],
  ['one of another kind', [row('mine', { tableName: 'high' })], false],
  ['one that is on its way', [row('mine', { status: 1 })], false],
])('a new permit has arrived where the list holds %s', async (_, rows, expected) => {
  vi.spyOn(http, 'get').mockImplementation(async (asked: unknown, query: unknown) => {
    const result =
      asked === listApplications ? rows : records[(query as { tableId: string }).tableId]
    if (!result) throw new Error('no answer')
    return { success: true, result } as never
  })
  expect(await isAdded(added)).toBe(expected)
})
