import { http, recordsOf } from '@/shell/http'
import { open } from '@/shell/navigation'
import { store } from '@/shell/store'

/** A hidden danger as lists give it. */
export interface DangerRow {
  id: string
  dangerDegree?: string
  findTime?: string
  rectifyCloseTime?: string
  riskName?: string
  dispict?: string
  rectifyOfficer?: string
  dangerImage?: string
}

interface Filters {
  statusId: StateId
  sourceId: string
  levelId: string
  finderId?: string
  rectifierId?: string
  departId?: string
  riqiquj?: string
}

/** A page of the list, newest first. */
export async function loadDangers(filters: Filters, pageNo: number): Promise<DangerRow[]> {
  const params = { userId: store.userid, ...filters, pageNo }
  return recordsOf(await http.get<DangerRow[]>('/dp/dpDangerList/getDangerList', params))
}

/** What the rectifier or the acceptor handed in; the newest entry comes first. */
export interface Handling {
  image?: string
  suggestions?: string
  handleTime?: string
  officer?: string
  signature?: string
  /** The acceptor's judgement: 1 passed, 2 sent back. */
  type?: string
}

export interface DangerRecord {
  danger?: {
    riskName?: string
    dispict?: string
    result?: string
    findTime?: string
    dangerImage?: string
    finder?: string
    rectifyType?: string
    dangerClass?: string
    dangerSubclass?: string
    rectifyCloseTime?: string
  }
  rectify?: Handling[]
  check?: Handling[]
}

/** The states that a danger goes through, and the page that handles each. */
export const states = [
  { id: '1', name: '未整改', page: 'yhzlinfo' },
  { id: '2', name: '未验收', page: 'yhzlwys' },
  { id: '3', name: '已验收', page: 'yhzlysdone' },
] as const

export type StateId = (typeof states)[number]['id']

export function openDanger(id: string, state: StateId) {
  void open(states.find((one) => one.id === state)!.page, { yhzlid: id })
}

/** What both list pages filter by; the first code of each means all. */
export const sources = [
  { id: '1', name: '全部' },
  { id: '2', name: '我发现' },
  { id: '3', name: '我整改' },
]
export const levels = [
  { id: '1', name: '全部' },
  { id: '2', name: '一般隐患' },
  { id: '3', name: '重大隐患' },
]

export const judgements = [
  { id: '1', name: '验收通过' },
  { id: '2', name: '验收不通过', urgent: true },
]

export const degreeNames: Record<string, string> = { '1': '一般事故隐患', '2': '疑似重大事故隐患' }
