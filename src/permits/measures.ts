import { noData } from '@/ui/shown'
import { isRead, noMeasure, readMeasures, type Measure } from './codecs'
import type { Values } from './field'
import type { PermitKind } from './kind'
import { readable } from './values'

interface MeasureRow extends Measure {
  /** The fixed words, and between them the live values of fields. */
  parts: { text: string; live: boolean }[]
  /** The fields that still have to tell their part of it. */
  blanks: string[]
  /** The field that will hold all its words, while nobody has written them. */
  unwritten?: string
}

/** The safety measures as a permit shows them. Who is to fill in a value sees it empty. */
export function measureRows(
  kind: PermitKind,
  key: string,
  values: Values,
  filling = false,
): MeasureRow[] {
  const field = kind.fields[key]
  if (field?.input !== 'measures') return []
  const stored = readMeasures(values[key], field.stored)
  const live = (name: string) => readable(kind, name, values) || (filling ? '' : noData)
  return field.rows.map((text, index) => {
    const piece = stored[index]
    const blanks = text.split('\n').flatMap((line) => blanksOf(kind, line, values))
    return {
      ...(piece && isRead(piece) ? piece : noMeasure),
      parts: text
        .split(/\{(\w+)\}/)
        .map((part, place) =>
          place % 2 ? { text: live(part), live: true } : { text: part, live: false },
        )
        .filter(({ text, live }) => text || live),
      blanks,
      unwritten: blanks.find((name) => text === `{${name}}`),
    }
  })
}

/** One value a line will do: blind plates were set, or else pipes disconnected. */
function blanksOf(kind: PermitKind, line: string, values: Values): string[] {
  const names = [...line.matchAll(/\{(\w+)\}/g)].map(([, name]) => name!)
  return names.some((name) => readable(kind, name, values)) ? [] : names
}

/** What has no words yet needs no confirmation; what is confirmed needs all its words. */
export const isOpen = ({ option, blanks, unwritten }: MeasureRow) =>
  option ? blanks.length > 0 : !unwritten

/** How many are confirmed of all that have words. */
export function confirmed(rows: readonly MeasureRow[]): { done: number; all: number } {
  const done = rows.filter((row) => row.option && !isOpen(row)).length
  return { done, all: done + rows.filter(isOpen).length }
}
