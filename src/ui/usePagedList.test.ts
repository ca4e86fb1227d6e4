/*
 * Checks a list that loads page by page: its order of requests, its states, searches, and lists
 * that change or have no pages. Some tests hold answers back with `answers` to set the order in
 * which they arrive; others use loads that answer at once. The list asks for its first page as
 * soon as it is made, so `waiting[0]` belongs to that request.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { usePagedList } from './usePagedList'

/**
 * Lets all promise callbacks that are waiting run before the test looks at the list.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve))

/** A server whose answers come when the test says so. */
function answers() {
  // Requests stand here in the order they were made, answered or not, so an index names one
  // request and not a page.
  const waiting: Array<{ pageNo: number; give: (rows: string[]) => void; fail: () => void }> = []
  const load = (pageNo: number) =>
    new Promise<string[]>((give, fail) => waiting.push({ pageNo, give, fail }))
  return { waiting, load }
}

test('pages follow each other, and a failed one is asked for again', async () => {
  const { waiting, load } = answers()
  const list = usePagedList(load)
  waiting[0]?.give(['a'])
  await settle()
  void list.more()
  waiting[1]?.fail()
  await settle()
  expect(list).toMatchObject({ rows: ['a'], state: 'failed' })
  void list.more()
  waiting[2]?.give(['b'])
  await settle()
  void list.more()
  waiting[3]?.give([])
  await settle()
  // Page 2 stands twice because its failure did not move the list on; the empty page 3 ended it.
  expect(waiting.map(({ pageNo }) => pageNo)).toEqual([1, 2, 2, 3])
  expect(list).toMatchObject({ rows: ['a', 'b'], state: 'end' })
})

test('an answer to an earlier load is dropped, and so is its failure', async () => {
  const { waiting, load } = answers()
  const list = usePagedList(load)
  void list.reload()
  void list.reload()
  waiting[2]?.give(['new'])
  await settle()
  // Both earlier loads end after the latest one, one with rows and one with a failure. Neither may
  // touch the rows or the state.
  waiting[0]?.give(['old'])
  waiting[1]?.fail()
  await settle()
  expect(list).toMatchObject({ rows: ['new'], state: 'idle' })
})

test('pages asked for again are shown together; when that fails, the rows stay', async () => {
  const { waiting, load } = answers()
  const list = usePagedList(load)
  waiting[0]?.give(['a'])
  await settle()
  void list.more()
  waiting[1]?.give(['b'])
  await settle()
  void list.renew()
  // The renewal has asked for pages 1 and 2 together, as `waiting[2]` and `waiting[3]`. The
  // failure of one is enough to give it up, and the next `more` becomes `waiting[4]`.
  waiting[2]?.fail()
  await settle()
  expect(list).toMatchObject({ rows: ['a', 'b'], state: 'idle' })
  void list.more()
  waiting[4]?.give([])
  await settle()
  expect(list).toMatchObject({ state: 'end' })
  void list.renew()
  waiting[5]?.give(['A'])
  await settle()
  // Page 1 is here again, but the old rows stay until page 2 has come too.
  expect(list.rows).toEqual(['a', 'b'])
  waiting[6]?.give(['B'])
  await settle()
  // The list had ended, yet it is idle after the renewal: there may be a page 3 by now, and the
  // next `more` asks for it.
  expect(list).toMatchObject({ rows: ['A', 'B'], state: 'idle' })
  void list.more()
  expect(waiting.map(({ pageNo }) => pageNo)).toEqual([1, 2, 1, 2, 3, 1, 2, 3])
})

/** A server with these pages; further ones are empty. */
function server(pages: string[][]) {
  const asked: number[] = []
  const load = async (pageNo: number) => {
    asked.push(pageNo)
    return pages[pageNo - 1] ?? []
  }
  return { asked, load }
}

test('a search passes over pages without a match', async () => {
  const { asked, load } = server([['罐区动火', '吊装'], ['吊装 2'], ['罐区检修', '罐区盲板']])
  const list = usePagedList(load, { matches: (row) => row.includes('罐区') })
  await settle()
  expect(list.rows).toEqual(['罐区动火'])
  // Page 2 has no match, so this one call goes on to page 3 and adds both of its matches.
  await list.more()
  expect(list.rows).toEqual(['罐区动火', '罐区检修', '罐区盲板'])
  await list.more()
  expect(list.state).toBe('end')
  expect(asked).toEqual([1, 2, 3, 4])
})

