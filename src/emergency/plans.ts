import type { PageTaking } from '@/pages'
import { http, recordsOf } from '@/shell/http'
import { usePage } from '@/shell/navigation'
import { store } from '@/shell/store'
import { findRow } from '@/ui/findRow'
import { shown } from '@/ui/shown'
import type { Family } from './family'

/** The server's codes for what is still to be done and what is done. */
export const states = [
  { id: 1, name: '未执行' },
  { id: 2, name: '已执行' },
] as const

export type State = (typeof states)[number]['id']

/** The signed-in user's part in a drill or a response. */
export interface Plan {
  id?: string
  /** Of the plan itself, which others take part in too. */
  planId?: string
  name?: string
  info?: string
  time?: string
}

export async function loadPlans(family: Family, type: State, pageNo: number) {
  const answer = await http.get(family.listPlans, { userId: store.userid, type, pageNo })
  return recordsOf(answer).map((part) => ({
    id: part.id,
    planId: part[family.planId],
    name: part.nodeType,
    info: part.subNodeInfo,
    time: part.operateTime,
    state: type,
  }))
}

export const findPlan = (family: Family, type: State, id: string | undefined) =>
  findRow(
    (pageNo) => loadPlans(family, type, pageNo),
    (plan) => String(plan.id) === String(id),
  )

export const loadSteps = async (family: Family, { planId }: Plan) =>
  recordsOf(await http.get(family.readSteps, { [family.planId]: planId }))

export const loadLog = async (family: Family, { planId }: Plan) =>
  recordsOf(await http.get(family.readLog, { [family.planId]: planId }))

/** Whether the signed-in user has written these words: others may have written the same. */
export async function isInLog(family: Family, plan: Plan, words: string) {
  return (await loadLog(family, plan)).some(
    ({ nodeType, subNodeInfo }) =>
      subNodeInfo?.trim() === words.trim() && nodeType?.includes(store.realname ?? ''),
  )
}

/** What the detail pages are told of a plan. */
export type PlanQuery = Record<
  'sgid' | `${Family['query']}${'id' | 'name' | 'info' | 'time'}`,
  string
>

export const queryOf = ({ query: prefix }: Family, plan: Plan) => ({
  [`${prefix}id`]: plan.id,
  sgid: plan.planId,
  [`${prefix}name`]: shown(plan.name),
  [`${prefix}info`]: shown(plan.info),
  [`${prefix}time`]: shown(plan.time),
})

/** The plan that a detail page was opened for. */
export function useOpenedPlan({ query: prefix }: Family): Plan {
  const { query } = usePage<PageTaking<PlanQuery>>()
  return {
    id: query[`${prefix}id`],
    planId: query.sgid,
    name: query[`${prefix}name`],
    info: query[`${prefix}info`],
    time: query[`${prefix}time`],
  }
}
