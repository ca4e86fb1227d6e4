import { readNames } from '../../src/permits/codecs.ts'
import { companionOf, type Values } from '../../src/permits/field.ts'
import type { PermitKind } from '../../src/permits/kind.ts'
import type { Person } from '../people.ts'
import { refuse, type Plant } from '../plant.ts'
import { fieldsOf } from './nodes.ts'

export interface PermitRecord {
  id: string
  kind: PermitKind
  createdBy: Person
  values: Record<string, unknown>
}

/** Every field that the record of a kind keeps, in the order in which they are filled in. */
export function storedFields(kind: PermitKind): string[] {
  const opinions = fieldsOf(kind, 'opinion').map(([key]) => key)
  const filled = kind.tasks.flatMap(({ role, saves }) =>
    role === 'zst' ? opinions : readNames(saves),
  )
  return [...new Set([...readNames(kind.create.saves), ...filled])]
}

/** The values that a save names in `filedNames`, when its sender may write each of them. */
export function namedValues(kind: PermitKind, sent: Values, allowed: string[]): Values {
  const stored = storedFields(kind)
  const names = readNames(sent.filedNames)
  if (!names.length) refuse('没有要保存的字段')
  return Object.fromEntries(
    names.map((name) => {
      if (!stored.includes(name)) refuse(`${kind.name}没有字段 ${name}`)
      if (!allowed.includes(name)) refuse(`当前环节不能修改${kind.fields[name]!.label}`)
      const value = sent[name] ?? ''
      if (typeof value === 'object') refuse(`字段 ${name} 格式错误`)
      return [name, value]
    }),
  )
}

/** The names of persons in the form in which their usernames are stored: "a,b," or "a,b". */
function realnames(plant: Plant, usernames: string): string {
  return usernames.replace(/[^,]+/g, (username) => plant.nameOf(username))
}

/** The record as the phone gets it: ids stay, the names to show stand beside them. */
export function recordAnswer(plant: Plant, { id, kind, createdBy, values }: PermitRecord) {
  const answer: Record<string, unknown> = {
    id,
    createBy: createdBy.username,
    createByDept: plant.departmentOf(createdBy)?.name,
    ...values,
  }
  for (const [key, field] of Object.entries(kind.fields)) {
    const value = values[key]
    if (typeof value !== 'string' || !value) continue
    if (field.input === 'person') answer[companionOf(key, field)] = plant.person(value)?.realname
    if (field.input === 'people') answer[companionOf(key, field)] = realnames(plant, value)
    if (field.input === 'department')
      answer[companionOf(key, field)] = plant.department(value)?.name
  }
  return answer
}
