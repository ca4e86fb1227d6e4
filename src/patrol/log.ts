import { http, resultOf } from '@/shell/http'

/** A patrol as it was handed in. */
export interface PatrolLog {
  riskName?: string
  riskDispict?: string
  patrolClass?: string
  dangerNum?: number | string
  imgs?: string
  controlContent?: { info?: string; reason?: string; xjresult?: number | string }[]
  inspectorsSignature?: string
  task_start_time?: string
  task_end_time?: string
  patrolTime?: string
  patrolInfo?: string
  patrolOfficer?: string
}

export async function loadLog(id: string | undefined): Promise<PatrolLog> {
  const path = '/dp/dpRiskPatrolLog/queryById'
  return resultOf(await http.get<PatrolLog>(path, { id }, { quiet: true })) ?? {}
}
