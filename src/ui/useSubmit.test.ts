import { beforeEach, describe, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { HttpError } from '@/shell/http'
import { tip, tipState } from '@/shell/tip'
import { useSubmit } from './useSubmit'

const toast = vi.spyOn(tip, 'toast').mockImplementation(() => {})
const success = vi.spyOn(tip, 'success').mockImplementation(() => {})
beforeEach(() => {
  vi.clearAllMocks()
  tipState.questions = []
})

const accepted = { success: true }
const noAnswer = new HttpError()

test('the first problem is told and nothing is sent', async () => {
  const step = vi.fn(async () => accepted)
  await useSubmit({ check: () => '必填项不可为空', steps: () => [step], done: () => {} }).submit()
  expect(toast).toHaveBeenCalledExactlyOnceWith('必填项不可为空')
  expect(step).not.toHaveBeenCalled()
})

test('a second tap while one submit is under way sends nothing', async () => {
  const step = vi.fn(async () => accepted)
  const done = vi.fn()
  const { submit } = useSubmit({ steps: () => [step], done })
  await Promise.all([submit(), submit()])
  expect(step).toHaveBeenCalledTimes(1)
  expect(done).toHaveBeenCalledTimes(1)
  expect(success).toHaveBeenCalledExactlyOnceWith('提交成功')
})

test.each([
  [{ success: false, message: '该隐患由他人处理' }, '提交失败，请重试\n该隐患由他人处理'],
  [new HttpError(403, { message: '无权限' }, true), '提交失败，请重试\n无权限'],
])('after a refusal the next tap simply sends', async (refusal, told) => {
  const step = vi.fn(async () => accepted)
  if (refusal instanceof Error) step.mockRejectedValueOnce(refusal)
  else step.mockResolvedValueOnce(refusal)
  const arrived = vi.fn()
  const { submit } = useSubmit({ arrived, steps: () => [step], done: () => {} })
  await submit()
  expect(toast).toHaveBeenCalledExactlyOnceWith(told)
  await submit()
  expect(step).toHaveBeenCalledTimes(2)
  expect(arrived).not.toHaveBeenCalled()
  expect(success).toHaveBeenCalled()
})

describe('a try without an answer', () => {
  /** A form whose first try has just been left unanswered. */
  async function unanswered(arrived?: () => Promise<boolean | undefined>) {
    const entries = { words: '滴漏' }
    const step = vi.fn(async () => accepted).mockRejectedValueOnce(noAnswer)
    const done = vi.fn()
    const form = useSubmit({ entries: () => entries, arrived, steps: () => [step], done })
    await form.submit()
    expect(toast).toHaveBeenCalledExactlyOnceWith('提交失败，请重试')
    toast.mockClear()
    return { entries, step, done, submit: form.submit }
  }

  const holdsIt = async () => true
  const holdsNothing = async () => false
  const fails = () => Promise.reject(noAnswer)

  test.each([
    ['holds it', holdsIt, '滴漏', { sent: 1, ended: 1, told: '提交成功' }],
    [
      'holds what was changed since',
      holdsIt,
      '喷出',
      { sent: 1, ended: 1, told: '上次的提交已经生效' },
    ],
    ['holds nothing', holdsNothing, '喷出', { sent: 2, ended: 1, told: '提交成功' }],
    ['does not tell', fails, '滴漏', { sent: 1, ended: 0, told: undefined }],
    ['cannot be asked', undefined, '滴漏', { sent: 1, ended: 0, told: undefined }],
  ])('when the server %s', async (_, arrived, words, { sent, ended, told }) => {
    const { entries, step, done, submit } = await unanswered(arrived)
    entries.words = words
    void submit()
    await vi.waitUntil(() => done.mock.calls.length || tipState.questions.length)
    expect(step).toHaveBeenCalledTimes(sent)
    expect(done).toHaveBeenCalledTimes(ended)
    expect([...toast.mock.calls, ...success.mock.calls].flat()).toEqual(told ? [told] : [])
  })

  test.each([
    ['sends again', true, 2],
    ['goes to look', false, 1],
    ['leaves the question', undefined, 1],
  ])('the user decides: he %s', async (_, choice, sent) => {
    const { step, submit } = await unanswered()
    const submitting = submit()
    await vi.waitUntil(() => tipState.questions.length)
    tipState.questions.pop()!.answer(choice)
    await submitting
    expect(step).toHaveBeenCalledTimes(sent)
  })

  test('stays unknown when another one is refused', async () => {
    const { step, submit } = await unanswered()
    step.mockResolvedValue({ success: false })
    for (const sent of [2, 3]) {
      const submitting = submit()
      await vi.waitUntil(() => tipState.questions.length)
      tipState.questions.pop()!.answer(true)
      await submitting
      expect(step).toHaveBeenCalledTimes(sent)
    }
  })
})

test('what changed on its way is not called sent', async () => {
  const entries = { words: '滴漏' }
  const step = async () => {
    entries.words = '喷出'
    return accepted
  }
  await useSubmit({ entries: () => entries, steps: () => [step], done: () => {} }).submit()
  expect(toast).toHaveBeenCalledExactlyOnceWith('上次的提交已经生效')
  expect(success).not.toHaveBeenCalled()
})

test('what follows on a submit is sent until it arrives, and the submit once', async () => {
  const step = vi.fn(async () => accepted)
  const opinion = vi.fn(async () => accepted).mockRejectedValueOnce(noAnswer)
  const done = vi.fn()
  const { submit } = useSubmit({ steps: () => [step], afterwards: () => [opinion], done })
  await submit()
  expect(done).not.toHaveBeenCalled()
  await submit()
  expect(step).toHaveBeenCalledTimes(1)
  expect(opinion).toHaveBeenCalledTimes(2)
  expect(done).toHaveBeenCalledTimes(1)
})

test('a form that stays open is not sent twice as it is', async () => {
  const entries = { words: '滴漏' }
  const step = vi.fn(async () => accepted)
  const { submit } = useSubmit({ entries: () => entries, steps: () => [step], done: () => {} })
  await submit()
  await submit()
  expect(step).toHaveBeenCalledTimes(1)
  entries.words = '喷出'
  await submit()
  expect(step).toHaveBeenCalledTimes(2)
})

test('who leaves while an upload is awaited has sent nothing', async () => {
  const step = vi.fn(async () => accepted)
  let uploaded = () => {}
  const check = () => new Promise<undefined>((resolve) => (uploaded = () => resolve(undefined)))
  const page = effectScope()
  const submitting = page
    .run(() => useSubmit({ check, steps: () => [step], done: () => {} }))!
    .submit()
  page.stop()
  uploaded()
  await submitting
  expect(step).not.toHaveBeenCalled()
})
