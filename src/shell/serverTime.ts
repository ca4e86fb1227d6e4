import { shallowRef } from 'vue'

/** How much later it is at the server than this page has run. */
const ahead = shallowRef<number>()

/**
 * The time at the server, as soon as it has answered. Nobody changes it by setting the phone's clock.
 * While the phone sleeps the page does not run; the next answer makes up for that.
 */
export const serverTime = () =>
  ahead.value === undefined ? undefined : ahead.value + performance.now()

/** Without a date from the server, which another address may keep to itself, the phone's own stands in for it. */
let isTold = false
/** A phone that corrects its clock before the user's eyes has not slept. */
let mayHaveSlept = true
document.addEventListener('visibilitychange', () => (mayHaveSlept = true))

/** Each answer was written before it came, so the latest time that any of them tells is the nearest. */
export function hearServerTime(date: string | null) {
  const time = Date.parse(date ?? '')
  if (!time && (isTold || !mayHaveSlept)) return
  isTold = Boolean(time)
  mayHaveSlept = false
  const told = (time || Date.now()) - performance.now()
  ahead.value = Math.max(told, ahead.value ?? told)
}
