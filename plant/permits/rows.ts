/*
 * Shapes permit kinds, applications and workflow steps into flat rows. The pieces build on each
 * other: permitOf supplies the identifying columns for applications and steps, stepRow extends it
 * for open and finished tasks, and endingOf adds the outcome to finished tasks and the history.
 * Details that do not exist yet, such as an end time, are given as null.
 */
import type { PermitKind } from '../../src/permits/kind.ts'
import { kinds } from '../../src/permits/kinds/index.ts'
import { applicationStatus } from '../../src/permits/states.ts'
import { dateTime, daysAgo } from '../dates.ts'
import type { Person } from '../people.ts'
import { nodesOf } from './nodes.ts'
import type { Application, Step } from './workflow.ts'

const formRoute = (form: string) => `@/views/qelv_kmrt/activiti/form/${form}`

/**
 * The kind's position in the list is part of the id, so reordering kinds changes it:
 * act_biz_digging at position 6 gives digging:8:47566. The lookup is by identity and needs the
 * very object from kinds.
 */
export const processDefinition = (kind: PermitKind) =>
  `${kind.table.replace('act_biz_', '')}:8:475${kinds.indexOf(kind)}6`

export const userRows = (people: Person[]) =>
  people.map(({ username, realname }) => ({ username, realname }))

/**
 * Every third template, at index 2, 5 and so on, has no update time.
 */
export const templateRow = (kind: PermitKind, index: number) => ({
  id: processDefinition(kind),
  businessTable: kind.table,
  routeName: formRoute(`${kind.form}1`),
  name: kind.name,
  description: `${kind.name}的申请、审批与验收，共${nodesOf(kind).length}个环节`,
  version: 8 - index,
  status: 1,
  createTime: daysAgo(400 - index),
  updateTime: index % 3 === 2 ? null : daysAgo(30 + index * 9),
})

const permitOf = ({ record }: Application) => ({
  tableId: record.id,
  tableName: record.kind.table,
  procDefId: processDefinition(record.kind),
  processName: record.kind.name,
})

/**
 * Without a current task the route leads to the kind's first form, and the task name is filled
 * only once the application has ended.
 */
export const applicationRow = (application: Application, task: Step | undefined) => ({
  ...permitOf(application),
  id: application.id,
  procInstId: application.processId ?? null,
  routeName: formRoute(task?.node.form ?? `${application.record.kind.form}1`),
  title: application.title,
  currTaskName: task?.node.name ?? (application.status === applicationStatus.ended ? '结束' : null),
  createTime: dateTime(application.createdAt),
  applyTime: application.appliedAt ? dateTime(application.appliedAt) : null,
  status: application.status,
  result: application.result,
})

const stepRow = (step: Step) => ({
  ...permitOf(step.application),
  id: step.id,
  procInstId: step.processId,
  routeName: formRoute(step.node.form),
  key: step.node.key,
  name: step.node.name,
  owner: step.from?.realname ?? null,
  applyer: step.application.applicant.realname,
  priority: step.priority,
  createTime: dateTime(step.createdAt),
})

/**
 * This is the column name, the form that writeOpinion is called with in the seed, not the field
 * key.
 */
export const taskRow = (step: Step) => ({
  ...stepRow(step),
  opinion: step.node.opinion?.column ?? null,
  isSuspended: false,
})

const endingOf = ({ createdAt, ended }: Step) => ({
  deleteReason: ended?.action ?? null,
  comment: ended?.comment ?? null,
  duration: ended ? ended.at - createdAt : null,
})

export const doneRow = (step: Step) => ({ ...stepRow(step), ...endingOf(step) })

/**
 * A step that nobody has ended lists all its possible handlers; otherwise just the person who
 * ended it.
 */
export const historyRow = (step: Step) => ({
  ...endingOf(step),
  name: step.node.name,
  assignees: userRows(step.ended?.by ? [step.ended.by] : step.handlers),
  createTime: dateTime(step.createdAt),
  endTime: step.ended ? dateTime(step.ended.at) : null,
})
