import { http, type ApiResult } from '@/shell/http'
import type { Step } from '@/ui/useSubmit'
import { writeNames } from './codecs'
import type { PermitQuery } from './permitPages'

export interface BackTarget {
  key: string
  name: string
}

export const toApplicant: BackTarget = { key: '-1', name: '发起人' }
/** What a form that belongs to no task offers. */
export const nowhere: BackTarget = { key: '-8', name: '请选择' }

interface Decided {
  query: Partial<PermitQuery>
  table: string
  recordId: unknown
  comment: string
}

const send = (path: string, body: object): Promise<ApiResult> =>
  http.post(path, body, { quiet: true })

export const pass =
  ({ query, comment }: Decided): Step =>
  () =>
    send('/actTask/passPhone', {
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

/** Back to the applicant, or to an earlier node; there the server wants the present node's users. */
export function reject({ query, table, comment }: Decided, target: BackTarget): Step[] {
  let assignees = target.key === toApplicant.key ? null : ''
  const findUsers: Step = async () => {
    const node = await http.get<{ users?: { username: string }[] }>(
      '/activiti_process/getNode/',
      { nodeId: query.currActId, tableName: table, tableId: query.tableid },
      { quiet: true },
    )
    assignees = writeNames((node.result?.users ?? []).map(({ username }) => username))
    return node
  }
  const sendBack = (path: string) => () =>
    send(path, {
      id: query.zypid,
      procInstId: query.procInstId,
      procDefId: query.procdefid,
      backTaskKey: target.key,
      assignees,
      priority: query.youxianji,
      comment,
    })
  return target.key === toApplicant.key
    ? [sendBack('/actTask/backPhone')]
    : [...(target.key === nowhere.key ? [] : [findUsers]), sendBack('/actTask/backToTaskPhone')]
}

/** The comment also goes into the permit where the task names a column for it. */
export function writeOpinion({ query, table, recordId, comment }: Decided): Step[] {
  const field = query.opinion ?? ''
  if (!comment || !/^\w+_opinion$/.test(field)) return []
  return [
    () => send('/actTask/updateOpinion', { tableName: table, tableId: recordId, field, comment }),
  ]
}
