import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, ref, type Slots } from 'vue'
import PagedList from './PagedList.vue'
import { usePagedList } from './usePagedList'

vi.mock('@/shell/navigation', () => ({ usePage: () => ({}) }))

test('a mark that does not come from the record itself appears in its row', async () => {
  const place = document.createElement('div')
  const chosen = ref('')
  const setup = () => {
    const list = usePagedList(async () => [{ id: '7' }])
    const row = ({ row }: { row: { id: string } }) => row.id + chosen.value
    return () => h(PagedList, { list }, row as () => string)
  }
  createApp({ setup })
    .component('VanPullRefresh', (_: object, { slots }: { slots: Slots }) => slots.default?.())
    .mount(place)
  await vi.waitUntil(() => place.textContent?.includes('7'))
  chosen.value = '!'
  await nextTick()
  expect(place.textContent).toContain('7!')
})
