/*
 * Holds permit applications and their visits at nodes in two arrays in memory and moves each
 * application along the road that belongs to its permit kind. A step without `ended` is an open
 * task, and an application has at most one. To move on, a method first ends the open step and then
 * enters the next node, because the new step reads from the ended one who sent it. New entries go
 * to the front of both arrays, so a plain `find` meets the latest first. Checks refuse by
 * throwing, and so they stand before the changes.
 */
import { readNames } from '../../src/permits/codecs.ts'
import type { Values } from '../../src/permits/field.ts'
import type { PermitKind, PermitRole } from '../../src/permits/kind.ts'
import { applicationResult, applicationStatus } from '../../src/permits/states.ts'
import type { Person } from '../people.ts'
import { refuse, type Plant } from '../plant.ts'
import { handlersOf } from './handlers.ts'
import { firstNode, roadOf, type PermitNode } from './nodes.ts'
import { namedValues, type PermitRecord } from './records.ts'

/**
 * A new draft has neither `appliedAt` nor `processId`. The first `apply` sets both, a withdrawal
 * leaves them in place, and the next `apply` overwrites them.
 */
export interface Application {
  id: string
  title: string
  record: PermitRecord
  applicant: Person
  status: number
  result: number
  createdAt: number
  appliedAt?: number
  /** Names the present run through the nodes; every new application after a withdrawal is a new one. */
  processId?: string
}

/** One visit of a permit at one node. The open ones are the tasks. */
export interface Step {
  id: string
  application: Application
  processId: string
  node: PermitNode
  /**
   * One task is shared by all of them: whoever acts first ends it for the others.
   */
  handlers: Person[]
  /** Who handed the permit on to this node. */
  from?: Person
  priority: number
  createdAt: number
  /**
   * `by` is missing when the applicant's withdrawal ended the step. Such a step therefore shows up
   * in nobody's `doneBy` and is passed over when `reject` looks for an earlier handler.
   */
  ended?: { at: number; action: string; comment: string; by?: Person }
}

/**
 * Without a `priority` the next step takes over that of the task.
 */
interface Decision {
  comment: string
  priority?: number
}

/**
 * Offered by `targetsOf` in place of the first node. `reject` falls back to `firstNode` when no
 * node on the road has this key.
 */
export const toApplicant = { key: '-1', name: '发起人' }

/** Takes every permit from its draft through the nodes to the end. */
export class Workflow {
  readonly applications: Application[] = []
  readonly steps: Step[] = []
  /** The time that everything is stamped with. */
  now: () => number = Date.now
  /** Hears of every new task. */
  onTask?: (task: Step) => void

  private lastId = 1_830_000_000_000_000_000n

  constructor(private readonly plant: Plant) {}

  /**
   * Record and application get ids of their own: `record` looks up by the first, `apply` and
   * `withdraw` by the second.
   */
  draft(me: Person, kind: PermitKind, sent: Values): Application {
    const values = namedValues(kind, sent, readNames(kind.create.saves))
    const record = { id: this.newId(), kind, createdBy: me, values: { ...values } }
    const application: Application = {
      id: this.newId(),
      title: titleOf(record),
      record,
      applicant: me,
      status: applicationStatus.draft,
      result: applicationResult.none,
      createdAt: this.now(),
    }
    this.applications.unshift(application)
    return application
  }

  /** Writes the named fields: an applicant his own before he sends them, a handler those of his node. */
  edit(me: Person, record: PermitRecord, sent: Values): void {
    const { kind } = record
    const application = this.applicationOf(record)
    const mine = this.tasksOf(me).filter((task) => task.application === application)
    // Both sources add up. Someone who is neither the applicant of an unsent or returned permit
    // nor a handler of its open task ends up with an empty list and is refused.
    const allowed = [
      ...(application.applicant === me && this.isWithApplicant(application)
        ? [kind.application.saves]
        : []),
      ...mine.flatMap(({ node }) => savesOf(kind, node.role)),
    ]
    if (!allowed.length) refuse('当前不能修改该作业票')
    Object.assign(record.values, namedValues(kind, sent, allowed.flatMap(readNames)))
    // The title follows the text only while the permit is with its applicant; what later handlers
    // write leaves it alone.
    if (this.isWithApplicant(application)) application.title = titleOf(record)
  }

  /** Sends a draft, a withdrawn permit or, by the id of his task, one that came back to the applicant. */
  apply(me: Person, id: string, assignees = ''): Application {
    // The id may belong to a step or to an application. An ended step is found here too, and
    // `openTask` then refuses it.
    const returned = this.steps.find((step) => step.id === id)
    const application =
      returned?.application ??
      this.applications.find((one) => one.id === id) ??
      refuse('申请不存在')
    if (application.applicant !== me) refuse('只能提交本人的申请')
    // Resolved before `start`, so that an unknown username cannot leave behind a run that was
    // begun but not sent.
    const chosen = this.named(assignees)
    // A first submission also gets a step at the first node, ended on the next line, so that the
    // history begins with the applicant.
    const step = returned ? this.openTask(me, id) : this.start(application)
    step.ended = { at: this.now(), action: '提交申请', comment: '', by: me }
    application.appliedAt = this.now()
    application.status = applicationStatus.underWay
    application.result = applicationResult.underWay
    this.moveOn(step, chosen)
    return application
  }

