import { describe, expect, it } from 'vitest'
import { readNames } from '../codecs'
import { facts } from '../field'
import { rowsOf, type Page, type Task } from '../kind'
import { kinds } from './index'

describe.each(kinds)('$name', (kind) => {
  const pages = [kind.create, kind.application, kind.view, kind.done, ...kind.tasks].map(
    (page: Page & Partial<Task>) => ({
      rows: rowsOf([...page.sheet, ...(page.pass ?? [])]),
      saved: readNames(page.saves),
      checked: (page.checks ?? []).flatMap(([, ...fields]) => fields),
      started: Object.keys(page.starts ?? {}),
    }),
  )

  it('names only fields that it has', () => {
    const inMeasures = Object.values(kind.fields).flatMap((field) =>
      field.input === 'measures'
        ? field.rows.flatMap((row) => row.match(/(?<=\{)\w+(?=\})/g) ?? [])
        : [],
    )
    const named = pages.flatMap(({ rows, saved, checked, started }) => [
      ...rows.map(({ field }) => field),
      ...saved,
      ...checked,
      ...started,
    ])
    expect([...named, ...inMeasures].filter((name) => !(name in kind.fields))).toEqual([])
  })

  it('saves everything that a page lets its user change or insists on', () => {
    for (const { rows, saved, checked } of pages) {
      const changeable = rows.filter(({ access }) => access !== 'show').map(({ field }) => field)
      expect([...changeable, ...checked].filter((name) => !saved.includes(name))).toEqual([])
    }
  })

  it('shows only what somebody writes into its record', () => {
    const written = pages.flatMap(({ saved }) => saved)
    const shown = pages.flatMap(({ rows }) => rows.map(({ field }) => field))
    const own = (name: string) => !(name in facts) && kind.fields[name]?.input !== 'opinion'
    expect(shown.filter((name) => own(name) && !written.includes(name))).toEqual([])
  })
})
