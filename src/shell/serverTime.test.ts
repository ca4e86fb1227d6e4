/*
 * Moves the faked date and the page's own running time apart and checks what `serverTime` makes of
 * it: `setSystemTime` changes the date alone, `advanceTimersByTime` both. Later checks build on
 * what earlier answers left in the module.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { hearServerTime, serverTime } from './serverTime'

afterEach(() => vi.useRealTimers())

test('the time at the server is its own: a changed clock means nothing, and sleep is made up for', () => {
  vi.useFakeTimers({ now: Date.parse('2026-03-07T02:00:00Z') })
  expect(serverTime()).toBeNaN()
  const told = (time: string) => hearServerTime(`Sat, 07 Mar 2026 ${time} GMT`)
  const seen = () => new Date(serverTime()).toISOString().slice(11, 19)
  told('08:00:00')
  vi.setSystemTime(0)
  vi.advanceTimersByTime(60_000)
  expect(seen()).toBe('08:01:00')
  // An answer that was long under way.
  told('08:00:20')
  expect(seen()).toBe('08:01:00')
  // One of several servers has a wrong clock.
  told('08:41:00')
  // It is forty minutes ahead, while the phone's clock has gained nothing on the page's since the
  // last answer.
  expect(seen()).toBe('08:01:00')
  // Another server tells no date.
  vi.setSystemTime(Date.parse('2026-03-07T09:00:00Z'))
  hearServerTime(null)
  expect(seen()).toBe('08:01:00')
  // The phone has slept.
  told('08:11:00')
  // The date set above ran far ahead of the page's own time, so a jump of ten minutes is believed.
  expect(seen()).toBe('08:11:00')
})

test('a server that tells no date leaves it to the phone, unless that corrects its clock in view', async () => {
  vi.useFakeTimers({ now: 0 })
  // Needs a fresh copy: in the first one a server has already told its time, and null would be
  // ignored.
  vi.resetModules()
  const { hearServerTime, serverTime } = await import('./serverTime')
  const start = performance.now()
  hearServerTime(null)
  expect(serverTime()).toBe(0)
  vi.setSystemTime(3_600_000)
  hearServerTime(null)
  expect(serverTime()).toBe(performance.now() - start)
  document.dispatchEvent(new Event('visibilitychange'))
  hearServerTime(null)
  expect(serverTime()).toBe(3_600_000)
})