  pass(me: Person, taskId: string, { comment, priority }: Decision): void {
    const task = this.openTask(me, taskId)
    // A returned permit has to go through `apply`, which also renews `appliedAt` and sets the
    // result back from rejected to under way.
    if (task.node.role === 'fqr') refuse('请在申请页面提交')
    this.decide(me, task, '通过', comment)
    this.moveOn(task, [], priority)
  }

  /** Back to the applicant or to a node that the permit has passed. */
  reject(
    me: Person,
    taskId: string,
    target: string,
    { comment, priority, assignees = '' }: Decision & { assignees?: string },
  ): void {
    const task = this.openTask(me, taskId)
    const { application, processId } = task
    const place = this.targetsOf(task).find(({ key }) => key === target)
    if (!place) refuse('不能驳回至该环节')
    const { kind } = application.record
    const node = roadOf(kind).find(({ key }) => key === target) ?? firstNode(kind)
    // The latest visit in this run that a person ended. Since `moveOn` advances one node at a
    // time, every target offered has such a visit, and the `!` below relies on that.
    const visit = this.steps.find(
      (step) => step.processId === processId && step.node.key === node.key && step.ended?.by,
    )
    // Must come before `decide`: a refusal after it would leave the task ended with no successor.
    const chosen = this.named(assignees)
    this.decide(me, task, `驳回至${place.name}`, comment)
    // Only the result changes. The status stays under way, so a returned permit can still be
    // withdrawn. Going back to a later node leaves the result as it was.
    if (node.role === 'fqr') application.result = applicationResult.rejected
    this.arrive(application, node, {
      handlers: chosen.length ? chosen : [visit!.ended!.by!],
      from: me,
      priority: priority ?? task.priority,
    })
  }

  withdraw(me: Person, applicationId: string, reason: string): void {
    const application =
      this.applications.find((one) => one.id === applicationId) ?? refuse('申请不存在')
    if (application.applicant !== me) refuse('只能撤回本人的申请')
    if (application.status !== applicationStatus.underWay) refuse('只能撤回处理中的申请')
    const task = this.taskOf(application)
    // Without `by`, since no handler decided anything.
    if (task) task.ended = { at: this.now(), action: '申请人撤回', comment: reason }
    application.status = applicationStatus.withdrawn
    application.result = applicationResult.none
  }

  /** Keeps the comment of a decision in the column that belongs to its node. */
  writeOpinion(me: Person, record: PermitRecord, column: string, comment: string): void {
    // Comes after `pass` or `reject`, because only ended steps count and `decide` empties the
    // field. The latest matching step is taken, and only the person who ended it may write.
    const decided = this.steps.find(
      (step) =>
        step.application.record === record && step.node.opinion?.column === column && step.ended,
    )
    if (!decided) refuse(`不能写入意见 ${column}`)
    if (decided.ended!.by !== me) refuse('只能填写本人的审批意见')
    record.values[decided.node.opinion!.field] = comment
  }

  applicationsOf(person: Person): Application[] {
    // `filter` makes a new array, so sorting does not disturb the stored order. Entries with the
    // same time stay newest first, as the sort is stable.
    return this.applications
      .filter(({ applicant }) => applicant === person)
      .sort((one, other) => other.createdAt - one.createdAt)
  }

  tasksOf(person: Person): Step[] {
    return this.steps
      .filter((step) => !step.ended && step.handlers.includes(person))
      .sort((one, other) => other.createdAt - one.createdAt)
  }

  doneBy(person: Person): Step[] {
    return this.steps
      .filter((step) => step.ended?.by === person)
      .sort((one, other) => other.ended!.at - one.ended!.at)
  }

  /** The steps of one run, the newest first. */
  history(processId: string): Step[] {
    const steps = this.steps.filter((step) => step.processId === processId)
    return steps.length ? steps : refuse('流程不存在')
  }

  /** Where the handler of this task can send the permit back to. */
  targetsOf({ application, node }: Step): { key: string; name: string }[] {
    // With the task at index 3 of the road, `slice(1, 3)` gives the nodes 1 and 2, and the
    // applicant goes in front of them. At index 1 only the applicant is left, at index 0 nothing.
    const road = roadOf(application.record.kind)
    const place = road.findIndex(({ key }) => key === node.key)
    const passed = road.slice(1, place).map(({ key, name }) => ({ key, name }))
    return place ? [toApplicant, ...passed] : []
  }

