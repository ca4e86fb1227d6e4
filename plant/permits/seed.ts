/*
 * Fills the plant with practice permits by playing each one through the workflow's own calls. For
 * every kind, seedPermits runs a list of stories, and each story drives a new PracticePermit
 * through sending, passing, rejecting or withdrawing. People, texts and waiting times follow from
 * a turn number rather than from chance. The permits share one clock, because each constructor
 * points workflow.now at its own time; they must therefore run one after another, and the real
 * clock is put back at the end.
 */
import {
  nobody,
  readNames,
  writeAnalyses,
  writeMeasures,
  type Measure,
} from '../../src/permits/codecs.ts'
import type { Values } from '../../src/permits/field.ts'
import { kinds } from '../../src/permits/kinds/index.ts'
import { followingFrom } from '../../src/permits/values.ts'
import type { PermitKind } from '../../src/permits/kind.ts'
import { dateTime, day, minute } from '../dates.ts'
import type { Person } from '../people.ts'
import type { Plant } from '../plant.ts'
import { applicants, approvals, cast, jobs, readings, refusals, usualTexts } from './jobs.ts'
import { nodesOf } from './nodes.ts'
import { toApplicant, type Application, type Workflow } from './workflow.ts'

/** Minutes between two hands. */
const waits = [35, 110, 12, 95, 140, 25]

/** Permits of every kind in every state; each has come there through real hands. */
export function seedPermits(plant: Plant, workflow: Workflow): void {
  // Kept for two reasons: later permits are dated from the real present although workflow.now by
  // then follows an earlier permit, and the clock is restored from it after the loops.
  const present = workflow.now
  for (const [place, kind] of kinds.entries()) {
    const nodes = nodesOf(kind)
    // With six nodes this makes twelve stories. Turn 0 stays a draft, turns 1 to 3 are rejected or
    // withdrawn, turns 4 to 9 stop at each node in turn, turn 10 passes them all, and turn 11 does
    // so after a rejection and a second send.
    const stories: ((permit: PracticePermit) => void)[] = [
      () => {},
      (permit) => permit.send().pass(2).reject(toApplicant.key),
      (permit) =>
        permit
          .send()
          .pass(nodes.length - 2)
          .reject(nodes[0]!.key),
      (permit) => permit.send().pass(1).withdraw('作业计划调整，改期进行。'),
      ...nodes.map((_, passed) => (permit: PracticePermit) => permit.send().pass(passed)),
      (permit) => permit.send().pass(nodes.length),
      (permit) => permit.send().pass(1).reject(toApplicant.key).send().pass(nodes.length),
    ]
    for (const [turn, story] of stories.entries()) {
      // Turn 0 begins one and a half days ago, turn 11 twelve and a half.
      const begun = present() - (turn + 1.5) * day
      // Now and then somebody is in a hurry and fills in half of the sheet.
      const saves = readNames(kind.create.saves)
      // slice drops the fraction, so seven names leave three.
      const names = turn === 9 ? saves.slice(0, saves.length / 2) : saves
      // Adding the place shifts the choices, so the same story uses other people and jobs for the
      // next kind.
      story(new PracticePermit(plant, workflow, kind, names, place + turn, begun))
    }
  }
  workflow.now = present
}

/** The next moment at which offices are open. */
function inOfficeHours(time: number): number {
  // Times from 8:00 up to 18:00 stay as they are. Evening moves to the next morning and early
  // hours to the same morning, with half the minutes kept: 19:40 becomes 8:25 the next day.
  const moment = new Date(time)
  const hour = moment.getHours()
  if (hour >= 8 && hour < 18) return time
  if (hour >= 18) moment.setDate(moment.getDate() + 1)
  return moment.setHours(8, 5 + moment.getMinutes() / 2)
}

class PracticePermit {
  private readonly application: Application
  private time: number
  private actions = 0

  constructor(
    plant: Plant,
    private readonly workflow: Workflow,
    private readonly kind: PermitKind,
    names: string[],
    private readonly turn: number,
    begun: number,
  ) {
    this.time = inOfficeHours(begun)
    // The clock has to be in place before the draft is made, so that the workflow reads this
    // permit's time.
    workflow.now = () => this.time
    const applicant = plant.person(this.pick(applicants))!
    this.application = workflow.draft(applicant, kind, this.filled(names, applicant))
  }

  send(): this {
    this.wait()
    const { applicant, id } = this.application
    // A permit sent back to its applicant has a task to apply with; a fresh draft goes by its own
    // id.
    const task = this.workflow.taskOf(this.application)
    this.workflow.apply(applicant, task?.id ?? id)
    return this
  }

  pass(times: number): this {
    // The comment is picked before decide raises the action count.
    for (let passed = 0; passed < times; passed++)
      this.decide('pass', this.pick(approvals, this.actions))
    return this
  }

  reject(target: string): this {
    this.decide('reject', this.pick(refusals), target)
    return this
  }

  withdraw(reason: string): void {
    this.wait()
    this.workflow.withdraw(this.application.applicant, this.application.id, reason)
  }

