import {
  isRead,
  noMeasure,
  readAnalyses,
  readMeasures,
  readNames,
  writeAnalyses,
  writeMeasures,
  type Analysis,
  type Measure,
  type Piece,
} from './codecs'
import { companionOf, type AnalysisColumn, type Field, type Values } from './field'
import type { PermitKind, Task } from './kind'
import type { PermitQuery } from './permitPages'
import type { HistoryStep } from './requests'
import { sentFor } from './deciding/sentFor'
import { isBy, isReject, newestFirst, sinceSent, standing } from './sheet/history'

/** What is known of a stored permit beside its record. */
interface Known {
  kind: PermitKind
  /** The task in which it is open now. */
  task?: Task
  query?: Partial<PermitQuery>
  /** Nothing while the server has not told them. */
  steps?: readonly HistoryStep[]
}

/** Texts of times can then be compared. */
const inOneForm = (time: unknown) => String(time ?? '').replace('T', ' ')

/** Whose opinions were given since: an opinion is known by the comment of its step. */
function opinionsGiven(
  { fields }: PermitKind,
  stored: Values,
  since: readonly HistoryStep[],
  column: string | null | undefined,
): string[] {
  const opinions = Object.keys(fields).filter((key) => fields[key]!.input === 'opinion')
  const own = (column ?? '').replace(/_(\w)/g, (_, letter: string) => letter.toUpperCase())
  // The present hand and those after it have still to give theirs, and the first hand gives none.
  const due = opinions.includes(own) ? opinions.indexOf(own) : opinions.length
  const comments = standing(since)
    .slice(0, -1)
    .map(({ comment }) => comment)
  return opinions.slice(0, due).filter((key) => {
    const place = comments.indexOf(String(stored[key]))
    return place >= 0 && comments.splice(place, 1).length
  })
}

/**
 * What was confirmed, measured or said counts for the application that it was made for, but the server may
 * keep all that was there before. `former` is what an earlier round has left; in `current` its places are
 * open again. Most of it carries no time. But every hand writes its part without what no longer counts, so
 * it is enough to know whether that hand has had the permit since the applicant sent it.
 */
export function sortOut(stored: Values, { kind, task, query = {}, steps: told }: Known) {
  const { create, fields, tasks } = kind
  const [applicant = ''] = Object.entries(create.starts ?? {}).find(([, at]) => at === 'me') ?? []
  const steps = newestFirst(told)
  // Somebody may have written and sent it for him.
  const { at, since, before } = sinceSent(steps ?? [], [stored[applicant], stored.createBy])
  const hasHad = (person: unknown) => since.some((step) => step.endTime && isBy(step, person))

  const [first] = tasks
  /** Who only looks sees the part of the first hand. */
  const own = task ?? first
  const wasPassedOn =
    (!task && !steps) ||
    since.some((step) => step.endTime && !isReject(step) && (!task || step.name === since[0]!.name))
  /** The first hand confirms the measures. */
  const isConfirmed = wasPassedOn || own?.role !== first?.role
  /** Whom the hand is to name; its page names some by itself. */
  const named = readNames(own?.saves).filter(
    (key) => !readNames(create.saves).includes(key) && !own?.starts?.[key],
  )

  /** Another app may have carried over what the first hand of an earlier round confirmed. */
  const isFormerGuardian = (person: unknown) =>
    before.some((step) => step.name === since.at(-1)?.name && isBy(step, person)) && !hasHad(person)
  const isFormerTick = (row: Piece<Measure>) =>
    isRead(row) && row.option && (!isConfirmed || isFormerGuardian(row.personid))

  function isFormerReading(row: Analysis, columns: readonly AnalysisColumn[]) {
    const valueOf = (input: string) =>
      row[columns.find((column) => column.input === input)?.key ?? '']
    const time = valueOf('time')
    return time ? inOneForm(time) < inOneForm(at) : !hasHad(valueOf('person'))
  }

  const given = steps && opinionsGiven(kind, stored, since, query.opinion)

  function partsOf(key: string, field: Field): [current: unknown, former: unknown] | undefined {
    const value = stored[key]
    switch (field.input) {
      case 'measures': {
        const rows = readMeasures(value, field.stored)
        const write = (former: boolean) =>
          writeMeasures(rows.map((row) => (isFormerTick(row) === former ? row : noMeasure)))
        return rows.some(isFormerTick) ? [write(false), write(true)] : undefined
      }
      case 'analyses': {
        const isFormer = (row: Piece<Analysis>) =>
          isRead(row) &&
          (steps ? isFormerReading(row, field.columns) : readNames(task?.saves).includes(key))
        const rows = readAnalyses(value)
        const write = (former: boolean) =>
          writeAnalyses(rows.filter((row) => isFormer(row) === former))
        return rows.some(isFormer) ? [write(false), write(true)] : undefined
      }
      case 'opinion':
        return !given || given.includes(key) ? undefined : ['', value]
      case 'person':
      case 'people':
      case 'department':
        return named.includes(key) && !wasPassedOn ? ['', value] : undefined
      default:
        return undefined
    }
  }

  const sent = task && sentFor(query.zypid)
  const current: Record<string, unknown> = {}
  const former: Record<string, unknown> = {}
  for (const [key, field] of Object.entries(fields)) {
    const value = stored[key]
    const parts = value && value !== sent?.[key] ? partsOf(key, field) : undefined
    if (!parts) continue
    const names = companionOf(key, field)
    if (names in stored) [current[names], former[names]] = ['', stored[names]]
    ;[current[key], former[key]] = parts
  }
  return { current: current as Values, former: former as Values }
}
