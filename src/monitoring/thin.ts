import { greatest, least } from 'd3-array'
import type { Reading } from './reading'
import { numberOf } from './values'

/** Of a history that holds every reading, so many are passed over each time. */
const interval = 180

const numberIn = ({ value }: Reading) => numberOf(value) ?? NaN
export const highestOf = (readings: readonly Reading[]) => greatest(readings, numberIn)
export const lowestOf = (readings: readonly Reading[]) => least(readings, numberIn)

/** Few enough readings to look through; each stretch out of bounds keeps its highest. */
export function thin(readings: readonly Reading[], alsoKept: (Reading | undefined)[] = []) {
  const kept = new Set(alsoKept)
  let stretch: Reading[] = []
  for (const reading of [...readings, undefined]) {
    if (reading?.red) {
      stretch.push(reading)
    } else {
      kept.add(highestOf(stretch) ?? stretch[0])
      stretch = []
    }
  }
  return readings.filter((reading, place) => place % interval === 0 || kept.has(reading))
}
