/**
 * What a kind of work permit is, as plain data. The app draws its pages from it and the practice
 * plant reads tables, fields, roles and nodes from it, so nothing here may know a browser.
 */

import { results, statuses, type State } from './states'

/** A stored permit as the server gives it, or parts of one. */
export type Values = Readonly<Record<string, unknown>>

export interface Option {
  id: number
  name: string
}

export interface AnalysisColumn {
  key: string
  label: string
  input?: 'text' | 'time' | 'choice' | 'person'
  /** What a `choice` offers; its text is stored. */
  options?: readonly string[]
  /** Where a `person` column keeps the name beside the username. */
  nameKey?: string
  /** The label in the entry form where it differs from the card's. */
  entryLabel?: string
}

type Input =
  | { input: 'flag'; start: 0 | 1 }
  | { input: 'text'; decimal?: boolean }
  | { input: 'area' }
  | { input: 'fixed'; text: string }
  | { input: 'person' }
  | { input: 'people' }
  | { input: 'department'; keeps: 'id' | 'name' }
  | { input: 'time' }
  | {
      input: 'choice'
      options: readonly Option[]
      /** Stands for "not chosen" and counts as empty. */
      none?: Option
      /** The choice follows from other fields; nothing returned keeps the stored one. */
      from?: (values: Values) => number | undefined
    }
  | { input: 'hazards'; options: readonly Option[] }
  | { input: 'measures'; rows: readonly string[]; stored: number }
  | {
      input: 'analyses'
      columns: readonly AnalysisColumn[]
      /** Keys in the order of the entry form, when it is not that of the columns. */
      entry?: readonly string[]
      /** The question before a row is deleted; `{key}` is the row's value. */
      removal: string
    }
  | { input: 'opinion' }
  | { input: 'state'; options: readonly State[] }
  | { input: 'computed'; value: () => unknown }

interface FieldOptions {
  /** Placeholder, when it is not the usual one of the input. */
  hint?: string
  /** The flag that must be on for the field to be shown and checked. */
  when?: string
  /** What an empty value reads where it cannot be changed, in place of "暂无数据". */
  empty?: string
  /** Where the record keeps the text shown for a person or department: the key + "RealName" unless told. */
  shownBy?: string
}

export type Field = { label: string } & FieldOptions & Input
export type InputOf<Name extends Input['input']> = Field & { input: Name }

type More = FieldOptions | undefined

export const flag = (label: string, start: 0 | 1, more?: More): Field => ({
  label,
  input: 'flag',
  start,
  ...more,
})
export const text = (label: string, more?: More): Field => ({ label, input: 'text', ...more })
/** One line that takes digits and one point only. */
export const decimal = (label: string, more?: More): Field => ({
  label,
  input: 'text',
  decimal: true,
  ...more,
})
export const area = (label: string, more?: More): Field => ({ label, input: 'area', ...more })
export const fixed = (label: string, content: string): Field => ({
  label,
  input: 'fixed',
  text: content,
})
export const person = (label: string, more?: More): Field => ({ label, input: 'person', ...more })
export const people = (label: string, more?: More): Field => ({ label, input: 'people', ...more })
export const department = (label: string, more?: More): Field => ({
  label,
  input: 'department',
  keeps: 'id',
  ...more,
})
/** A picked department of which the record keeps the name alone. */
export const departmentName = (label: string, more?: More): Field => ({
  label,
  input: 'department',
  keeps: 'name',
  ...more,
})
export const time = (label: string, more?: More): Field => ({ label, input: 'time', ...more })
export const choice = (
  label: string,
  options: readonly Option[],
  more?: FieldOptions & Pick<InputOf<'choice'>, 'none' | 'from'>,
): Field => ({ label, input: 'choice', options, ...more })
export const opinion = (label: string): Field => ({ label, input: 'opinion' })
/** Never shown: worked out at the moment of the save. */
export const computed = (value: () => unknown): Field => ({ label: '', input: 'computed', value })

