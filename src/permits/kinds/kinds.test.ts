import { describe, expect, it } from 'vitest'
import type { Section } from '../kind'
import { namesOf } from '../kind'
import { kinds } from './index'

const cardFields = (sheet: readonly Section[]) =>
  sheet.flatMap((section) => (section.type === 'card' ? section.rows.map((row) => row.field) : []))

describe.each(kinds)('$name', (kind) => {
  const pages = [kind.create, kind.application, kind.view, kind.done, ...kind.tasks]

  it('names only fields that it has', () => {
    const named = pages.flatMap((page) => [
      ...cardFields(page.sheet),
      ...('pass' in page ? cardFields(page.pass ?? []) : []),
      ...('saves' in page ? namesOf(page.saves ?? '') : []),
      ...('checks' in page ? (page.checks ?? []).flatMap(([, ...fields]) => fields) : []),
      ...('starts' in page ? Object.keys(page.starts ?? {}) : []),
    ])
    const inMeasures = Object.values(kind.fields).flatMap((field) =>
      field.input === 'measures'
        ? field.rows.flatMap((row) => [...row.matchAll(/\{(\w+)\}/g)].map((match) => match[1]!))
        : [],
    )
    const unknown = [...named, ...inMeasures].filter((name) => !(name in kind.fields))
    expect(unknown).toEqual([])
  })

  it('saves everything that a page lets its user change, and checks nothing it does not save', () => {
    for (const page of [kind.create, kind.application, ...kind.tasks]) {
      const saved = namesOf(page.saves ?? '')
      const sections = [...page.sheet, ...('pass' in page ? (page.pass ?? []) : [])]
      const changeable = sections.flatMap((section) =>
        section.type === 'card'
          ? section.rows.filter((row) => row.access !== 'show').map((row) => row.field)
          : [],
      )
      const checked = 'checks' in page ? (page.checks ?? []).flatMap(([, ...fields]) => fields) : []
      expect([...changeable, ...checked].filter((name) => !saved.includes(name))).toEqual([])
    }
  })
})
