import { readHazards, readMeasures, readNames, writeMeasures, writeNames } from './codecs'
import { companionOf, plainLabel, type Field, type Values } from './field'
import type { PermitKind } from './kind'

/** Only these are empty: 0 is a reading. */
export const isEmpty = (value: unknown) => value === undefined || value === null || value === ''

const textOf = (value: unknown) => String(value ?? '')

export function isOn(kind: PermitKind, key: string, values: Values): boolean {
  const field = kind.fields[key]
  if (field?.input !== 'flag') return false
  return field.start ? Number(values[key] ?? 1) !== 0 : Number(values[key]) === 1
}

/** A field with a condition belongs to the permit only while that flag is on. */
export function applies(kind: PermitKind, key: string, values: Values): boolean {
  const when = kind.fields[key]?.when
  return !when || isOn(kind, when, values)
}

/** What a save sends for a field. */
export function valueOf(kind: PermitKind, key: string, values: Values): unknown {
  const field = kind.fields[key]
  const value = values[key]
  switch (field?.input) {
    case 'flag':
      return isOn(kind, key, values) ? 1 : 0
    case 'people':
      return writeNames(readNames(value))
    case 'choice':
      return isEmpty(value) ? (field.none ?? '') : value
    case 'measures':
      return writeMeasures(readMeasures(value, field.stored))
    case 'computed':
      return field.value()
    default:
      return value ?? ''
  }
}

/** The display names of several people. Where the two lists match, who has none is there by his username. */
export function namesOf(usernames: unknown, realnames: unknown): string[] {
  const cut = (list: unknown) => textOf(list).replace(/,$/, '').split(',')
  const [users, names] = [cut(usernames), cut(realnames)]
  if (!names.some(Boolean)) return users.filter(Boolean)
  const match = users.length === names.length
  return names.map((name, place) => name || (match && users[place]) || '').filter(Boolean)
}

/** What a field reads on the screen, "" when it holds nothing. */
export function readable(kind: PermitKind, key: string, values: Values): string {
  const field = kind.fields[key]
  if (!field) return ''
  const value = valueOf(kind, key, values)
  switch (field.input) {
    case 'flag':
      return value === 1 ? '是' : '否'
    case 'person':
      return readNames(values[companionOf(key, field)] || value).join('、')
    case 'people':
      return namesOf(values[key], values[companionOf(key, field)]).join('、')
    case 'department':
    case 'unit':
      return textOf(values[companionOf(key, field)])
    case 'choice':
    case 'state':
      return field.options.find(({ id }) => String(id) === String(value))?.name ?? ''
    case 'hazards':
      return readHazards(value, field.options)
        .map(({ name }) => name)
        .join('、')
    default:
      return textOf(value)
  }
}

/** What was changed, by the names that the user knows; of a list its name is enough. */
export function inWords(kind: PermitKind, edits: Values): Record<string, unknown> {
  const changed = Object.entries(kind.fields).filter(([key]) => key in edits)
  return Object.fromEntries(
    changed.map(([key, field]) => {
      const isList = field.input === 'measures' || field.input === 'analyses'
      return [plainLabel(field), isList ? [edits[key]] : readable(kind, key, edits)]
    }),
  )
}

/** Whether a required field still has nothing in it. */
export function isMissing(kind: PermitKind, key: string, values: Values): boolean {
  const field = kind.fields[key]
  const value = valueOf(kind, key, values)
  return isEmpty(value) || (field?.input === 'choice' && String(value) === String(field.none))
}

/** What the values of these fields set in others. */
export const followingFrom = (kind: PermitKind, values: Values, keys: readonly string[]): Values =>
  Object.assign({}, ...keys.map((key) => kind.fields[key]?.sets?.(values[key])))

/** The placeholder of a field that can be changed. */
export function hintOf(field: Field): string {
  const label = plainLabel(field)
  switch (field.input) {
    case 'person':
    case 'department':
    case 'unit':
    case 'time':
      return `点击选择${label}`
    case 'people':
      return `点击加号可选择多个${label}`
    case 'hazards':
      return '点击进行选择'
    case 'choice':
      return `请选择${label}`
    case 'area':
      return `${label}输入`
    default:
      return label
  }
}
