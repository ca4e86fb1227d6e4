import { scanCode } from '@/ui/scanCode'
import { open } from '@/shell/navigation'

/** Scans the code of a risk point and opens its patrol. */
export async function startPatrol(query: { taskid?: string } = {}) {
  const fengxianid = await scanCode()
  if (fengxianid) await open('xunjianryxc', { fengxianid, ...query })
}
