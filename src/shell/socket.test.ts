import { beforeEach, expect, test, vi } from 'vitest'
import { emit } from './events'
import { tokenKey } from './http'
import { socket } from './socket'
import { storage } from './storage'

vi.mock('./events', () => ({ emit: vi.fn() }))

const opened: FakeSocket[] = []

class FakeSocket {
  onopen = () => {}
  onclose = () => {}
  close = () => this.onclose()
  constructor(readonly url: string) {
    opened.push(this)
  }
}

const drop = () => opened.at(-1)!.onclose()

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', FakeSocket)
  socket.disconnect()
  opened.length = 0
  storage.set(tokenKey, 'token')
  storage.set('USER_INFO', { id: '7' })
  socket.connect()
  return () => vi.useRealTimers()
})

test('a server that is gone is asked ever more seldom, and one that is back is heard again', () => {
  expect(opened[0]!.url).toMatch(/^ws.*\/websocket\/7_app$/)
  const pauses = Array.from({ length: 8 }, () => {
    const tries = opened.length
    const lost = Date.now()
    drop()
    while (opened.length === tries) vi.advanceTimersByTime(500)
    return (Date.now() - lost) / 1000
  })
  expect(pauses).toEqual([1, 2, 4, 8, 16, 32, 60, 60])

  expect(emit).not.toHaveBeenCalled()
  opened.at(-1)!.onopen()
  expect(emit).toHaveBeenCalledExactlyOnceWith('notice', { cmd: 'user' })
  vi.advanceTimersByTime(600_000)
  expect(opened).toHaveLength(9)
  drop()
  vi.advanceTimersByTime(1000)
  expect(opened).toHaveLength(10)
})

test.each([
  ['has signed out', () => socket.disconnect()],
  ['has lost his sign-in', () => storage.remove(tokenKey)],
])('who %s hears nothing more', (_, leave) => {
  drop()
  leave()
  vi.advanceTimersByTime(600_000)
  expect(opened).toHaveLength(1)
})
