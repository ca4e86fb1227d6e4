import { http, recordsOf } from '@/shell/http'
import { open } from '@/shell/navigation'
import { store } from '@/shell/store'
import { listDangers, type DangerRow, type Handling } from './requests'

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
export async function loadDangers(filters: Filters, pageNo: number) {
  return recordsOf(await http.get(listDangers, { userId: store.userid, ...filters, pageNo }))
}

/** The states that a danger goes through, and the page that handles each. */
export const states = [
  { id: '1', name: '未整改', page: 'dangerToMend' },
  { id: '2', name: '未验收', page: 'dangerToAccept' },
  { id: '3', name: '已验收', page: 'dangerAccepted' },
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
export const judgementName = (code: unknown) =>
  judgements.find(({ id }) => id === String(code))?.name

/** A danger may be mended and judged several times: the last time counts, wherever it stands in the list. */
export const latest = (handlings: Handling[] = []) =>
  handlings.reduce<Handling | undefined>(
    (last, one) => (last && (last.handleTime ?? '') >= (one.handleTime ?? '') ? last : one),
    undefined,
  )

export const degreeNames: Record<string, string> = { '1': '一般事故隐患', '2': '疑似重大事故隐患' }
/** Stored codes come as numbers or as texts. */
export const isMajor = ({ dangerDegree }: DangerRow) => String(dangerDegree) === '2'
