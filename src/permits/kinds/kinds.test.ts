import { describe, expect, it } from 'vitest'
import { namesOf, type Row, type Section, type TaskPage } from '../kind'
import { kinds } from './index'

const rowsOf = (sheet: readonly Section[] = []): readonly Row[] =>
  sheet.flatMap((section) => (section.type === 'card' ? section.rows : []))

describe.each(kinds)('$name', (kind) => {
  const pages = [kind.create, kind.application, kind.view, kind.done, ...kind.tasks].map(
    (page: Partial<TaskPage>) => ({
      rows: [...rowsOf(page.sheet), ...rowsOf(page.pass)],
      saved: namesOf(page.saves ?? ''),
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
})
