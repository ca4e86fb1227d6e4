/*
 * Runs the queue on fake timers with elements whose position on the screen is set by hand. All
 * four pages join before the first timer fires, so the order in which they are drawn comes from
 * their places and not from the order of the calls.
 */
import { expect, test, vi } from 'vitest'
import { drawInTurn } from './drawInTurn'

test('draws down from the top of the screen, one page at a time, and leaves out what has been passed', async () => {
  vi.useFakeTimers()
  const inTurn = drawInTurn()
  const drawn: string[] = []
  const finish: Record<string, () => void> = {}
  const page = (name: string, top: number) => {
    const place = document.createElement('div')
    // With a height of 220 a page at -100 still reaches down to 120 and sorts first, while one at
    // -500 ends at -280 and goes last.
    place.getBoundingClientRect = () => new DOMRect(0, top, 390, 220)
    const passed = new AbortController()
    const draw = () => {
      drawn.push(name)
      return new Promise<void>((resolve) => (finish[name] = resolve))
    }
    void inTurn({ place, draw, signal: passed.signal })
    return passed
  }
  page('above', -500)
  page('below', 400)
  const first = page('first', -100)
  const second = page('second', 150)
  await vi.runAllTimersAsync()
  expect(drawn).toEqual(['first'])
  second.abort()
  // The first drawing never resolves; only this abort lets the queue go on.
  first.abort()
  await vi.runAllTimersAsync()
  expect(drawn).toEqual(['first', 'below'])
  finish.below!()
  await vi.runAllTimersAsync()
  expect(drawn).toEqual(['first', 'below', 'above'])
  finish.above!()
  await vi.runAllTimersAsync()
  // The queue has run empty by now, so this call has to start the loop afresh.
  page('later', 0)
  await vi.runAllTimersAsync()
  expect(drawn).toHaveLength(4)
})
