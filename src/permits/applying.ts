import { atMost } from '@/shell/atMost'
import { http } from '@/shell/http'
import type { Step } from '@/ui/useSubmit'
import { findApplication, findHandled } from './myPermits'
import type { PermitQuery } from './permitPages'
import { apply, findFirstNode } from './requests'
import { applicationStatus } from './states'

/** Who would get the permit first as it is stored now: the last of these users, if the server tells any. */
export async function findFirst(query: Partial<PermitQuery>, tableName: string) {
  const { procdefid: procDefId, tableid: tableId } = query
  const asked = { procDefId, tableId, tableName }
  const answer = await http.get(findFirstNode, asked).catch(() => undefined)
  return answer?.success ? answer.result?.users?.at(-1) : undefined
}

/** Nobody waits longer for what a submit can do without. */
const patience = 10_000

/** Sends a permit from its applicant to the first hands; where nobody knows them, the process decides. */
export function applying(query: Partial<PermitQuery>, tableName: string): Step[] {
  let assignees = ''
  const find: Step = async () => {
    assignees = (await atMost(patience, findFirst(query, tableName)))?.username ?? ''
    return { success: true }
  }
  const send: Step = () =>
    http.post(apply, {
      procDefId: query.procdefid,
      id: query.zypid,
      title: query.zyptittle ?? '',
      assignees,
      firstGateway: !assignees,
    })
  return [find, send]
}

/** Whether the permit has left its applicant. One that was sent back is then a task that he has done. */
export async function isApplied({ zypid, shituno }: Partial<PermitQuery>) {
  if (shituno) return Boolean(await findHandled(zypid))
  return (await findApplication(zypid))?.status === applicationStatus.underWay
}
