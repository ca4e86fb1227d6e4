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
  | { input: 'text'; keyboard?: 'decimal' }
  | { input: 'area' }
  | { input: 'fixed'; text: string }
  | { input: 'person' }
  | { input: 'people' }
  | { input: 'department' }
  /** A department of which the record keeps the name alone; a unit outside the plant can be typed. */
  | { input: 'unit' }
  /** `from`: the field of an earlier time, at which the choice starts. */
  | { input: 'time'; from?: string }
  | {
      input: 'choice'
      options: readonly Option[]
      /** The id that stands for "not chosen" and counts as empty. */
      none?: number | ''
    }
  | { input: 'hazards'; options: readonly Option[] }
  | { input: 'measures'; rows: readonly string[]; stored: number }
  | {
      input: 'analyses'
      /** In the order in which a row is stored; its serial number comes by itself. */
      columns: readonly AnalysisColumn[]
      /** Keys in the order of the entry form, when it is not that of the columns. */
      entry?: readonly string[]
      /** The question before a row is deleted; `{name}` is that of the row. */
      removal: string
    }
  | { input: 'opinion' }
  | { input: 'state'; options: readonly State[] }
  | { input: 'computed'; value: () => unknown }

interface FieldOptions {
  /** The flag that must be on for the field to be shown and checked. */
  when?: string
  /** Where the record keeps the text shown for a person or department: the key + "RealName" unless named here. */
  shownBy?: string
  /** What else changes with the field, each time it does and when the record arrives. */
  sets?: (value: unknown) => Values
}

export type Field = { label: string } & FieldOptions & Input
export type InputOf<Name extends Input['input']> = Field & { input: Name }

/** A label without what stands in brackets. */
export const plainLabel = ({ label }: Field): string => label.replace(/\(.*?\)/g, '')

/** The key under which a record keeps the text shown for a person or department. */
export const companionOf = (key: string, field: Field): string =>
  field.input === 'unit' ? key : (field.shownBy ?? `${key}RealName`)

export const flag = (label: string, start: 0 | 1): Field => ({ label, input: 'flag', start })
/** One line. */
export const text = (label: string): Field => ({ label, input: 'text' })
/** One line for a number such as 12.5; "5-8" is an answer too. */
export const decimal = (label: string, more?: FieldOptions): Field => ({
  label,
  input: 'text',
  keyboard: 'decimal',
  ...more,
})
/** Several lines. */
export const area = (label: string): Field => ({ label, input: 'area' })
/** The same in every permit of the kind. */
export const fixed = (label: string, content: string): Field => ({
  label,
  input: 'fixed',
  text: content,
})
export const person = (label: string, more?: FieldOptions): Field => ({
  label,
  input: 'person',
  ...more,
})
export const people = (label: string, more?: FieldOptions): Field => ({
  label,
  input: 'people',
  ...more,
})
export const department = (label: string, more?: FieldOptions): Field => ({
  label,
  input: 'department',
  ...more,
})
export const unit = (label: string): Field => ({ label, input: 'unit' })
export const time = (label: string, from?: string): Field => ({ label, input: 'time', from })
export const choice = (
  label: string,
  options: readonly Option[],
  more?: Pick<InputOf<'choice'>, 'none'>,
): Field => ({ label, input: 'choice', options, ...more })
/** What an approver says. The order of these fields is the order in which a permit is approved. */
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

/** Options numbered from 1. */
export const numbered = (names: readonly string[]): Option[] =>
  names.map((name, index) => ({ id: index + 1, name }))

/** Fields that every kind has although no record stores them; the page fills them in. */
export const facts = {
  applicationStatus: { label: '审批状态', input: 'state', options: statuses },
  applicationResult: { label: '审批结果', input: 'state', options: results },
  firstApprover: { label: '第一节点审批人', input: 'text' },
} satisfies Record<string, Field>
