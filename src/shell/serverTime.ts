import { shallowRef } from 'vue'

/** How much later it is at the server than this page has run. */
const ahead = shallowRef<number>()

/**
 * The time at the server, as soon as it has answered. Nobody changes it by setting the phone's clock.
 * While the phone sleeps the page does not run; the next answer makes up for that.
 */
export const serverTime = () =>
  ahead.value === undefined ? undefined : ahead.value + performance.now()

/** Each answer was written before it came, so the latest time that any of them tells is the nearest. */
export function hearServerTime(date: string | null) {
  // A server with another address may not let the app read its date.
  const told = (Date.parse(date ?? '') || Date.now()) - performance.now()
  ahead.value = Math.max(told, ahead.value ?? told)
}
