import { open } from '@/shell/navigation'
import { scanCode } from '@/ui/scanCode'

export type { CheckQuery } from './checklist'

/** Scans the code of a risk point and opens a round there. */
export async function startPatrol(query: { taskid?: string } = {}) {
  const fengxianid = await scanCode()
  if (fengxianid !== undefined) await open('patrolRound', { fengxianid, ...query })
}
