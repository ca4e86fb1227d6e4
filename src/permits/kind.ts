import { facts, plainLabel, type Field } from './field'

/**
 * What a kind of work permit is, as plain data: its fields, and its pages for everybody on its way.
 * The app draws the pages from it and the practice plant reads tables, fields and roles from it, so
 * nothing here may know a browser.
 *
 * A new kind is a file in `kinds/`, an entry in `kinds/index.ts`, a row for its pages in
 * `src/pages.ts`, a picture `public/static/imghh/zyp<code>.svg` and a case in `tests/permitKinds.spec.ts`,
 * which takes it through all hands; the tests name what else is missing. What people write into its
 * practice permits can stand in `plant/permits/jobs.ts`.
 */
export interface PermitKind {
  /** The names of its pages in `src/pages.ts` begin with it. */
  key: string
  /** Two letters that the name of its picture carries. */
  code: string
  name: string
  table: string
  /** The base of the form names that tasks carry. */
  form: string
  /** Its done page is told in which role the user handled the task. */
  doneByRole?: boolean
  /** The printed permit: its id, and the path that renews it. Some open only when that has worked. */
  report: { id: string; refresh: string; mustBeFresh?: boolean }
  fields: Readonly<Record<string, Field>>

  create: Form & {
    sheet: readonly Card[]
    saves: string
    /** A new permit carries an empty `tableId` in place of none. */
    sendsTableId?: boolean
  }
  /** The draft, and what was withdrawn or came back. */
  application: Form & { saves: string }
  /** What the applicant has sent. */
  view: Form
  /** In the order in which a permit goes through them. */
  tasks: readonly Task[]
  done: Form
}

export interface Form {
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

export interface Task extends Form {
  role: Exclude<PermitRole, 'fqr'>
  /** It also stands in the banner, unless that says otherwise. */
  badge: string
  /** Shown beneath "通过" and "驳回" while "通过" is chosen. */
  pass?: readonly Section[]
  /** Whether the comment of a pass is typed; `required` refuses an empty one, that of a reject too. */
  comment?: 'free' | 'required'
}

export type Section = { only?: Condition } & (
  Card | { type: 'process' } | { type: 'notes'; notes: readonly Note[] }
)

/** While "通过" is chosen, or when the page was opened from a task of that role. */
export type Condition = 'passing' | PermitRole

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
interface KindFile extends Omit<PermitKind, 'application' | 'view'> {
  application?: {
    banner?: string
    /** The field that only a new permit shows. */
    lacks?: string
    /** Rows that are not as they follow from those of a new permit. */
    differs?: Card
    /** How many of its cards stand above the process once it is sent: all, unless told. */
    cardsAboveProcess?: number
  }
}

export function defineKind({ application = {}, ...kind }: KindFile): PermitKind {
  const { banner, lacks, differs = show() } = application
  const rows: readonly Card[] = kind.create.sheet
  const sheet = rows.map((card) => applicantsOwn(card, kind.fields, differs, lacks))
  const sent = sheet.map(locked)
  const above = application.cardsAboveProcess ?? sent.length
  return {
    ...kind,
    fields: { ...facts, ...kind.fields },
    create: { badge: '发起人视图', checks: checksOfMarks(kind), ...kind.create },
    application: { banner, sheet, saves: kind.create.saves },
    view: { sheet: [...sent.slice(0, above), process, ...sent.slice(above)] },
  }
}

/**
 * The rows of a new permit once it is stored: the applicant unlocks them first, and can add people at any
 * time. The status and result of the application stand beneath `newPlant`.
 */
function applicantsOwn(
  { rows }: Card,
  fields: PermitKind['fields'],
  differs: Card,
  lacks?: string,
): Card {
  const kept = rows.filter(({ field }) => field !== lacks)
  const stored = kept.map((row): Row => {
    const field = fields[row.field]
    if (!field) throw new Error(`A new permit shows "${row.field}", which is none of its fields`)
    const { input } = field
    const access = row.access === 'edit' ? (input === 'people' ? 'edit' : 'draft') : 'show'
    const mark = row.mark && (access === 'show' || input === 'area')
    return differs.rows.find(({ field }) => field === row.field) ?? { ...row, access, mark }
  })
  if (rows[0]?.field === 'newPlant')
    stored.splice(1, 0, ...show('applicationStatus', 'applicationResult').rows)
  return { type: 'card', rows: stored }
}

const locked = ({ rows }: Card): Card => ({
  type: 'card',
  rows: rows.map((row) => ({ ...row, access: 'show' })),
})

/** One message for all marked fields, and one for each that depends on a flag. */
function checksOfMarks({ create, fields }: Pick<PermitKind, 'create' | 'fields'>): Check[] {
  const marked = rowsOf(create.sheet).flatMap(({ field, mark }) => (mark ? [field] : []))
  const dependent = marked.filter((field) => fields[field]?.when)
  return [
    ['必填项不可为空', ...marked.filter((field) => !dependent.includes(field))],
    ...dependent.map((field): Check => [`${plainLabel(fields[field]!)}不可为空`, field]),
  ]
}
