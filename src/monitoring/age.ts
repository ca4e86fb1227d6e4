import type { Reading } from './reading'

type Timed = Pick<Reading, 'time'>

/** Devices send every few seconds; the rows of a history lie a quarter of an hour apart. */
const oldAfter = 30 * 60_000

export const momentOf = (time?: string) => Date.parse(String(time).replace(' ', 'T'))

/** As of when readings tell how things stand. */
export const newestTime = (readings: readonly Timed[]) =>
  readings.reduce((latest, { time = '' }) => (time > latest ? time : latest), '')

/**
 * How far the plant's clock is ahead of this phone's, told by its newest reading: a phone may be wrong.
 */
export const plantAhead = (readings: readonly Timed[]) =>
  momentOf(newestTime(readings)) - Date.now() || 0

/** Whether a reading no longer tells how things stand at a moment. */
export const isOld = ({ time }: Timed, now: number) => !(momentOf(time) > now - oldAfter)
