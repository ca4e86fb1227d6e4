import type { Option } from './field'

/** A row of a stored list; a piece that cannot be read stays the text it was. */
export type Piece<Row> = Row | string

export interface Measure {
  personid: string
  personname: string
  option: boolean
}

/** The columns of a kind's table beside the serial number. */
export type Analysis = { id?: unknown } & Record<string, unknown>

export const nobody = '点击选择监护人'
export const noMeasure: Measure = { personid: '', personname: nobody, option: false }

export const isRead = <Row extends object>(piece: Piece<Row>): piece is Row =>
  typeof piece === 'object'

/** `between` parts two rows; the same sign may stand in a name. */
function readList<Row extends object>(text: unknown, between: RegExp): Piece<Row>[] {
  if (typeof text !== 'string' || !text) return []
  return text.split(between).map((piece) => {
    try {
      return piece.startsWith('{') ? (JSON.parse(piece) as Row) : piece
    } catch {
      return piece
    }
  })
}

const escapes: Record<string, string> = { _: '\\u005f', '^': '\\u005e' }

function writeList(pieces: readonly Piece<object>[], separator: string): string {
  return pieces
    .map((piece) =>
      isRead(piece) ? JSON.stringify(piece).replace(/[_^]/g, (sign) => escapes[sign]!) : piece,
    )
    .join(separator)
}

/** As many rows as the record keeps, read by position. */
export function readMeasures(text: unknown, count: number): Piece<Measure>[] {
  const pieces = readList<Partial<Measure>>(text, /_(?={)/)
  return Array.from({ length: count }, (_, index) => {
    const piece = pieces[index]
    if (piece === undefined) return noMeasure
    if (!isRead(piece)) return piece
    const { personid, personname, option } = piece
    return {
      personid: personid ?? '',
      personname: personname || personid || nobody,
      option: ['true', '1'].includes(String(option)),
    }
  })
}

export const writeMeasures = (rows: readonly Piece<Measure>[]): string => writeList(rows, '_')

export const readAnalyses = (text: unknown): Piece<Analysis>[] =>
  readList<Analysis>(text, /\^(?={)/)
export const writeAnalyses = (rows: readonly Piece<Analysis>[]): string => writeList(rows, '^')

export const nextAnalysisId = (rows: readonly Piece<Analysis>[]): number =>
  1 + Math.max(0, ...rows.map((row) => (isRead(row) ? Number(row.id) || 0 : 0)))

/** "a,b," and "a,b" alike. */
export const readNames = (text: unknown): string[] =>
  String(text ?? '')
    .split(',')
    .filter(Boolean)

/** "a" and "b" as "a,b,". */
export const writeNames = (names: readonly (string | number)[]): string =>
  names.map((name) => `${name},`).join('')

/** The chosen options in the order of the list. */
export const readHazards = (text: unknown, options: readonly Option[]): Option[] => {
  const codes = readNames(text)
  return options.filter(({ id }) => codes.includes(String(id)))
}

export const writeHazards = (chosen: readonly Option[]): string =>
  writeNames(chosen.map(({ id }) => id))
