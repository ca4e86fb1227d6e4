/*
 * Mounts the real list component over a loader that answers each page number with a single row,
 * and checks when rows are drawn anew.
 */
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, ref, type Slots } from 'vue'
import PagedList from './PagedList.vue'
import { usePagedList, type PagedListOf } from './usePagedList'

vi.mock('@/shell/navigation', () => ({ usePage: () => ({}) }))

/** A list whose pages have a row each, with a mark behind all of them. */
async function draw() {
  // Never attached to the document: the tests read its text and send events straight to its
  // elements.
  const place = document.createElement('div')
  const mark = ref('')
  let list: PagedListOf<number>
  const setup = () => {
    list = usePagedList(async (pageNo) => [pageNo])
    const row = ({ row }: { row: number }) => `行${row}${mark.value}`
    return () => h(PagedList, { list }, row as () => string)
  }
  // A bare substitute for the pull-to-refresh wrapper, which only passes its content through.
  createApp({ setup })
    .component('VanPullRefresh', (_: object, { slots }: { slots: Slots }) => slots.default?.())
    .mount(place)
  await vi.waitUntil(() => place.textContent?.includes('行1'))
  return { place, mark, list: list! }
}

test('a mark that does not come from the record itself appears in its row', async () => {
  const { place, mark } = await draw()
  // The record stays the same here, so a row that is redrawn only for a new record would miss
  // this.
  mark.value = '!'
  await nextTick()
  expect(place.textContent).toContain('行1!')
})

test('a finger that rests on a row holds back none of those below', async () => {
  const { place, list } = await draw()
  // No pointerup follows: the finger is still down while the second page arrives.
  place.querySelector('.rows')!.dispatchEvent(new Event('pointerdown'))
  await list.more()
  await nextTick()
  expect(place.textContent).toContain('行2')
})
