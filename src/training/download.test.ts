/*
 * Stops the first of two answers after 6 of 15 bytes and checks that `download` still returns the
 * whole text, having asked again from byte 6. `answer` plays the server, and fake timers pass the
 * waiting.
 */
import { expect, test, vi } from 'vitest'
import { download, requestFile } from './download'

const letters = new TextEncoder().encode('危险化学品')

/** Sends the letters up to a point where the connection breaks or falls silent, or to their end. */
const answer =
  (from: number, to: number, status = 200, silent = false): typeof fetch =>
  async (_, asked) => {
    const body = new ReadableStream<Uint8Array>({
      start(sending) {
        sending.enqueue(letters.subarray(from, to))
        // A silent answer ends only here, when `requestFile` hangs up after `networkTimeout`.
        asked!.signal!.addEventListener('abort', () => sending.error(new TypeError()))
      },
      // Runs only when the piece has been read; an error raised in `start` would discard it.
      pull(sending) {
        if (to === letters.length) sending.close()
        else if (!silent) sending.error(new TypeError())
      },
    })
    return new Response(body, { status, headers: { 'Content-Length': `${letters.length - from}` } })
  }

test.each([
  ['goes on where the connection broke', answer(0, 6), answer(6, 15, 206)],
  ['goes on where the connection fell silent', answer(0, 6, 200, true), answer(6, 15, 206)],
  ['begins anew where a server sends only whole files', answer(0, 6), answer(0, 15)],
])('a download %s', async (_, first, second) => {
  vi.useFakeTimers()
  const fetched = vi.spyOn(window, 'fetch')
  fetched.mockImplementationOnce(first).mockImplementationOnce(second)
  const { signal } = new AbortController()
  const progress: number[] = []
  const file = download(await requestFile('a.pptx', signal), signal, (part) => progress.push(part))
  await vi.runAllTimersAsync()
  expect(new TextDecoder().decode(await file)).toBe('危险化学品')
  expect(fetched.mock.lastCall?.[1]?.headers).toEqual({ Range: 'bytes=6-' })
  // First 6 / 15, then 15 / 15: a 206 adds its 9 bytes to the 6, a 200 starts from zero with all
  // 15.
  expect(progress).toEqual([0.4, 1])
})
