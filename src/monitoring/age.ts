import { serverTime } from '@/shell/serverTime'
import type { Reading } from './reading'

type Timed = Pick<Reading, 'time'>

/** Devices send every few seconds; the rows of a history lie a quarter of an hour apart. */
const oldAfter = 30 * 60_000

const momentOf = (time?: string) => Date.parse(String(time).replace(' ', 'T'))

/** As of when readings tell how things stand. */
export const newestTime = (readings: readonly Timed[]) =>
  readings.reduce((latest, { time = '' }) => (time > latest ? time : latest), '')

/** Whether a reading came long before another one, and no longer tells how things stood then. */
export const isOlder = ({ time }: Timed, newer: string) =>
  !(momentOf(time) > momentOf(newer) - oldAfter)

/** Whether it no longer tells how things stand now. */
export const isOld = ({ time }: Timed) => !(momentOf(time) > serverTime()! - oldAfter)
