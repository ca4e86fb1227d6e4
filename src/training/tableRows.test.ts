/*
 * Feeds a small table through the row heights and reads them back in centimetres. The deck holds
 * only the fields that the calculation touches, hence the cast.
 */
import type { PptxSourceModel } from '@pptx-glimpse/document'
import { expect, test } from 'vitest'
import { withGrownRows } from './tableRows'

const centimetre = 360_000

const cell = (text: string, fontSize = 20) => ({
  gridSpan: 1,
  rowSpan: 1,
  textBody: { paragraphs: [{ runs: [{ text, properties: { fontSize } }] }] },
})

test('rows have room for all their lines, and keep the height that they have', () => {
  const rows = [
    { height: 0, cells: [cell('介质'), cell('急救')] },
    { height: 0, cells: [cell('硫酸'), cell('先用干布拭去，再用大量清水冲洗')] },
    { height: 5 * centimetre, cells: [cell('烧碱'), cell('清水冲洗')] },
  ]
  const columns = [{ width: 3 * centimetre }, { width: 6 * centimetre }]
  const deck = { slides: [{ shapes: [{ kind: 'table', table: { columns, rows } }] }] }
  const [slide] = withGrownRows(deck as unknown as PptxSourceModel).slides
  const [table] = slide!.shapes
  const heights = table?.kind === 'table' ? table.table.rows.map(({ height }) => height) : []
  // At size 20 a line takes 304,800 units and the margins 91,440, so one line gives 1.1 cm. The 15
  // characters in the second row fit 7 to a line, and three lines give 2.8 cm.
  expect(heights.map((height) => Math.round((height / centimetre) * 10) / 10)).toEqual([
    1.1, 2.8, 5,
  ])
})
