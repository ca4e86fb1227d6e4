import { displayName } from '@/directory'
import type { HistoryStep } from './requests'

export const handlersOf = ({ assignees }: HistoryStep): string =>
  (assignees ?? []).map(displayName).join('、')

/**
 * The step that sent the permit back to where it is now. Servers tell the steps in different orders, and a
 * reject only in words.
 */
export function returnedBy(steps: readonly HistoryStep[]): HistoryStep | undefined {
  const ended = steps.filter(({ endTime }) => endTime)
  const [last] = ended.sort((one, other) => other.endTime!.localeCompare(one.endTime!))
  return last?.deleteReason?.includes('驳回') ? last : undefined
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
