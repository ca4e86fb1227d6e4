import { reactive, shallowRef } from 'vue'

interface Question {
  pageNo: number
  /** The last page, where several are asked for at once. */
  upTo?: number
  keepRows?: boolean
}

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
  /** How many pages are on screen. */
  let shown = 0
  /** The page after them, or what has failed. */
  let next: Question = { pageNo: 1 }
  let latest = 0
  let complete = false

  async function ask({ pageNo, upTo = pageNo, keepRows = true }: Question) {
    const asked = ++latest
    state.value = 'loading'
    reloading.value = upTo === 1
    try {
      const numbers = Array.from({ length: upTo - pageNo + 1 }, (_, index) => pageNo + index)
      const pages = await Promise.all(numbers.map(load))
      if (asked !== latest) return
      rows.value = [...(pageNo === 1 ? [] : rows.value), ...pages.flat()]
      const size = pages.at(-1)!.length
      shown = size ? upTo : upTo - 1
      next = { pageNo: shown + 1 }
      complete = size > 0 && size < pageSize
      state.value = size && !complete ? 'idle' : 'end'
    } catch {
      if (asked !== latest) return
      if (!keepRows) rows.value = []
      next = { pageNo, upTo }
      complete = false
      state.value = 'failed'
    }
  }

  const list = reactive({
    rows,
    state,
    reloading,
    /** Starts again, as a rule with another question; the rows on screen stay until its answer has come. */
    reload: () => ask({ pageNo: 1, keepRows: false }),
    /** Asks the same question again; when that fails, the rows stay. */
    refresh: () => ask({ pageNo: 1 }),
    /** Asks again for every page on screen, and shows them together: the reader keeps his place. */
    renew: () => ask({ pageNo: 1, upTo: Math.max(1, shown) }),
    async more() {
      if (state.value !== 'loading' && !complete) await ask(next)
    },
  })
  void list.reload()
  return list
}
