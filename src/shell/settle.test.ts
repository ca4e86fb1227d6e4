import { expect, test, vi } from 'vitest'
import { settle } from './settle'

test('a shield takes the tap that came too early, and always goes', () => {
  vi.useFakeTimers()
  const shields = () => [...document.body.children]
  settle()
  const [first] = shields()
  first!.dispatchEvent(new Event('pointerdown'))
  vi.advanceTimersByTime(300)
  expect(shields()).toEqual([first])

  // Another shield has come up beneath the mouse, and gets the end of the click.
  settle()
  const [, second] = shields()
  second!.dispatchEvent(new Event('pointerup'))
  expect(shields()).toEqual([first, second])
  vi.advanceTimersByTime(1000)
  expect(shields()).toEqual([])
})
