import { displayName } from '@/directory'
import { isRead, noMeasure, readMeasures, type Measure } from './codecs'
import type { Values } from './field'
import type { PermitKind } from './kind'
import { readable } from './values'

interface MeasureRow extends Measure {
  /** The fixed words, and between them the live values of fields. */
  parts: { text: string; live: boolean }[]
}

/** Who answers for a measure, as it keeps him. */
export const answeredBy = (person: { username: string; realname?: string }): Partial<Measure> => ({
  personid: person.username,
  personname: displayName(person),
})

/** The safety measures as a permit shows them. */
export function measureRows(kind: PermitKind, key: string, values: Values): MeasureRow[] {
  const field = kind.fields[key]
  if (field?.input !== 'measures') return []
  const stored = readMeasures(values[key], field.stored)
  return field.rows.map((text, index) => {
    const piece = stored[index]!
    return {
      ...(isRead(piece) ? piece : noMeasure),
      parts: text
        .split(/\{(\w+)\}/)
        .map((part, place) =>
          place % 2
            ? { text: readable(kind, part, values), live: true }
            : { text: part, live: false },
        )
        .filter(({ text, live }) => text || live),
    }
  })
}

/** What has no words yet needs no confirmation. */
export const isOpen = ({ option, parts }: MeasureRow) => !option && parts.some(({ text }) => text)

/** How many are confirmed of all that have words. */
export function confirmed(rows: readonly MeasureRow[]): { done: number; all: number } {
  const done = rows.filter(({ option }) => option).length
  return { done, all: done + rows.filter(isOpen).length }
}
