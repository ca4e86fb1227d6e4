/*
 * Checks that strokes drawn on one surface fit another of a different size. `movedInto` does the
 * moving, and `inkBox` with no margin measures the bare ink before and after.
 */
import type { PointGroup } from 'signature_pad'
import { expect, test } from 'vitest'
import { inkBox, movedInto } from './ink'

function drawn(...points: [number, number][]): PointGroup[] {
  const pen = { dotSize: 0, minWidth: 2, maxWidth: 5, penColor: '#000', velocityFilterWeight: 0.7 }
  return [
    {
      ...pen,
      compositeOperation: 'source-over',
      points: points.map(([x, y]) => ({ x, y, time: 0, pressure: 0 })),
    },
  ]
}

// With the margin of 8 the first box is 696 wide, so it shrinks by 340/696. The second is 106 high
// and fits at full size, but its top moves from 192 to 74, which is 180 - 106.
test.each([
  ['a wide name on a screen turned upright', drawn([20, 20], [700, 160]), 340, 280],
  ['a name at the bottom on a screen turned flat', drawn([40, 200], [300, 290]), 760, 180],
])('%s stays whole and in proportion', (_, strokes, width, height) => {
  const moved = movedInto(strokes, width, height)
  const before = inkBox(strokes, 0)
  const after = inkBox(moved, 0)
  expect(after.left).toBeGreaterThanOrEqual(0)
  expect(after.top).toBeGreaterThanOrEqual(0)
  expect(after.left + after.width).toBeLessThanOrEqual(width)
  expect(after.top + after.height).toBeLessThanOrEqual(height)
  expect(after.width / after.height).toBeCloseTo(before.width / before.height)
})

test('strokes that fit keep their place, a single dot and an empty surface too', () => {
  const strokes = drawn([40, 60], [120, 90])
  expect(movedInto(strokes, 340, 280)).toEqual(strokes)
  expect(movedInto(drawn([50, 50]), 340, 280)).toEqual(drawn([50, 50]))
  expect(movedInto([], 340, 280)).toEqual([])
})
