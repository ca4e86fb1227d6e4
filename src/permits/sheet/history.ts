import type { HistoryStep } from '../requests'

/** How a step stands; the server tells a reject only in its own words. */
export function stepState({ endTime, deleteReason }: HistoryStep) {
  if (!endTime) return { text: '待处理', tone: 'open' }
  if (deleteReason?.includes('驳回')) return { text: '已驳回', tone: 'rejected' }
  return { text: '已办理', tone: 'over' }
}

export const handlersOf = ({ assignees }: HistoryStep): string =>
  (assignees ?? []).map(({ realname, username }) => realname || username).join('、')

export const isReject = (step: HistoryStep | undefined) =>
  Boolean(step && stepState(step).tone === 'rejected')

/**
 * The steps in one order, whatever the server's: some tell the open one first and then the oldest. A permit
 * on its way has steps, so an empty history tells nothing.
 */
export function newestFirst(steps?: readonly HistoryStep[]): HistoryStep[] | undefined {
  const ended = ({ endTime }: HistoryStep) => endTime || 'not yet'
  return steps?.length
    ? [...steps].sort((one, other) => ended(other).localeCompare(ended(one)))
    : undefined
}

/** The step that sent the permit back to where it is now; the newest comes first. */
export function returnedBy(steps?: readonly HistoryStep[]): HistoryStep | undefined {
  const last = steps?.find(({ endTime }) => endTime)
  return isReject(last) ? last : undefined
}

export const isBy = ({ assignees }: HistoryStep, username: unknown) =>
  Boolean(assignees?.some((one) => one.username === username))

/** When the applicant last sent the permit, and what has happened since and before, the newest first. */
export function sinceSent(steps: readonly HistoryStep[], applicants: readonly unknown[]) {
  const names = steps.map(({ name }) => name)
  // He may be an approver too. But his own step is the first of all, or one that only a reject leads to.
  const isSending = (step: HistoryStep) => {
    const leadsThere = steps[names.lastIndexOf(step.name) + 1]
    const isOwn = !leadsThere || isReject(leadsThere)
    const isHis = !step.assignees?.length || applicants.some((one) => isBy(step, one))
    return isOwn && isHis && Boolean(step.endTime) && !isReject(step)
  }
  const sending = steps.findIndex(isSending)
  return sending < 0
    ? { at: steps.at(-1)?.createTime, since: steps, before: [] }
    : { at: steps[sending]!.endTime, since: steps.slice(0, sending), before: steps.slice(sending) }
}

/** The steps that still stand: a reject undoes all that was done from the hand on that gets the permit back. */
export function standing(steps: readonly HistoryStep[]): HistoryStep[] {
  const left: HistoryStep[] = []
  for (let place = 0; place < steps.length; place++) {
    const target = isReject(steps[place]) && steps[place - 1]?.name
    const undone = target
      ? steps.findIndex(({ name }, index) => index > place && name === target)
      : -1
    if (undone > 0) place = undone
    else if (steps[place]!.endTime) left.push(steps[place]!)
  }
  return left
}

/** On the applicant's and the done pages the first step may be over; a task is always under way. */
export function stepNumbers(steps: readonly HistoryStep[], ofTask: boolean): string[] {
  const underWay = ofTask || !steps[0]?.endTime
  return steps.map((_, index) =>
    underWay ? (index ? String(index) : '当前流程') : String(index + 1),
  )
}

const units: [name: string, ms: number][] = [
  ['天', 86_400_000],
  ['小时', 3_600_000],
  ['分钟', 60_000],
]

/** "1 小时 0 分钟 5 秒"; seconds are rounded by themselves and can read 60. */
export function formatDuring(ms: number | null | undefined): string | undefined {
  if (ms === undefined || ms === null) return undefined
  let rest = ms
  const parts: string[] = []
  for (const [name, size] of units) {
    const count = Math.floor(rest / size)
    rest -= count * size
    if (count || parts.length) parts.push(`${count} ${name}`)
  }
  return [...parts, `${Math.round(rest / 1000)} 秒`].join(' ')
}