test('a list that comes whole with every page shows each row once, and a search in it ends', async () => {
  let sought = ''
  let requests = 0
  const load = async () => {
    requests++
    return [{ name: '动火' }, { name: '吊装' }]
  }
  const list = usePagedList(load, { matches: ({ name }) => name.includes(sought) })
  await settle()
  await list.more()
  expect(list).toMatchObject({ rows: [{ name: '动火' }, { name: '吊装' }], state: 'end' })
  // `matches` reads `sought` anew at each call, so the reload searches for the new word.
  sought = '受限空间'
  await list.reload()
  expect(list).toMatchObject({ rows: [], state: 'end' })
  // The count covers both loads. Without an end to the search, a list that gives the same rows for
  // every page would be asked again and again.
  expect(requests).toBe(5)
})

test('a list that comes whole, and in another order each time, ends', async () => {
  const all = ['a', 'b', 'c']
  // `reverse` turns `all` itself round, so each answer has the opposite order of the one before;
  // the copy keeps later turns out of rows already given.
  const list = usePagedList(async () => [...all.reverse()])
  await settle()
  await list.more()
  expect(list).toMatchObject({ rows: ['c', 'b', 'a'], state: 'end' })
})

test.each([1, 2, 4])('%d new rows hide none of the older ones', async (count) => {
  let all = ['a', 'b', 'c', 'd', 'e', 'f', 'g']
  const list = usePagedList(async (pageNo) => all.slice(2 * pageNo - 2, 2 * pageNo))
  await settle()
  await list.more()
  // Rows put in front push the older ones to later pages. With four, page 3 brings a and b again
  // and page 4 brings c and d; the list must pass over both to reach e on page 5. The new rows
  // themselves lie on pages already read and do not appear.
  all = [...'1234'.slice(0, count), ...all]
  while (list.state !== 'end') await list.more()
  expect(list.rows).toEqual(['a', 'b', 'c', 'd', 'e', 'f', 'g'])
})

test('rows of one page that say the same all stand there', async () => {
  const list = usePagedList(async () => ['900 mm', '900 mm'])
  await settle()
  // Equal rows are left out only when they come again with a later page, not within one.
  expect(list.rows).toEqual(['900 mm', '900 mm'])
})

test('a search ends in a list without pages whose rows change with each answer', async () => {
  let time = 0
  const load = vi.fn(async () => [{ id: '1', time: time++ }])
  usePagedList(load, { matches: () => false })
  await settle()
  // The changing `time` makes every answer look new and nothing matches, so only the limit of 100
  // requests ends the search.
  expect(load).toHaveBeenCalledTimes(100)
})

test('another question takes the old rows away at once; the same one keeps what has not changed', async () => {
  const { waiting, load } = answers()
  const list = usePagedList(async (pageNo) => (await load(pageNo)).map((name) => ({ name })))
  waiting[0]?.give(['a', 'b'])
  await settle()
  const [, unchanged] = list.rows
  // `refresh` keeps both rows in sight until the answer is here, while `reload` below empties the
  // list at once.
  void list.refresh()
  expect(list.rows).toHaveLength(2)
  waiting[1]?.give(['A', 'b'])
  await settle()
  expect(list.rows).toEqual([{ name: 'A' }, { name: 'b' }])
  // `toBe` asks for the very same object: a row that says the same as before is kept and not
  // replaced by its new copy.
  expect(list.rows[1]).toBe(unchanged)
  void list.reload()
  expect(list).toMatchObject({ rows: [], state: 'loading' })
})

test('a list that was left asks for nothing more', async () => {
  const { waiting, load } = answers()
  // The scope stands for a page, and stopping it is what happens when the page is left.
  const page = effectScope()
  page.run(() => usePagedList(load, { matches: () => false }))
  waiting[0]?.give(['a'])
  await settle()
  page.stop()
  // This row does not match either, so a list still in use would now ask for page 3.
  waiting[1]?.give(['b'])
  await settle()
  expect(waiting).toHaveLength(2)
})
