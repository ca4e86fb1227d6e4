/*
 * Calls every method of `examServer` against a fetch that never settles, and counts the aborted
 * signals as fake time passes 15 and then 60 seconds.
 */
import { expect, test, vi } from 'vitest'
import { tokenKey } from '@/shell/http'
import { storage } from '@/shell/storage'
import { examServer } from './server'

test('a dead connection is given up soon, but the paper may take a minute', async () => {
  vi.useFakeTimers()
  storage.set(tokenKey, 'token')
  const given: AbortSignal[] = []
  vi.stubGlobal('fetch', (_: string, { signal }: { signal: AbortSignal }) => {
    given.push(signal)
    return new Promise(() => {})
  })
  const calls = Object.values(examServer) as ((sent: unknown) => unknown)[]
  for (const call of calls) void call(new File([], 'signature.png'))
  await vi.advanceTimersByTimeAsync(14_900)
  const givenUp = () => given.filter(({ aborted }) => aborted).length
  expect([given.length, givenUp()]).toEqual([calls.length, 0])
  await vi.advanceTimersByTimeAsync(200)
  // The three still waiting are `paperOfExam`, `drawPaper` and `commitPaper`, which set no
  // patience of their own.
  expect(givenUp()).toBe(calls.length - 3)
  await vi.advanceTimersByTimeAsync(45_000)
  expect(givenUp()).toBe(calls.length)
})
