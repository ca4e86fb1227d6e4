import { expect, test, vi } from 'vitest'
import { tokenKey } from '@/shell/http'
import { storage } from '@/shell/storage'
import { examServer } from './server'

test('no request of an exam keeps a dead connection for a minute', () => {
  storage.set(tokenKey, 'token')
  const timeouts: number[] = []
  class SilentRequest {
    setRequestHeader = vi.fn()
    open = vi.fn()
    send = vi.fn()
    set timeout(time: number) {
      timeouts.push(time)
    }
  }
  vi.stubGlobal('XMLHttpRequest', SilentRequest)
  const calls = Object.values(examServer) as ((sent: unknown) => unknown)[]
  for (const call of calls) void call(new File([], 'signature.png'))
  expect(timeouts).toEqual(calls.map(() => 15_000))
})