  /** As the phone does it: the role's fields, the decision, the opinion. */
  private decide(decision: 'pass' | 'reject', comment: string, target = ''): void {
    this.wait()
    const { record } = this.application
    // A task must be open here, so a story may not pass more often than there are nodes left.
    const { id, node, handlers } = this.workflow.taskOf(this.application)!
    // Acceptance waits until 18:00 on the planned day, an hour after the planned end. The maximum
    // keeps the clock from running backwards.
    if (node.role === 'ys') this.time = Math.max(this.time, this.planned(18))
    const me = this.pick(handlers)
    const saves = this.kind.tasks.find(({ role }) => role === node.role)?.saves
    const answer = { comment, priority: this.turn % 3 }
    if (decision === 'reject') this.workflow.reject(me, id, target, answer)
    else {
      // A rejection saves none of the role's fields.
      if (saves) this.workflow.edit(me, record, this.filled(readNames(saves), me))
      this.workflow.pass(me, id, answer)
    }
    if (node.opinion) this.workflow.writeOpinion(me, record, node.opinion.column, comment)
  }

  /** A save of these fields as this person would make it. */
  private filled(names: string[], me: Person): Values {
    const values: Record<string, unknown> = { ...this.application?.record.values }
    // Values already in the record are kept, even empty strings, so a second round fills only
    // gaps. Keys are worked through in order, and a choice can depend on those before it.
    for (const key of names) values[key] ??= this.valueOf(key, me, values)
    // The whole record is sent along, but filedNames limits the save to the names asked for.
    return { ...values, filedNames: names.join() }
  }

  private valueOf(key: string, me: Person, values: Values): unknown {
    const field = this.kind.fields[key]!
    // The empty job lets a kind without practice texts work too.
    const text = this.pick(jobs[this.kind.code] ?? [{}])[key] ?? usualTexts[key]
    const people = cast[key] ?? [me.username]
    switch (field.input) {
      case 'flag':
        return text ?? field.start
      case 'fixed':
        return field.text
      case 'person':
        return this.pick(people)
      case 'people': {
        // The set keeps a single name when both picks fall on the same person. From the three
        // names of workerPerson, turn 2 takes chen_jie and wuxiaojun.
        const names = [...new Set([this.pick(people), this.pick(people, 1)])].join(',')
        // Some phones end the list with a comma, some do not.
        return this.turn % 2 ? names : `${names},`
      }
      case 'department':
        return text ?? me.departId
      case 'time':
        return this.timeOf(key)
      case 'choice':
        return (
          text ?? followingFrom(this.kind, values, Object.keys(values))[key] ?? field.options[0]!.id
        )
      case 'measures':
        return this.measures(field.stored, me)
      case 'analyses':
        return writeAnalyses(
          (readings[this.kind.code] ?? []).map((reading, index) => ({
            id: index + 1,
            ...Object.assign(
              {},
              ...field.columns.map((column) => {
                if (column.input === 'time') return { [column.key]: dateTime(this.time) }
                // The row number selects the option: the first reading gets the first one.
                if (column.input === 'choice')
                  return { [column.key]: column.options?.[index] ?? '' }
                if (column.input === 'person')
                  return { [column.key]: me.username, [column.nameKey!]: me.realname }
                return { [column.key]: reading[column.key] ?? '' }
              }),
            ),
          })),
        )
      case 'computed':
        return field.value()
      default:
        return text ?? ''
    }
  }

  private timeOf(key: string): string {
    if (key === 'acceptTime') return dateTime(this.time)
    return dateTime(this.planned(key === 'endTime' ? 17 : 9))
  }

  /** That hour on the day for which the work is planned. */
  private planned(hour: number): number {
    // While the draft is being filled there is no application yet, so the current time stands in.
    // Later the creation time keeps the planned day fixed however far the clock has moved.
    const workday = new Date((this.application?.createdAt ?? this.time) + 3 * day)
    return workday.setHours(hour, 0, 0, 0)
  }

  private measures(count: number, me: Person): string {
    const rows = Array.from({ length: count }, (_, index): Measure => {
      // Exactly one measure stays unticked: on turn 5 with four measures, the one at index 1.
      const ticked = index !== this.turn % count
      return {
        personid: ticked ? me.username : '',
        personname: ticked ? me.realname : nobody,
        option: ticked,
      }
    })
    // Older phones left a "_" in a username as it was.
    return this.turn % 2 ? rows.map((row) => JSON.stringify(row)).join('_') : writeMeasures(rows)
  }

  private pick<Item>(items: readonly Item[], further = 0): Item {
    // The index wraps around, so lists may have different lengths, but an empty one yields
    // undefined despite the type.
    return items[(this.turn + further) % items.length]!
  }

  private wait(): void {
    // On turn 2 the first wait is 12 minutes and the second 95, before office hours are applied.
    this.time = inOfficeHours(this.time + this.pick(waits, this.actions++) * minute)
  }
}
