import { open } from '@/shell/navigation'
import { scanCode } from '@/ui/scanCode'
import type { RoundQuery } from './log'

/** Scans the code of a risk point and shows its patrol, usually on top of the page that asks for it. */
export async function startPatrol(
  query: { taskid?: string } = {},
  show: (page: 'patrolRound', query: Partial<RoundQuery>) => Promise<unknown> = open,
) {
  const fengxianid = await scanCode()
  // A code that says nothing leads there too: the page tells, and offers another scan.
  if (fengxianid !== undefined) await show('patrolRound', { fengxianid, ...query })
}
