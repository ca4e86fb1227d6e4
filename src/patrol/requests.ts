import { request } from '../shell/request'

/** What guards against an accident at a risk point. */
export interface Control {
  fxgkcsid: string | number
  content?: string
  reason?: string
}

/** A risk point with all that is to be checked there. */
export interface RiskPoint {
  risk?: { name?: string; position?: string; dispict?: string; level?: string; result?: string }
  controls?: Control[]
}

export const readRisk = request('/dp/dpRiskList/queryRiskById', 'id').gives<RiskPoint>()

/** How many risks there are of each level, by its name. */
export const countRisks = request('/dp/dpRiskList/getRiskCount', 'userId').gives<{
  records?: { level?: string; count?: number }[]
  total?: number
  time?: string
}>()

/** A round that the signed-in user has to make, or has made. */
export interface PatrolTask {
  riskId: string
  taskId: string
  logId?: string
  leveleng?: string
  riskName?: string
  dispict?: string
  task_start_time?: string
  task_end_time?: string
  patrol_time?: string
}

export const listTasks = request(
  '/dp/dpRiskPatrolTask/getTaskByUserId',
  'userId',
  'xjstate',
  'pageNo',
).gives<PatrolTask[]>()

/** What became of all rounds of a month. */
export const countRounds = request(
  '/dp/dpRiskPatrolTask/getTaskOverallByUserId',
  'userId',
  'year',
  'month',
).gives<Record<string, string | number>>()

/** What became of the rounds and the dangers of one risk point in a month. */
export interface RiskMonth {
  riskId: string
  name?: string
  officer?: string
  [figure: string]: string | number | undefined
}

export const listRisks = request(
  '/dp/dpRiskPatrolTask/getDepartTaskByUserId',
  'userId',
  'riskLevel',
  'year',
  'month',
  'queryParam',
  'pageNo',
).gives<RiskMonth[]>()

/** Who makes the rounds at a risk point, and how often. */
export const readPlan = request('/dp/dpRiskPlan/queryByRiskId', 'riskId').gives<{
  riskName?: string
  officer?: string
  plan?: string
  personCount?: number
}>()

interface Round {
  officer?: string
  patrolTime?: string
  startTime?: string
  endTime?: string
}

export const listRounds = request(
  '/dp/dpRiskPatrolTask/queryByRiskId',
  'riskId',
  'officer',
  'pageNo',
).gives<{ patrolled?: Round[]; waiting?: Round[]; overdue?: Round[] }>()

/** A round as it was handed in. */
export interface PatrolLog {
  riskName?: string
  riskDispict?: string
  patrolClass?: string
  dangerNum?: number | string
  imgs?: string
  controlContent?: {
    info?: string
    reason?: string
    /** Whether somebody made this check, as a truth value or a number; some servers leave it out. */
    fxradio?: boolean | number | string
    xjresult?: number | string
  }[]
  inspectorsSignature?: string
  task_start_time?: string
  task_end_time?: string
  patrolTime?: string
  patrolInfo?: string
  patrolOfficer?: string
}

export const readLog = request('/dp/dpRiskPatrolLog/queryById', 'id').gives<PatrolLog>()

export const addLog = request(
  '/dp/dpRiskPatrolLog/addOneLog',
  'userId',
  'id',
  'taskid',
  'xjreslist',
  'yhnum',
  'xjqingk',
  'yjstimgaa',
  'yjstimgbb',
  'yjstimgcc',
  'signimgaa',
  'signimgbb',
  'signimgcc',
)
