import { missing } from '@/ui/shown'
import { judged, type Reading } from './reading'

/**
 * Since when a device has been out of bounds without a break until the last value that it sent.
 * `earlier`: perhaps for longer, since all of them are.
 */
export function outSince(readings: readonly Reading[]) {
  const newestFirst = readings
    .filter((reading) => reading.time && judged(reading).text !== missing)
    .sort((one, other) => other.time!.localeCompare(one.time!))
  const sound = newestFirst.findIndex((reading) => !judged(reading).red)
  const first = newestFirst.at(sound < 0 ? -1 : sound - 1)
  return sound === 0 || !first ? undefined : { time: first.time!, earlier: sound < 0 }
}
