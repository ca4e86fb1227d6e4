import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { storage } from '@/shell/storage'
import { startStudy } from './requests'
import { useStudyTime } from './studyTime'

const answer = (result?: string) => ({ success: true, result })
const start = vi.fn<() => Promise<object>>()
const stop = vi.fn<(sent: unknown) => Promise<object>>(async () => answer())
const ended = () => stop.mock.calls.map(([sent]) => sent)

vi.stubGlobal('fetch', async (url: string, { body, keepalive }: RequestInit) => {
  const isStart = url.endsWith(startStudy.path)
  // Only so a session ends that the closing of the app ends.
  expect(Boolean(keepalive)).toBe(!isStart)
  const told = await (isStart ? start() : stop(JSON.parse(body as string)))
  return new Response(JSON.stringify(told))
})

let page = effectScope()

const signIn = (id: string) => {
  storage.set('ACCESS_TOKEN', 'token')
  storage.set('USER_INFO', { id })
}

beforeEach(() => {
  vi.useFakeTimers()
  signIn('li')
  start.mockReset()
  stop.mockClear()
  page = effectScope()
})
afterEach(() => page.stop())

/** What a page does that shows the material. */
const study = () => page.run(() => useStudyTime('7'))

test('a session lasts from opening the page to leaving it', async () => {
  start.mockResolvedValue(answer('s1'))
  study()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(start).toHaveBeenCalledOnce()
  expect(stop).not.toHaveBeenCalled()
  page.stop()
  await vi.runAllTimersAsync()
  expect(ended()).toEqual([{ studyId: 's1' }])
})

test('a session whose number comes after the page was left is ended then', async () => {
  let arrive: (answer: { success: boolean }) => void
  start.mockReturnValue(new Promise((resolve) => (arrive = resolve)))
  study()
  page.stop()
  await vi.runAllTimersAsync()
  expect(stop).not.toHaveBeenCalled()
  arrive!(answer('late'))
  await vi.runAllTimersAsync()
  expect(ended()).toEqual([{ studyId: 'late' }])
})

test('a refused session is neither asked for again nor ended', async () => {
  start.mockResolvedValue({ success: false, message: '学习资料不存在' })
  study()
  await vi.runAllTimersAsync()
  page.stop()
  await vi.runAllTimersAsync()
  expect(start).toHaveBeenCalledOnce()
  expect(stop).not.toHaveBeenCalled()
})

test('without a network both calls are repeated until they arrive', async () => {
  start.mockRejectedValueOnce(new TypeError('Failed to fetch')).mockResolvedValue(answer('s2'))
  stop.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  study()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(start).toHaveBeenCalledTimes(2)
  page.stop()
  await vi.runAllTimersAsync()
  expect(ended()).toEqual([{ studyId: 's2' }, { studyId: 's2' }])
})

test('a session outlives an expired sign-in, and ends with the next one of the same person', async () => {
  start.mockResolvedValue(answer('s3'))
  stop.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  study()
  await vi.advanceTimersByTimeAsync(100)
  page.stop()
  await vi.advanceTimersByTimeAsync(100)
  storage.remove('ACCESS_TOKEN')
  await vi.advanceTimersByTimeAsync(600_000)
  expect(ended()).toHaveLength(1)
  signIn('li')
  await vi.runAllTimersAsync()
  expect(ended()).toEqual([{ studyId: 's3' }, { studyId: 's3' }])
})

test('a phone that puts the app to sleep ends the session and opens another one on waking', async () => {
  start.mockResolvedValueOnce(answer('before')).mockResolvedValue(answer('after'))
  study()
  await vi.advanceTimersByTimeAsync(100)
  document.dispatchEvent(new Event('freeze'))
  await vi.advanceTimersByTimeAsync(100)
  expect(ended()).toEqual([{ studyId: 'before' }])
  document.dispatchEvent(new Event('resume'))
  window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }))
  await vi.advanceTimersByTimeAsync(100)
  expect(start).toHaveBeenCalledTimes(2)
  window.dispatchEvent(new Event('pagehide'))
  page.stop()
  await vi.runAllTimersAsync()
  expect(ended()).toEqual([{ studyId: 'before' }, { studyId: 'after' }])
})
