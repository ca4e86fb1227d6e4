/*
 * Checks when a search through a paged list stops: at the wanted row, at an answer without a new
 * id, or at the limit on pages.
 */
import { expect, it, vi } from 'vitest'
import { findRow } from './findRow'

/** All rows come as every page, and say something else each time. */
const whole = (ids: () => string[]) => {
  let time = 0
  return vi.fn<(pageNo: number) => Promise<{ id: string; time: number }[]>>(async () =>
    ids().map((id) => ({ id, time: time++ })),
  )
}
const twelve = Array.from({ length: 12 }, (_, index) => String(index))

it.each([
  ['7', 1],
  ['99', 2],
])('looks for the row %s no more than needed where a list has no pages', async (id, requests) => {
  const load = whole(() => twelve)
  const found = await findRow(load, (one) => one.id === id)
  expect(found?.id).toBe(twelve.find((one) => one === id))
  // Row 7 is in the first answer. Row 99 is not, and the second answer has no new id, so the
  // search ends there.
  expect(load).toHaveBeenCalledTimes(requests)
})

it('looks through all pages, however short one is', async () => {
  const pages = [['1', '2'], ['3'], ['4']]
  const load = async (pageNo: number) => (pages[pageNo - 1] ?? []).map((id) => ({ id }))
  expect(await findRow(load, ({ id }) => id === '4')).toEqual({ id: '4' })
})

it('ends where a list never does', async () => {
  let id = 0
  // Each answer has a fresh id, so only `mostPages` ends this search.
  const load = whole(() => [String(id++)])
  expect(await findRow(load, () => false)).toBeUndefined()
})
