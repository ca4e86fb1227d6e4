import { shallowRef } from 'vue'
import { networkTimeout } from './config'

/** The server's time when this page started. */
const ahead = shallowRef(NaN)

/**
 * The time at the server; until it has answered, not a number. Nobody changes it by setting the phone's clock.
 * While the phone sleeps the page does not run; the next answer makes up for that.
 */
export const serverTime = () => ahead.value + performance.now()

/** Whether the server has told its time. One at another address may not show it; then the phone's clock counts. */
let isTold = false
/** The phone's clock is read again only after a sleep: at other times somebody may have set it. */
let mayHaveSlept = true
document.addEventListener('visibilitychange', () => (mayHaveSlept = true))

/** When this page started, reckoned by the phone's clock at the last answer; later after each sleep. */
let phone = NaN

/**
 * Each answer was written before it came, so the latest time that any of them tells is the nearest. One that
 * jumps ahead while the phone's clock goes on as before comes from a server whose own clock is wrong.
 */
export function hearServerTime(date: string | null) {
  const time = Date.parse(date ?? '')
  if (!time && (isTold || !mayHaveSlept)) return
  const told = (time || Date.now()) - performance.now()
  const phoneNow = Date.now() - performance.now()
  if (isTold && told - ahead.value > Math.max(0, phoneNow - phone) + networkTimeout) return
  isTold = Boolean(time)
  mayHaveSlept = false
  phone = phoneNow
  ahead.value = Math.max(told, ahead.value || told)
}
