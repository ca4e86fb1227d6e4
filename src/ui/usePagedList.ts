import { onScopeDispose, reactive, shallowRef } from 'vue'
import { reasonOf } from '@/shell/http'
import { tip } from '@/shell/tip'
import { mostPages } from './findRow'

/** Several pages may be asked for at once. */
interface Question {
  from: number
  to: number
  /** The user has asked for it: he is told when that fails. */
  speaks?: boolean
}

/**
 * `end`: no more rows for now. Where the last page had nothing new, scrolling on asks for it again.
 * `failed`: the page asked for did not come. A refresh that fails leaves the rows and the state before it.
 */
type ListState = 'loading' | 'idle' | 'end' | 'failed'

interface Options<Row> {
  /** A page with fewer rows is the last one. */
  pageSize?: number
  /** A search that the server does not do: pages without a match are passed over. */
  matches?: (row: Row) => boolean
}

export type PagedListOf<Row> = ReturnType<typeof usePagedList<Row>>

/**
 * The rows of a list that the server gives page by page. Answers to an earlier load are dropped, and a
 * page that failed is asked for again. A page whose rows have all come before is passed over: new rows may
 * have moved them there. Two equal pages end the list: some lists have no pages and come whole each time.
 */
export function usePagedList<Row>(
  load: (pageNo: number) => Promise<Row[]>,
  { pageSize = 1, matches = () => true }: Options<Row> = {},
) {
  const rows = shallowRef<Row[]>([])
  const state = shallowRef<ListState>('idle')
  /** Why the server refused the page that failed. */
  const reason = shallowRef<string>()
  /** All rows that have come, by their JSON. A row that comes again stays the same object. */
  let known = new Map<string, Row>()
  let pagesRead = 0
  /** What `more` asks for: the next page, or what has failed. */
  let next: Question = { from: 1, to: 1 }
  let complete = false
  let below: ListState = 'idle'
  let latest = 0
  let left = false
  onScopeDispose(() => (left = true), true)

  /** Gives whether the answer has come and its rows stand in the list. */
  async function ask(question: Question) {
    const asked = ++latest
    const superseded = () => left || asked !== latest
    const seen = new Map(question.from === 1 ? [] : known)
    const found: Row[] = []
    let { from, to } = question
    /** The last page that has brought anything new. */
    let lastNew = from - 1
    let size = 0
    let last = ''
    let isEnd = false

    function take(page: Row[], number: number) {
      const texts = page.map((row) => JSON.stringify(row))
      const fresh = texts.flatMap((text, index) =>
        seen.has(text) ? [] : [{ text, row: known.get(text) ?? page[index]! }],
      )
      for (const { text, row } of fresh) {
        seen.set(text, row)
        if (matches(row)) found.push(row)
      }
      if (fresh.length) lastNew = number
      const former = last
      last = texts.sort().join()
      size = page.length
      isEnd = size < pageSize || last === former
    }

    state.value = 'loading'
    try {
      do {
        const numbers = Array.from({ length: to - from + 1 }, (_, index) => from + index)
        const pages = await Promise.all(numbers.map(load))
        if (superseded()) return false
        pages.forEach((page, index) => take(page, numbers[index]!))
        from = ++to
      } while (!found.length && !isEnd && to < question.to + mostPages)
    } catch (error) {
      if (superseded()) return false
      if (question.from === 1 && rows.value.length) {
        if (question.speaks) tip.toast('请求失败，请重试', reasonOf(error))
        state.value = below
        return false
      }
      reason.value = reasonOf(error)
      next = question
      complete = false
      state.value = below = 'failed'
      return false
    }
    rows.value = question.from === 1 ? found : [...rows.value, ...found]
    known = seen
    pagesRead = lastNew
    next = { from: pagesRead + 1, to: pagesRead + 1 }
    complete = size > 0 && size < pageSize
    // Nobody looks for more where all comes at once.
    state.value = below = isEnd && pageSize < Infinity ? 'end' : 'idle'
    return true
  }

  const list = reactive({
    rows,
    state,
    reason,
    /** Starts anew, for another search or filter: the former rows go. */
    reload() {
      rows.value = []
      return ask({ from: 1, to: 1 })
    },
    /** Asks the same question again; when that fails, the rows stay. */
    refresh: () => ask({ from: 1, to: 1, speaks: true }),
    /** Asks again for every page on screen, and shows them together: the reader keeps his place. */
    renew: ({ speaks = false } = {}) => ask({ from: 1, to: Math.max(1, pagesRead), speaks }),
    async more() {
      if (state.value !== 'loading' && !complete) await ask(next)
    },
  })
  void list.reload()
  return list
}
