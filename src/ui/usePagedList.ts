import { reactive, shallowRef } from 'vue'

/** `end`: the last page asked for was empty; scrolling on asks for it again, since rows are added. */
type ListState = 'loading' | 'idle' | 'end' | 'failed'

export type PagedListOf<Row> = ReturnType<typeof usePagedList<Row>>

/**
 * The rows of a list that the server gives page by page. Answers to an earlier load are dropped, and a
 * page that failed is asked for again. With `pageSize`, a page that is not full is the last one.
 */
export function usePagedList<Row>(
  load: (pageNo: number) => Promise<Row[]>,
  { pageSize = 1 }: { pageSize?: number } = {},
) {
  const rows = shallowRef<Row[]>([])
  const state = shallowRef<ListState>('idle')
  const reloading = shallowRef(false)
  let next = 1
  let latest = 0
  let complete = false

  async function ask(pageNo: number, keepRows = true) {
    const asked = ++latest
    state.value = 'loading'
    reloading.value = pageNo === 1
    try {
      const page = await load(pageNo)
      if (asked !== latest) return
      rows.value = pageNo === 1 ? page : [...rows.value, ...page]
      next = page.length ? pageNo + 1 : pageNo
      complete = page.length > 0 && page.length < pageSize
      state.value = page.length && !complete ? 'idle' : 'end'
    } catch {
      if (asked !== latest) return
      if (!keepRows) rows.value = []
      next = pageNo
      complete = false
      state.value = 'failed'
    }
  }

  const list = reactive({
    rows,
    state,
    reloading,
    /** Starts again, as a rule with another question; the rows on screen stay until its answer has come. */
    reload: () => ask(1, false),
    /** Asks the same question again; when that fails, the rows stay. */
    refresh: () => ask(1),
    async more() {
      if (state.value !== 'loading' && !complete) await ask(next)
    },
  })
  void list.reload()
  return list
}
