import { expect, test, vi } from 'vitest'
import { download, request } from './download'

const letters = new TextEncoder().encode('危险化学品')

/** Sends the letters up to a point where the connection breaks, or to their end. */
function answer(from: number, to: number, status = 200) {
  const body = new ReadableStream<Uint8Array>({
    start: (sending) => sending.enqueue(letters.subarray(from, to)),
    pull: (sending) => (to < letters.length ? sending.error(new TypeError()) : sending.close()),
  })
  return new Response(body, { status, headers: { 'Content-Length': `${letters.length - from}` } })
}

test.each([
  ['goes on where the connection broke', answer(6, 15, 206)],
  ['begins anew where a server sends only whole files', answer(0, 15)],
])('a download %s', async (_, second) => {
  vi.useFakeTimers()
  const fetched = vi.spyOn(window, 'fetch')
  fetched.mockResolvedValueOnce(answer(0, 6)).mockResolvedValueOnce(second)
  const { signal } = new AbortController()
  const progress: number[] = []
  const file = download(await request('a.pptx', signal), signal, (part) => progress.push(part))
  await vi.runAllTimersAsync()
  expect(new TextDecoder().decode(await file)).toBe('危险化学品')
  expect(fetched.mock.lastCall?.[1]?.headers).toEqual({ Range: 'bytes=6-' })
  expect(progress).toEqual([0.4, 1])
})
