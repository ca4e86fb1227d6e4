import { noData } from '@/ui/shown'
import type { Reading } from './reading'

/**
 * Since when a device was out of bounds without a break until `last`, when it sent its last value.
 * `before` that it was in bounds; without it, it may have been out for longer.
 */
export function outSince(readings: readonly Reading[]) {
  const newestFirst = readings
    .filter(({ time, text }) => time && text !== noData)
    .sort((one, other) => (one.time < other.time ? 1 : -1))
  const sound = newestFirst.findIndex(({ red }) => !red)
  const first = newestFirst.at(sound < 0 ? -1 : sound - 1)
  if (sound === 0 || !first) return undefined
  return { time: first.time, before: newestFirst[sound]?.time, last: newestFirst[0]!.time }
}
