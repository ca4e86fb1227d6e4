import { beforeEach, expect, test, vi } from 'vitest'
import { tip } from '@/shell/tip'
import { once, useSubmit } from './useSubmit'

const toast = vi.spyOn(tip, 'toast').mockImplementation(() => {})
const success = vi.spyOn(tip, 'success').mockImplementation(() => {})
beforeEach(() => vi.clearAllMocks())

const accepted = { success: true }
const refused = { success: false }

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

test('another try passes over what the server accepted once', async () => {
  const pass = vi.fn(async () => accepted)
  const opinion = vi
    .fn(async () => accepted)
    .mockResolvedValueOnce(refused)
    .mockRejectedValueOnce(new Error('no answer'))
  const done = vi.fn()
  const passOnce = once(pass)
  const { submit } = useSubmit({ steps: () => [passOnce, opinion], done })
  await submit()
  await submit()
  expect(toast.mock.calls).toEqual([['提交失败，请重试'], ['提交失败，请重试']])
  expect(done).not.toHaveBeenCalled()
  await submit()
  expect(pass).toHaveBeenCalledTimes(1)
  expect(opinion).toHaveBeenCalledTimes(3)
  expect(done).toHaveBeenCalledTimes(1)
})
