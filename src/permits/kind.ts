import { facts, plainLabel, type Field } from './field'
import type { KnownKind } from './kinds'

/**
 * What a kind of work permit is, as plain data: its fields, and its pages for everybody on its way.
 * The app draws the pages from it and the practice plant reads tables, fields and roles from it, so
 * nothing here may know a browser.
 *
 * A new kind is a file in `kinds/`, an entry in `kinds/index.ts`, a row for its pages in
 * `src/pages.ts` and a picture `public/static/imghh/zyp<code>.svg`; the tests name what is missing. What
 * people write into its practice permits can stand in `plant/permits/jobs.ts`.
 */
export interface PermitKind extends KnownKind {
  name: string
  /** The name in the banners, when it is longer there. */
  bannerName?: string
  /** The printed permit: its id, and the path that renews it. */
  report: { id: string; refresh: string }
  fields: Readonly<Record<string, Field>>

  create: Page & {
    sheet: readonly Card[]
    saves: string
    /** The order in which a new permit carries the values, where it is not that of `saves`. */
    order?: string
    /** A new permit carries an empty `tableId` in place of none. */
    sendsTableId?: boolean
  }
  /** The draft, and what was withdrawn or came back. */
  application: Page & { saves: string }
  /** What the applicant has sent. */
  view: Page
  /** In the order in which a permit goes through them. */
  tasks: readonly Task[]
  done: Page
}

export interface Page {
  /** Whose view it is, in the header; without it there is the way to the printed permit. */
  badge?: string
  /** What the banner says after the kind's name, when it is not the usual text of that page. */
  banner?: string
  /** From top to bottom. */
  sheet: readonly Section[]
  /** The names of the saved fields exactly as the server gets them, a trailing comma included. */
  saves?: string
  checks?: readonly Check[]
  starts?: Readonly<Record<string, Start>>
}

/** The message, then the fields that must not be empty, in the order of the test. */
type Check = readonly [message: string, ...fields: string[]]

/** What a field starts with on a page, whatever the record holds. It never replaces what the user chose. */
type Start = 'me' | 'my department' | 'now' | 'empty'

/** Applicant, the two guardians, analyst, approvers, acceptor. */
export type PermitRole = 'fqr' | 'jhr1' | 'jhr2' | 'hy' | 'zst' | 'ys'

export interface Task extends Page {
  role: Exclude<PermitRole, 'fqr'>
  /** It also stands in the banner, unless that says otherwise. */
  badge: string
  /** Shown beneath "通过" and "驳回" while "通过" is chosen. */
  pass?: readonly Section[]
  /** Whether the comment of a pass is typed; `required` refuses an empty one, that of a reject too. */
  comment?: 'free' | 'required'
}

export type Section = { only?: Condition } & (
  | Card
  | { type: 'process' }
  | { type: 'notes'; notes: readonly Note[] }
  /** The web page that the link names. */
  | { type: 'frame' }
)

/** When the page was opened from a task of that role. */
type Condition = PermitRole

/** Rows that belong together. One with measures or analyses bears their name and can be folded. */
export interface Card {
  type: 'card'
  rows: readonly Row[]
}

export interface Row {
  field: string
  access: Access
  /** The red mark. On a new permit the field must be filled in; elsewhere only `checks` count. */
  mark: boolean
}

/** `draft`: changeable while the applicant has "是否编辑申请" on. */
export type Access = 'show' | 'draft' | 'edit'

interface Note {
  title?: string
  text?: string
  red?: boolean
}

/** A card of rows with the same access. "*" before a field's key gives it the red mark. */
const rows =
  (access: Access) =>
  (...keys: string[]): Card => ({
    type: 'card',
    rows: keys.map((key) => ({ field: key.replace('*', ''), access, mark: key.startsWith('*') })),
  })
export const show = rows('show')
export const draft = rows('draft')
export const edit = rows('edit')

/** Rows of different access in one card. */
export const card = (...parts: Card[]): Card => ({ type: 'card', rows: rowsOf(parts) })
/** The process diagram and the history. */
export const process: Section = { type: 'process' }
export const notes = (...lines: Note[]): Section => ({ type: 'notes', notes: lines })
export const only = (condition: Condition, section: Section): Section => ({
  ...section,
  only: condition,
})

export const rowsOf = (sheet: readonly Section[]): Row[] =>
  sheet.flatMap((section) => (section.type === 'card' ? section.rows : []))

/** A kind as its file tells it, without what follows from the rest. */
type KindFile = Omit<PermitKind, 'application' | 'view'> & {
  /** It saves what a new permit saves. */
  application: Page
  /** Its sheet is the application's, read-only, with the process beneath, unless given. */
  view?: Page
}

export const defineKind = (kind: KindFile): PermitKind => ({
  ...kind,
  fields: { ...facts, ...kind.fields },
  create: { badge: '发起人视图', checks: checksOfMarks(kind), ...kind.create },
  application: {
    checks: checksWithin(kind.application.sheet, checksOfMarks(kind)),
    ...kind.application,
    saves: kind.create.saves,
  },
  view: kind.view ?? { sheet: [...kind.application.sheet.map(locked), process] },
})

const locked = (section: Section): Section =>
  section.type === 'card'
    ? { ...section, rows: section.rows.map((row) => ({ ...row, access: 'show' })) }
    : section

/** What the applicant cannot change there, he is not held up by. */
function checksWithin(sheet: readonly Section[], checks: readonly Check[]): Check[] {
  const open = rowsOf(sheet).flatMap(({ field, access }) => (access === 'show' ? [] : [field]))
  return checks.map(([message, ...fields]) => [
    message,
    ...fields.filter((field) => open.includes(field)),
  ])
}

/** One message for all marked fields, and one for each that depends on a flag. */
function checksOfMarks({ create, fields }: KindFile): Check[] {
  const marked = rowsOf(create.sheet).flatMap(({ field, mark }) => (mark ? [field] : []))
  const dependent = marked.filter((field) => fields[field]?.when)
  return [
    ['必填项不可为空', ...marked.filter((field) => !dependent.includes(field))],
    ...dependent.map((field): Check => [`${plainLabel(fields[field]!)}不可为空`, field]),
  ]
}
