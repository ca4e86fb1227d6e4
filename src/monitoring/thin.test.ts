/*
 * Checks which places of a history of 500 readings survive thinning.
 */
import { expect, test } from 'vitest'
import { cs2Points } from './devices'
import { reading, type Reading } from './reading'
import { thin } from './thin'

test('a long history keeps every 180th reading and the highest of each stretch out of bounds', () => {
  const values = Array.from({ length: 500 }, () => 0.04)
  values.splice(20, 5, 0.2, 5, 0.3, 4, 0.2)
  values.splice(30, 1, 0.7)
  values.splice(490, 10, ...Array.from({ length: 10 }, (_, place) => 0.2 + place))
  values[200] = 0.09
  const [of] = cs2Points.values
  const history = values.map((value, place) => reading({ id: '1', time: place, value, of }))
  const places = (readings: Reading[]) => readings.map(({ time }) => Number(time))
  // 0, 180 and 360 come from the interval; 21, 30 and 499 are the highest of their stretches, the
  // last of which is still open when the history ends.
  expect(places(thin(history))).toEqual([0, 21, 30, 180, 360, 499])
  expect(places(thin(history, [history[200]]))).toContain(200)
})
