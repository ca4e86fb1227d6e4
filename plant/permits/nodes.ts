import type { Field, InputOf } from '../../src/permits/field.ts'
import type { PermitKind, PermitRole } from '../../src/permits/kind.ts'
import { formOf } from '../../src/permits/permitPages.ts'

export interface PermitNode {
  key: string
  name: string
  role: PermitRole
  /** The form name that opens the node's page. */
  form: string
  /** The record's field that keeps the node's comment, and its column. */
  opinion?: { field: string; column: string }
}

const names: Record<PermitRole, string> = {
  fqr: '发起申请',
  jhr1: '监护人确认',
  jhr2: '属地监护人确认',
  hy: '分析化验',
  zst: '审批',
  ys: '验收',
}

/** The first node, where the applicant fills in the permit, and to which it comes back. */
export function firstNode(kind: PermitKind): PermitNode {
  const form = formOf(kind, 'fqr')
  return { key: form, name: names.fqr, role: 'fqr', form }
}

/** What follows the application: every task page is a node, the approvers' page one for each opinion. */
export function nodesOf(kind: PermitKind): PermitNode[] {
  return kind.tasks.flatMap((task): PermitNode[] => {
    const { role } = task
    const form = formOf(kind, role)
    if (role !== 'zst') return [{ key: form, name: names[role], role, form }]
    return fieldsOf(kind, 'opinion').map(([field, { label }]) => ({
      key: `${form}_${field}`,
      name: `${label.replace(/\(.*?\)|意见/g, '')}${names.zst}`,
      role,
      form,
      opinion: { field, column: columnOf(field) },
    }))
  })
}

export const roadOf = (kind: PermitKind): PermitNode[] => [firstNode(kind), ...nodesOf(kind)]

export const fieldsOf = <Name extends Field['input']>(
  kind: PermitKind,
  input: Name,
): [string, InputOf<Name>][] =>
  Object.entries(kind.fields).filter(
    (entry): entry is [string, InputOf<Name>] => entry[1].input === input,
  )

/** The database column of an opinion field: `safetyOpinion` is written as `safety_opinion`. */
const columnOf = (key: string): string =>
  key.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`)
