/*
 * Judges the end of a period of work against the start that its field names and against the
 * present time, giving a text only for a problem.
 */
import { serverTime } from '@/shell/serverTime'
import { dateAt } from '@/ui/dateText'
import type { Values } from './field'
import type { PermitKind } from './kind'

/** What is odd about the end of the work, if anything. */
export function timeProblem({ fields }: PermitKind, key: string, values: Values) {
  const field = fields[key]
  const end = values[key]
  if (field?.input !== 'time' || !field.from || !end) return undefined
  const start = values[field.from]
  if (start && String(end) <= String(start)) return '结束时间不晚于开始时间'
  // Without a server time the device's clock decides.
  return String(end) < dateAt(serverTime() || Date.now()) ? '作业时间已过' : undefined
}
