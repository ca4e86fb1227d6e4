import { request } from '../shell/request'

/** The signed-in user's part in a drill or a response. */
export interface Part {
  id: string
  /** The plan itself, which others take part in too. */
  drillId?: string
  accidentId?: string
  nodeType?: string
  subNodeInfo?: string
  operateTime?: string
}

/** What the plan asks for. */
interface Step {
  indexN?: number | string
  step?: string
}

/** What was written down while a plan was carried out. */
interface Entry {
  operateAt?: string
  nodeType?: string
  subNodeInfo?: string
}

/** Drills and responses are kept alike, under names of their own. */
function requestsFor<PlanId extends string>(kind: string, planId: PlanId) {
  const log = `/emer/emer${kind}PlanLog`
  return {
    planId,
    listPlans: request(`${log}/get${kind}PlanLogList`, 'userId', 'type', 'pageNo').gives<Part[]>(),
    readSteps: request(`/emer/emer${kind}/get${kind}Plan`, planId).gives<Step[]>(),
    readLog: request(`${log}/get${kind}Log`, planId).gives<Entry[]>(),
    markAsExecuted: request(`${log}/edit`, 'id', 'result', 'comment'),
  }
}

export const drills = requestsFor('Drill', 'drillId')
export const responses = requestsFor('Accident', 'accidentId')