/** Names in the order of their codes, which count from 1. */
export const hazards = (label: string, names: readonly string[] = generalHazards): Field => ({
  label,
  input: 'hazards',
  options: numbered(names),
})
export const generalHazards = [
  '高处坠落',
  '触电',
  '中毒窒息',
  '火灾爆炸',
  '机械伤害',
  '起重伤害',
  '其他',
] as const

/**
 * Safety measures, one text a row; `{field}` in a text is the live value of that field. `stored`
 * is the number of rows the record keeps, when it is more than those shown.
 */
export const measures = (label: string, rows: readonly string[], stored = rows.length): Field => ({
  label,
  input: 'measures',
  rows,
  stored,
})
export const analyses = (
  label: string,
  table: Pick<InputOf<'analyses'>, 'columns' | 'entry' | 'removal'>,
): Field => ({ label, input: 'analyses', ...table })

/** Options numbered from 1, or from another first id. */
export const numbered = (names: readonly string[], first = 1): Option[] =>
  names.map((name, index) => ({ id: index + first, name }))

/** Fields that every kind has although no record stores them; the page fills them in. */
const facts = {
  applicationStatus: { label: '审批状态', input: 'state', options: statuses },
  applicationResult: { label: '审批结果', input: 'state', options: results },
  firstApprover: { label: '第一节点审批人', input: 'text' },
} satisfies Record<string, Field>

export type PermitRole = 'fqr' | 'jhr1' | 'jhr2' | 'hy' | 'zst' | 'ys'

/** `draft`: changeable while the applicant has "是否编辑申请" on. */
export type Access = 'show' | 'draft' | 'edit'

export interface Row {
  field: string
  access: Access
  /** The red mark. It checks nothing. */
  mark: boolean
}

export interface Note {
  title?: string
  text?: string
  red?: boolean
}

/** `passing`: while "通过" is chosen; a role: when the page was opened from a task of that role. */
export type Condition = 'passing' | PermitRole

export type Section = { only?: Condition } & (
  | { type: 'card'; rows: readonly Row[] }
  | { type: 'process' }
  | { type: 'notes'; notes: readonly Note[] }
)
type Card = Extract<Section, { type: 'card' }>

/** One card of rows. "*" before a field's key gives it the red mark. */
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
export const card = (...parts: Card[]): Card => ({
  type: 'card',
  rows: parts.flatMap((part) => part.rows),
})
/** The process diagram and the history. */
export const process: Section = { type: 'process' }
export const notes = (...lines: Note[]): Section => ({ type: 'notes', notes: lines })
export const only = (condition: Condition, section: Section): Section => ({
  ...section,
  only: condition,
})

/** The message, then the fields that must not be empty, in the order of the test. */
export type Check = readonly [message: string, ...fields: string[]]

/** What a field starts with on a page, whatever the record holds. It never replaces what the user chose. */
export type Start = 'me' | 'my department' | 'now' | 'empty'

export interface Page {
  /** What the banner says after the kind's name, when it is not the usual text of that page. */
  banner?: string
  sheet: readonly Section[]
}

export interface Saving {
  /** The names of the saved fields exactly as the server gets them, a trailing comma included. */
  saves?: string
  checks?: readonly Check[]
  starts?: Readonly<Record<string, Start>>
}

export interface TaskPage extends Page, Saving {
  role: Exclude<PermitRole, 'fqr'>
  /** The number behind the kind's form name; none for the approvers. */
  form: '' | '2' | '3' | '4' | '5'
  /** The end of the page's name: `zypdb` + the kind's code + this. */
  page: 'jhra' | 'jhrb' | 'jhr' | 'hy' | 'zst' | 'ys'
  badge: string
  /** Shown beneath "通过" and "驳回" while "通过" is chosen. */
  pass?: readonly Section[]
  /** Whether the comment of a pass is typed; `required` refuses an empty one, that of a reject too. */
  comment?: 'free' | 'required'
}

