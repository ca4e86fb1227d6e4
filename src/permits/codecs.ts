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

/** Cuts a list at every `separator` but those within a row, where a name may hold one. */
function cut(text: unknown, separator: string): string[] {
  const pieces: string[] = []
  for (const part of typeof text === 'string' && text ? text.split(separator) : []) {
    const last = pieces.at(-1) ?? ''
    const isWithin = last.startsWith('{') && !last.endsWith('}') && !part.startsWith('{')
    pieces.push(isWithin ? pieces.pop() + separator + part : part)
  }
  return pieces
}

function readRow<Row extends object>(piece: string): Piece<Row> {
  try {
    return piece.startsWith('{') ? (JSON.parse(piece) as Row) : piece
  } catch {
    return piece
  }
}

/** Other readers cut at every separator: within a row it is written as `escape`. */
const writeList = (pieces: readonly Piece<object>[], separator: string, escape: string) =>
  pieces
    .map((piece) => (isRead(piece) ? JSON.stringify(piece).replaceAll(separator, escape) : piece))
    .join(separator)

/** As many rows as the record keeps, read by position. */
export function readMeasures(text: unknown, count: number): Piece<Measure>[] {
  const pieces = cut(text, '_').map(readRow<Partial<Measure>>)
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

export const writeMeasures = (rows: readonly Piece<Measure>[]): string =>
  writeList(rows, '_', '\\u005f')

/** The rows as they are stored. */
export const cutAnalyses = (text: unknown): string[] => cut(text, '^')
export const readAnalyses = (text: unknown): Piece<Analysis>[] =>
  cutAnalyses(text).map(readRow<Analysis>)
export const writeAnalyses = (rows: readonly Piece<Analysis>[]): string =>
  writeList(rows, '^', '\\u005e')

/**
 * What somebody does to a list that others write, too: the rows that he adds, and of those that he takes away
 * how many copies stay.
 */
export type RowChanges = Readonly<Record<string, 'added' | number>>

/** The list as it is stored by now, with his changes; those that have arrived before change nothing. */
export function changeAnalyses(text: unknown, changes: RowChanges = {}): string {
  const stored = cutAnalyses(text)
  const added = Object.keys(changes).filter(
    (row) => changes[row] === 'added' && !stored.includes(row),
  )
  const stay = stored.filter((row, place) => {
    const copies = changes[row]
    const before = stored.slice(0, place).filter((one) => one === row).length
    return typeof copies !== 'number' || before < copies
  })
  return [...stay, ...added].join('^')
}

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
