import { beforeEach, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { http } from '@/shell/http'
import { tip, tipState } from '@/shell/tip'
import { useDecision } from './useDecision'
import { usePermit } from './usePermit'

const task = {
  zypid: '77',
  tableid: '5',
  procInstId: '900',
  procdefid: 'fire_work:8:47516',
  opinion: 'safety_opinion',
}
const confirmLeave = vi.hoisted(() => vi.fn<(asks: () => boolean) => void>())
vi.mock('@/shell/navigation', () => ({
  usePage: () => ({
    name: 'zypdbdhhy',
    query: task,
    isTop: { value: true },
    onShow() {},
    onCovered() {},
    keep() {},
    confirmLeave,
  }),
  back: vi.fn(),
}))
vi.mock('@/shell/http', async (original) => ({
  ...(await original<object>()),
  http: { get: vi.fn(), post: vi.fn() },
}))
vi.spyOn(tip, 'toast').mockImplementation(() => {})
vi.spyOn(tip, 'success').mockImplementation(() => {})

const save = '/actBusiness/editFormPhone'
const pass = '/actTask/passPhone'
const opinion = '/actTask/updateOpinion'

/** The lists in which the server keeps the analyst's task. */
let todo: object[]
let done: object[]

beforeEach(() => {
  confirmLeave.mockClear()
  todo = [{ id: task.zypid }]
  done = []
  vi.mocked(http.post).mockReset().mockResolvedValue({ success: true })
  vi.mocked(http.get).mockImplementation(async (path) => {
    if (path === '/actTask/todoList') return { success: true, result: { records: todo } }
    if (path === '/actTask/doneList') return { success: true, result: { records: done } }
    return { success: true, result: path === '/actBusiness/getForm' ? { id: '5' } : [] }
  })
})

async function analyst() {
  let page: ReturnType<typeof useDecision> & { permit: ReturnType<typeof usePermit> }
  const setup = () => {
    const permit = usePermit()
    page = { permit, ...useDecision(permit, permit.task!) }
    return () => null
  }
  createApp({ setup }).mount(document.createElement('div'))
  await vi.waitUntil(() => page.permit.record.value)
  return page!
}

/** What a tap on the submit button sends. */
async function sentBy(submit: () => Promise<void>) {
  vi.mocked(http.post).mockClear()
  await submit()
  return vi.mocked(http.post).mock.calls.map(([path]) => path)
}

it('saves the readings, passes, and writes the opinion', async () => {
  const { submit } = await analyst()
  expect(await sentBy(submit)).toEqual([save, pass, opinion])
})

it('passes nothing whose readings were not saved', async () => {
  const { submit } = await analyst()
  vi.mocked(http.post).mockResolvedValueOnce({ success: false })
  expect(await sentBy(submit)).toEqual([save])
  expect(await sentBy(submit)).toEqual([save, pass, opinion])
})

it('saves again before another try only what was changed since', async () => {
  const { submit, permit } = await analyst()
  const refusePass = async (path: string) => ({ success: path !== pass })
  vi.mocked(http.post).mockImplementation(refusePass)
  expect(await sentBy(submit)).toEqual([save, pass])
  expect(await sentBy(submit)).toEqual([pass])
  permit.change({ analysis: '{"id":1}' })
  expect(await sentBy(submit)).toEqual([save, pass])
})

it('leaves the permit to the next hand when only the answer to the pass got lost', async () => {
  const { submit, permit } = await analyst()
  vi.mocked(http.post).mockImplementation(async (path) => {
    if (path !== pass) return { success: true }
    done = todo
    todo = []
    throw new Error('no answer')
  })
  expect(await sentBy(submit)).toEqual([save, pass])
  permit.change({ analysis: '{"id":1}' })
  const sending = sentBy(submit)
  const question = await vi.waitUntil(() => tipState.questions.pop())
  expect(question.message).toContain('作业票内容')
  question.answer(false)
  expect(await sending).toEqual([opinion])
  expect(permit.edits.value).toEqual({})
  expect(await sentBy(submit)).toEqual([])
})

it('asks who leaves while the opinion is still to be written', async () => {
  const { submit, permit } = await analyst()
  const asks = () => confirmLeave.mock.calls.some(([holds]) => holds())
  expect(asks()).toBe(false)
  permit.passing.value = false
  vi.mocked(http.post).mockImplementation(async (path) => ({ success: path !== opinion }))
  expect(await sentBy(submit)).toEqual(['/actTask/backPhone', opinion])
  expect(asks()).toBe(true)
})

it('saves nothing with a reject', async () => {
  const { submit, permit } = await analyst()
  permit.change({ analysis: '{"id":1}' })
  permit.passing.value = false
  expect(await sentBy(submit)).toEqual(['/actTask/backPhone', opinion])
})
