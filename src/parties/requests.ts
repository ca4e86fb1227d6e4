import { request } from '../shell/request'

/** What a contractor's people do in the plant. The server sends null for what is missing. */
export interface Job {
  id: string
  rpName?: string
  job?: string
  depart_dictText?: string
  operator_dictText?: string
  operateTime?: string
  workers?: string
  specials?: string
  /** Stored files, joined by commas. */
  attachments?: string | null
  scheme?: string
  schemeAttachments?: string | null
}

interface Education {
  id: string
  timeT?: string
  content?: string
  teacher?: string
  qualified?: string
}

interface DangerCheck {
  id: string
  timeT?: string
  description?: string
  rectify?: string
  checkTime?: string
  officer?: string
}

interface Drill {
  id: string
  timeT?: string
  content?: string
  assess?: string
  qualified?: string
}

export interface JobRecord {
  rp?: Job
  edu?: Education[]
  danger?: DangerCheck[]
  emer?: Drill[]
}

export const listJobs = request(
  '/rpm/rpmOrgJob/getAllRps',
  'userId',
  'caozuoID',
  'departId',
  'riqiquj',
  'pageNo',
).gives<{ records?: Job[] }>()

export const readJob = request('/rpm/rpmOrgJob/getData', 'jobId').gives<JobRecord>()
