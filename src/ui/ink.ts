import type { PointGroup } from 'signature_pad'

interface Box {
  left: number
  top: number
  width: number
  height: number
}

/** The smallest box round all that is drawn, with `margin` on every side. */
export function inkBox(strokes: PointGroup[], margin: number): Box {
  let [left, top, right, bottom] = [Infinity, Infinity, -Infinity, -Infinity]
  for (const { points } of strokes) {
    for (const { x, y } of points) {
      left = Math.min(left, x)
      top = Math.min(top, y)
      right = Math.max(right, x)
      bottom = Math.max(bottom, y)
    }
  }
  if (left === Infinity) return { left: 0, top: 0, width: 0, height: 0 }
  return {
    left: left - margin,
    top: top - margin,
    width: right - left + 2 * margin,
    height: bottom - top + 2 * margin,
  }
}

/** The same strokes on a surface of another size: moved, and made smaller only where they would not fit. */
export function movedInto(strokes: PointGroup[], width: number, height: number): PointGroup[] {
  const box = inkBox(strokes, 8)
  const scale = Math.min(1, width / box.width || 1, height / box.height || 1)
  const place = (at: number, start: number, length: number, room: number) => {
    const from = Math.min(Math.max(start, 0), room - length * scale)
    return from + (at - start) * scale
  }
  return strokes.map((stroke) => ({
    ...stroke,
    points: stroke.points.map((point) => ({
      ...point,
      x: place(point.x, box.left, box.width, width),
      y: place(point.y, box.top, box.height, height),
    })),
  }))
}
