/*
 * Runs one set of checks on each listed kind, so a kind that joins the list is covered without a
 * test of its own. Every page is first boiled down to its rows and the names it saves, checks and
 * starts. The tests then hold these against each other and against the kind's fields. Most of them
 * compare a list of offenders with an empty one, so that a failure prints the names at fault.
 */
import { describe, expect, it } from 'vitest'
import { findPage } from '@/pages'
import { readNames } from '../codecs'
import { facts } from '../field'
import { pageNames } from '../permitPages'
import { defineKind, edit, rowsOf, type Form, type Task } from '../kind'
import { kinds } from './index'

const pictures = Object.keys(import.meta.glob('/public/static/imghh/*.svg'))

/** Where approvers do without a field that the applicant must fill in. */
const notForApprovers: Record<string, string[]> = {
  workAtHeight: ['safetyOfficerPerson'],
  hotWork: ['telephone', 'safetyOfficerPerson'],
  confinedSpace: ['telephone'],
  hoisting: ['no', 'hoistingGuardianPerson'],
  hazardousMedium: ['deviceName'],
}

describe.each(kinds)('$name', (kind) => {
  // The order counts: pages[0] is the page for a new permit and slice(1) is all the others. A
  // check is a message followed by field names, so the destructuring drops the message and
  // ['工段班组长必填', 'sectionLeaderPerson'] leaves sectionLeaderPerson.
  const pages = [kind.create, kind.application, kind.view, kind.done, ...kind.tasks].map(
    (page: Form & Partial<Task>) => ({
      rows: rowsOf([...page.sheet, ...(page.pass ?? [])]),
      saved: readNames(page.saves),
      checked: (page.checks ?? []).flatMap(([, ...fields]) => fields),
      started: Object.keys(page.starts ?? {}),
    }),
  )

  it('has all its pages, and a picture', () => {
    const { task, ...names } = pageNames(kind)
    const all = [...Object.values(names), ...kind.tasks.map(({ role }) => task(role))]
    expect(all.filter((name) => !findPage(name))).toEqual([])
    expect(pictures).toContain(`/public/static/imghh/zyp${kind.code}.svg`)
  })

  it('names only fields that it has', () => {
    // The lookarounds take the bare name out of a placeholder: （{height}） gives height. A row
    // without placeholders makes match return null, hence the empty array.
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

  it('puts each value of a measure behind the words that name it', () => {
    const measures = Object.values(kind.fields).flatMap((field) =>
      field.input === 'measures' ? field.rows : [],
    )
    // Takes the words between the last punctuation mark and the bracket. 作业高度（{height}） gives 作业高度
    // and height; the label of height begins with 作业, which the words include, so it is no stray.
    const values = measures.flatMap((row) => [...row.matchAll(/([^，、。：]+)（\{(\w+)\}/g)])
    const strays = values.filter(
      ([, words = '', name = '']) => !words.includes(kind.fields[name]!.label.slice(0, 2)),
    )
    expect(strays).toEqual([])
  })

  it('needs all that a new permit asks for, yes and no aside', () => {
    const { rows, checked } = pages[0]!
    const asked = rows.flatMap(({ field, access }) =>
      access === 'edit' && kind.fields[field]!.input !== 'flag' ? [field] : [],
    )
    // One direction only: the page may check more fields than those it lets the user edit.
    expect(checked).toEqual(expect.arrayContaining(asked))
  })

  it('shows approvers what the applicant must fill in', () => {
    const sheet = kind.tasks.find(({ role }) => role === 'zst')!.sheet
    const shown = rowsOf(sheet).map(({ field }) => field)
    const { checked } = pages[0]!
    // Equality keeps the exemptions exact: an entry in notForApprovers that no longer applies
    // fails just as a newly hidden field does.
    expect(checked.filter((name) => !shown.includes(name))).toEqual(notForApprovers[kind.key] ?? [])
  })

  it('shows every opinion to approvers and acceptor, and once it is done', () => {
    const isOpinion = (name: string) => kind.fields[name]!.input === 'opinion'
    const readers = kind.tasks.filter(({ role }) => ['zst', 'ys'].includes(role))
    for (const { sheet } of [...readers, kind.done]) {
      const shown = rowsOf(sheet).map(({ field }) => field)
      // The order is compared too, so a sheet has to show the opinions in the order in which the
      // kind declares them.
      expect(shown.filter(isOpinion)).toEqual(Object.keys(kind.fields).filter(isOpinion))
    }
  })

  it('saves everything that a page lets its user change or insists on', () => {
    for (const { rows, saved, checked } of pages) {
      const changeable = rows.filter(({ access }) => access !== 'show').map(({ field }) => field)
      expect([...changeable, ...checked].filter((name) => !saved.includes(name))).toEqual([])
    }
  })

  it('holds nobody up for what he cannot change there', () => {
    // The page for a new permit is exempt. Its sheet may star fields that it only shows, such as
    // depart in workAtHeight.
    for (const { rows, checked } of pages.slice(1)) {
      const changeable = rows.filter(({ access }) => access !== 'show').map(({ field }) => field)
      expect(checked.filter((name) => !changeable.includes(name))).toEqual([])
    }
  })

  it('shows the readings of its analyst to all who decide after him', () => {
    const place = kind.tasks.findIndex(({ role }) => role === 'hy')
    // Without an analyst findIndex gives -1, and slice(0) would then take every task; the empty
    // list lets such a kind pass.
    const later = place < 0 ? [] : kind.tasks.slice(place + 1)
    const blind = later.filter(
      ({ sheet }) => !rowsOf(sheet).some(({ field }) => field === 'analysis'),
    )
    expect(blind.map(({ role }) => role)).toEqual([])
  })

  it('shows only what somebody writes into its record', () => {
    const written = pages.flatMap(({ saved }) => saved)
    const shown = pages.flatMap(({ rows }) => rows.map(({ field }) => field))
    // Facts and opinions are exempt. Any other shown field must stand in the saves of at least one
    // page, whichever that is.
    const own = (name: string) => !(name in facts) && kind.fields[name]?.input !== 'opinion'
    expect(shown.filter((name) => own(name) && !written.includes(name))).toEqual([])
  })
})

it('a new permit with a misspelt field names it', () => {
  const create = { ...kinds[0]!.create, sheet: [edit('*adress')] }
  // The star is no part of the name, so the message has to quote the name without it.
  expect(() => defineKind({ ...kinds[0]!, application: {}, create })).toThrow('"adress"')
})