export interface PermitKind {
  code: string
  name: string
  /** The name in the headers of its pages, when it is shorter there. */
  shortName?: string
  /** The name in the banners, when it is longer there. */
  bannerName?: string
  table: string
  /** The base of the form names that tasks carry. */
  form: string
  report: { id: string; refresh: string }
  fields: Readonly<Record<string, Field>>
  create: Page &
    Saving & {
      /** A new permit carries an empty `tableId` in place of none. */
      sendsTableId?: boolean
    }
  application: Page & { saves: string }
  view: Page
  /** In the order in which a permit goes through them. */
  tasks: readonly TaskPage[]
  done: Page & {
    /** Its conditions look at the role in which the user handled the task; else all see the same. */
    differsByRole?: boolean
  }
}

/** A kind as its file tells it, without what follows from the rest. */
type KindFile = Omit<PermitKind, 'view'> & {
  /** Its sheet is the application's, read-only, with the process beneath, unless told. */
  view?: Partial<Page>
}

export const defineKind = (kind: KindFile): PermitKind => ({
  ...kind,
  view: { sheet: [...kind.application.sheet.map(locked), process], ...kind.view },
  create: { checks: checksOfMarks(kind), ...kind.create },
  fields: { ...facts, ...kind.fields },
})

const locked = (section: Section): Section =>
  section.type === 'card'
    ? { ...section, rows: section.rows.map((row) => ({ ...row, access: 'show' })) }
    : section

/** On a new permit the red mark means it: one message for all, and one for each that depends on a flag. */
function checksOfMarks({ create, fields }: KindFile): Check[] {
  const marked = create.sheet
    .flatMap((section) => (section.type === 'card' ? section.rows : []))
    .flatMap(({ field, mark }) => (mark ? [field] : []))
  const dependent = marked.filter((field) => fields[field]?.when)
  return [
    ['必填项不可为空', ...marked.filter((field) => !dependent.includes(field))],
    ...dependent.map((field): Check => [`${plainLabel(fields[field]!)}不可为空`, field]),
  ]
}

/** A label without what stands in brackets. */
const plainLabel = ({ label }: Field) => label.replace(/\(.*?\)/g, '')

/** "a,b," and "a,b" alike. */
export const namesOf = (list: string): string[] => list.split(',').filter(Boolean)

export const fieldsOf = <Name extends Input['input']>(
  kind: PermitKind,
  input: Name,
): [string, InputOf<Name>][] =>
  Object.entries(kind.fields).filter(
    (entry): entry is [string, InputOf<Name>] => entry[1].input === input,
  )

export const companionOf = (key: string, field: Field): string => field.shownBy ?? `${key}RealName`

/** The database column of an opinion field: `safetyOpinion` is written as `safety_opinion`. */
const columnOf = (key: string): string =>
  key.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`)

export const pageNames = (kind: PermitKind) => ({
  create: `zypdb${kind.code}fqr`,
  application: `zypsqinfo${kind.code}`,
  view: `zypsqlook${kind.code}`,
  done: `zypyibinfo${kind.code}`,
  task: (task: TaskPage) => `zypdb${kind.code}${task.page}`,
})

export interface PermitNode {
  key: string
  name: string
  role: PermitRole
  /** The form name that opens the node's page. */
  form: string
  /** The record's field that keeps the node's comment, and its column. */
  opinion?: { field: string; column: string }
}

const nodeNames: Record<PermitRole, string> = {
  fqr: '发起人',
  jhr1: '监护人确认',
  jhr2: '属地监护人确认',
  hy: '分析化验',
  zst: '审批',
  ys: '验收',
}

/** The way of a permit: every task page is a node, the approvers' page one for each opinion column. */
export function nodesOf(kind: PermitKind): PermitNode[] {
  return kind.tasks.flatMap((task): PermitNode[] => {
    const { role } = task
    const form = kind.form + task.form
    if (role !== 'zst') return [{ key: form, name: nodeNames[role], role, form }]
    return fieldsOf(kind, 'opinion').map(([field, { label }]) => ({
      key: `${form}_${field}`,
      name: `${label.replace(/\(.*?\)|意见/g, '')}审批`,
      role,
      form,
      opinion: { field, column: columnOf(field) },
    }))
  })
}
