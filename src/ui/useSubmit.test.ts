import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { tip } from '@/shell/tip'
import { useSubmit } from './useSubmit'

const toast = vi.spyOn(tip, 'toast').mockImplementation(() => {})
const success = vi.spyOn(tip, 'success').mockImplementation(() => {})
beforeEach(() => vi.clearAllMocks())

const accepted = { success: true }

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

test('another try sends again only what did not get through', async () => {
  const step = vi.fn().mockRejectedValue(new Error('no answer'))
  const arrived = vi.fn(async () => true).mockResolvedValueOnce(false)
  const done = vi.fn()
  const { submit } = useSubmit({ arrived, steps: () => [step], done })
  await submit()
  expect(arrived).not.toHaveBeenCalled()
  await submit()
  expect(toast.mock.calls).toEqual([['提交失败，请重试'], ['提交失败，请重试']])
  expect(step).toHaveBeenCalledTimes(2)
  expect(done).not.toHaveBeenCalled()
  await submit()
  expect(step).toHaveBeenCalledTimes(2)
  expect(done).toHaveBeenCalledTimes(1)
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
