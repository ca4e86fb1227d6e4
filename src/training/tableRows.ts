/*
 * Estimates how high each table row must be for its text and returns a copy of the deck with those
 * heights; the deck passed in is left as it was. Lengths are in EMU, of which a point has 12,700.
 */
import { asEmu, type PptxSourceModel, type SourceTable } from '@pptx-glimpse/document'

const point = 12_700
const sideMargins = 2 * 91_440
const endMargins = 2 * 45_720
const usualSize = 18

type Row = SourceTable['table']['rows'][number]
type Cell = Row['cells'][number]

/** Chinese characters are as wide as they are high, others half as wide. */
const widthOf = (text: string) =>
  [...text].reduce((width, letter) => width + (letter < '\u2e80' ? 0.55 : 1), 0)

function textHeight(cell: Cell, width: number): number {
  const heights = (cell.textBody?.paragraphs ?? []).map(({ runs }) => {
    // The largest run sets the size for its whole paragraph. Without runs the size is 0 and the
    // paragraph adds no height.
    const size = Math.max(0, ...runs.map((run) => run.properties?.fontSize ?? usualSize)) * point
    // At least one character a line, or a column narrower than its margins would make the division
    // below zero or negative.
    const aLine = Math.max(1, Math.floor((width - sideMargins) / size))
    const lines = Math.ceil(widthOf(runs.map((run) => run.text).join('')) / aLine)
    return Math.max(1, lines) * size * 1.2
  })
  return heights.reduce((sum, height) => sum + height, endMargins)
}

function grown({ table, ...frame }: SourceTable): SourceTable {
  const rows = table.rows.map((row) => {
    const needed = row.cells.map((cell, column) => {
      // Relies on a cell's index being that of its column; a cell that spans two columns has the
      // width of both.
      const columns = table.columns.slice(column, column + cell.gridSpan)
      const width = columns.reduce((sum, one) => sum + one.width, 0)
      // Text in a cell that spans rows has their joint height to fill, so it does not stretch this
      // row alone.
      return cell.rowSpan > 1 ? 0 : textHeight(cell, width)
    })
    return { ...row, height: asEmu(Math.max(row.height, ...needed)) }
  })
  return { ...frame, table: { ...table, rows } }
}

/** A stored row height is the least one, often none at all: rows grow with their text. */
export const withGrownRows = (deck: PptxSourceModel): PptxSourceModel => ({
  ...deck,
  slides: deck.slides.map((slide) => ({
    ...slide,
    shapes: slide.shapes.map((shape) => (shape.kind === 'table' ? grown(shape) : shape)),
  })),
})
