import { noData } from '@/ui/shown'
import { isRead, noMeasure, readMeasures, type Measure } from './codecs'
import type { Values } from './field'
import type { PermitKind } from './kind'
import { readable } from './values'

interface MeasureRow extends Measure {
  /** The fixed words, and between them the live values of fields. */
  parts: { text: string; live: boolean }[]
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
    const own = /^\{(\w+)\}$/.exec(text)?.[1]
    return {
      ...(piece && isRead(piece) ? piece : noMeasure),
      parts: text
        .split(/\{(\w+)\}/)
        .map((part, place) =>
          place % 2 ? { text: live(part), live: true } : { text: part, live: false },
        )
        .filter(({ text, live }) => text || live),
      unwritten: own && !readable(kind, own, values) ? own : undefined,
    }
  })
}

/** What has no words yet needs no confirmation. */
export const isOpen = ({ option, unwritten }: MeasureRow) => !option && !unwritten

/** How many are confirmed of all that have words. */
export function confirmed(rows: readonly MeasureRow[]): { done: number; all: number } {
  const done = rows.filter(({ option }) => option).length
  return { done, all: done + rows.filter(isOpen).length }
}
