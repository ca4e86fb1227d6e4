/*
 * Counts the connections that `socket.connect()` opens through a fake `WebSocket`: before signing
 * in, after it, and once the line is lost.
 */
import { expect, test, vi } from 'vitest'
import { tokenKey } from './http'
import { socket } from './socket'
import { storage } from './storage'

const opened: FakeSocket[] = []
class FakeSocket {
  onclose = () => {}
  close = () => this.onclose()
  constructor(readonly url: string) {
    opened.push(this)
  }
}
vi.stubGlobal('WebSocket', FakeSocket)

test('whoever is signed in has one connection; one that was lost is opened when it is needed again', () => {
  socket.connect()
  expect(opened).toHaveLength(0)
  storage.set(tokenKey, 'token')
  storage.set('USER_INFO', { id: '7' })
  socket.connect()
  socket.connect()
  expect(opened.map(({ url }) => url)).toEqual([expect.stringMatching(/^ws.*\/websocket\/7_app$/)])
  // Runs the handler that `connect` has put there, which forgets the connection; until then a
  // further call opens nothing.
  opened[0]!.onclose()
  socket.connect()
  expect(opened).toHaveLength(2)
})