  taskOf(application: Application): Step | undefined {
    return this.steps.find((step) => step.application === application && !step.ended)
  }

  handlersOf({ record, applicant }: Application, node: PermitNode): Person[] {
    // The bare name is the imported function, not this method. It gets the values as they stand
    // now, including what earlier handlers wrote.
    return handlersOf(this.plant, node, { kind: record.kind, values: record.values, applicant })
  }

  record(kind: PermitKind, id: string): PermitRecord {
    const record = this.applications.find((one) => one.record.id === id)?.record
    // A record of another kind is refused just like an unknown id.
    return record?.kind === kind ? record : refuse('作业票不存在')
  }

  /**
   * Compares by identity, so the record must be the object held here and not a copy of it.
   */
  applicationOf(record: PermitRecord): Application {
    return this.applications.find((one) => one.record === record)!
  }

  private isWithApplicant(application: Application): boolean {
    return isUnsent(application) || this.taskOf(application)?.node.role === 'fqr'
  }

  private openTask(me: Person, id: string): Step {
    const task = this.steps.find((step) => step.id === id) ?? refuse('任务不存在')
    // Asked before `ended`, so a co-handler who comes too late hears that the task is done, while
    // an outsider hears only that it is not his.
    if (!task.handlers.includes(me)) refuse('该任务不是您的待办')
    if (task.ended) refuse('该任务已处理，请勿重复提交')
    return task
  }

  /** Clears the node's opinion of an earlier visit: `writeOpinion` brings the new one, if there is any. */
  private decide(me: Person, task: Step, action: string, comment: string): void {
    task.ended = { at: this.now(), action, comment, by: me }
    const { opinion } = task.node
    if (opinion) task.application.record.values[opinion.field] = ''
  }

  /**
   * One unknown username refuses the whole list.
   */
  private named(usernames: string): Person[] {
    return readNames(usernames).map(
      (name) => this.plant.person(name) ?? refuse(`处理人 ${name} 不存在`),
    )
  }

  private start(application: Application): Step {
    if (!isUnsent(application)) refuse('该申请已提交')
    application.processId = this.newId()
    // `enter` and not `arrive`: `apply` ends this step at once, so `onTask` must not announce it.
    return this.enter(application, firstNode(application.record.kind), {
      handlers: [application.applicant],
      priority: 0,
    })
  }

  /**
   * Expects `step.ended` to be set, as its `by` becomes the `from` of the next step.
   */
  private moveOn(step: Step, chosen: Person[], priority = step.priority): void {
    const { application } = step
    const road = roadOf(application.record.kind)
    // On a road of three nodes, a step at index 2 asks for `road[3]`, which is undefined, and the
    // permit is finished.
    const next = road[road.findIndex(({ key }) => key === step.node.key) + 1]
    if (!next) {
      application.status = applicationStatus.ended
      application.result = applicationResult.passed
      return
    }
    const handlers = chosen.length ? chosen : this.handlersOf(application, next)
    this.arrive(application, next, { handlers, from: step.ended?.by, priority })
  }

  private arrive(...arrival: Parameters<Workflow['enter']>): void {
    const task = this.enter(...arrival)
    // Called once the step is stored, so a listener already finds it among the tasks.
    this.onTask?.(task)
  }

  private enter(
    application: Application,
    node: PermitNode,
    visit: Pick<Step, 'handlers' | 'from' | 'priority'>,
  ): Step {
    const processId = application.processId!
    const step = { id: this.newId(), application, processId, node, createdAt: this.now(), ...visit }
    this.steps.unshift(step)
    return step
  }

  /** Beyond what a JavaScript number can hold, as real ones are. */
  private newId(): string {
    // The first id is 1830000000000004099, the second 1830000000000008198.
    this.lastId += 4099n
    return String(this.lastId)
  }
}

/** What a role may write. One guardian fills in what the other has left open. */
const savesOf = (kind: PermitKind, role: PermitRole): string[] =>
  kind.tasks
    .filter((task) => task.role === role || (isGuardian(task.role) && isGuardian(role)))
    .map(({ saves = '' }) => saves)

const isGuardian = (role: PermitRole) => role === 'jhr1' || role === 'jhr2'

/**
 * A withdrawn permit counts as unsent: it can be edited and applied for again, under a new
 * `processId`.
 */
const isUnsent = ({ status }: Application) =>
  status === applicationStatus.draft || status === applicationStatus.withdrawn

function titleOf({ kind, values }: PermitRecord): string {
  const texts = readNames(kind.create.saves).filter((key) => kind.fields[key]?.input === 'area')
  // `content` comes first, then the area fields in the order of `saves`; the first that is not
  // empty wins. A text of 40 characters is cut to its first 30.
  const subject = ['content', ...texts].map((key) => String(values[key] ?? '')).find(Boolean)
  return subject ? `${kind.name}：${subject.slice(0, 30)}` : kind.name
}
