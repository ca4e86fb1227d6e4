import { http, type HttpError } from '@/shell/http'
import type { Step } from '@/ui/useSubmit'
import { writeNames } from './codecs'
import type { PermitQuery } from './permitPages'
import {
  keepOpinion,
  passTask,
  readNode,
  returnToApplicant,
  returnToNode,
  type BackTarget,
} from './requests'

export const toApplicant = { key: '-1', name: '发起人' }

interface Decided {
  query: Partial<PermitQuery>
  table: string
  recordId: unknown
  comment: string
}

export const pass =
  ({ query, comment }: Decided): Step =>
  () =>
    http.post(passTask, {
      id: query.zypid,
      procInstId: query.procInstId,
      priority: query.youxianji,
      comment,
      assignees: '',
      backTaskKey: '-1',
      sendEmail: false,
      sendMessage: true,
      sendSms: false,
      type: 0,
      userId: '',
    })

/** Back to the applicant, or to an earlier node, for the users that the server names for it. */
export function reject({ query, table, comment }: Decided, target: BackTarget['key']): Step[] {
  const isApplicant = String(target) === toApplicant.key
  let assignees = isApplicant ? null : ''
  const namesOf = async (nodeId: BackTarget['key']) => {
    const asked = { nodeId, tableName: table, tableId: query.tableid }
    const { result } = await http.get(readNode, asked).catch((error: HttpError) => {
      // A server that stumbles over the question names nobody; what a gateway says tells nothing.
      if (error.data?.message && error.status! <= 500) return { result: undefined }
      throw error
    })
    return writeNames((result?.users ?? []).map(({ username }) => username))
  }
  const findUsers: Step = async () => {
    // Where the server names nobody, it has always been sent the users of the present node.
    assignees = (await namesOf(target)) || (await namesOf(query.currActId ?? ''))
    return { success: true }
  }
  const sendBack = (way: typeof returnToNode) => () =>
    http.post(way, {
      id: query.zypid,
      procInstId: query.procInstId,
      procDefId: query.procdefid,
      backTaskKey: target,
      assignees,
      priority: query.youxianji,
      comment,
    })
  return isApplicant ? [sendBack(returnToApplicant)] : [findUsers, sendBack(returnToNode)]
}

/** The comment also goes into the permit where the task names a column for it. */
export function writeOpinion({ query, table, recordId, comment }: Decided): Step[] {
  const field = query.opinion ?? ''
  if (!comment || !/^\w+_opinion$/.test(field)) return []
  return [() => http.post(keepOpinion, { tableName: table, tableId: recordId, field, comment })]
}
