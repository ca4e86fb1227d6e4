import { http } from '@/shell/http'
import { findRow } from '@/ui/findRow'
import type { Step } from '@/ui/useSubmit'
import { findApplication, findHandled, myApplications } from './lists/myPermits'
import type { PermitQuery } from './permitPages'
import { apply, findFirstNode } from './requests'
import { applicationStatus } from './states'

/** Who would get the permit first as it is stored now: the last of these users. */
export async function findFirst(query: Partial<PermitQuery>, tableName: string) {
  const { procdefid: procDefId, tableid: tableId } = query
  const node = await http.get(findFirstNode, { procDefId, tableId, tableName })
  return { ...node, user: node.result?.users?.at(-1) }
}

/** Sends a permit from its applicant to the first hands. */
export function applying(query: Partial<PermitQuery>, tableName: string) {
  let assignees = ''
  let title = query.zyptittle ?? ''
  /** It depends on what was saved, so the server is asked at the last moment. */
  const find: Step = async () => {
    // One that came back is a task, whose `zyptittle` is the task's name: the title stands in the application.
    const application =
      query.shituno && (await findRow(myApplications, ({ tableId }) => tableId === query.tableid))
    if (application) title = application.title ?? title
    const first = await findFirst(query, tableName)
    assignees = first.user?.username ?? ''
    return first
  }
  const send: Step = () =>
    http.post(apply, {
      procDefId: query.procdefid,
      id: query.zypid,
      title,
      assignees,
      firstGateway: !assignees,
    })
  return {
    steps: [find, send],
    /** Whether the permit is with the next ones. One that came back is a task of the applicant. */
    async arrived() {
      if (query.shituno) return Boolean(await findHandled(query.zypid))
      return (await findApplication(query.zypid))?.status === applicationStatus.underWay
    },
  }
}
