import { expect, test } from 'vitest'
import { usePagedList } from './usePagedList'

/** A server whose answers come when the test says so. */
function answers() {
  const waiting: Array<{ pageNo: number; give: (rows: string[]) => void; fail: () => void }> = []
  const load = (pageNo: number) =>
    new Promise<string[]>((give, fail) => waiting.push({ pageNo, give, fail }))
  const settle = () => new Promise((resolve) => setTimeout(resolve))
  return { waiting, load, settle }
}

test('pages follow each other, and a failed one is asked for again', async () => {
  const { waiting, load, settle } = answers()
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
  expect(waiting.map(({ pageNo }) => pageNo)).toEqual([1, 2, 2, 3])
  expect(list).toMatchObject({ rows: ['a', 'b'], state: 'end' })
})

test('an answer to an earlier load is dropped', async () => {
  const { waiting, load, settle } = answers()
  const list = usePagedList(load)
  void list.reload()
  waiting[1]?.give(['new'])
  await settle()
  waiting[0]?.give(['old'])
  await settle()
  expect(list.rows).toEqual(['new'])
})

test('pages asked for again are shown together, also when that fails at first', async () => {
  const { waiting, load, settle } = answers()
  const list = usePagedList(load)
  waiting[0]?.give(['a'])
  await settle()
  void list.more()
  waiting[1]?.give(['b'])
  await settle()
  void list.renew()
  waiting[2]?.fail()
  await settle()
  expect(list).toMatchObject({ rows: ['a', 'b'], state: 'failed' })
  void list.more()
  waiting[4]?.give(['A'])
  await settle()
  expect(list.rows).toEqual(['a', 'b'])
  waiting[5]?.give(['B'])
  await settle()
  expect(list).toMatchObject({ rows: ['A', 'B'], state: 'idle' })
  void list.more()
  expect(waiting.map(({ pageNo }) => pageNo)).toEqual([1, 2, 1, 2, 1, 2, 3])
})
