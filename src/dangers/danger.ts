import { http, recordsOf } from '@/shell/http'
import { open } from '@/shell/navigation'
import { store } from '@/shell/store'
import { listDangers, type DangerRow } from './requests'

interface Filters {
  statusId: string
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
const states = [
  { id: '1', name: '未整改', page: 'dangerToMend' },
  { id: '2', name: '未验收', page: 'dangerToAccept' },
  { id: '3', name: '已验收', page: 'dangerAccepted' },
] as const

export function openDanger(id: string, state: string) {
  void open(states.find((one) => one.id === state)!.page, { yhzlid: id })
}

export const stateFilter = { code: 'statusId', label: '整改状态', options: states } as const
export const sourceFilter = {
  code: 'sourceId',
  label: '隐患来源',
  tone: 'green',
  options: [
    { id: '1', name: '全部' },
    { id: '2', name: '我发现' },
    { id: '3', name: '我整改' },
  ],
} as const
export const levelFilter = {
  code: 'levelId',
  label: '隐患等级',
  tone: 'red',
  options: [
    { id: '1', name: '全部' },
    { id: '2', name: '一般隐患' },
    { id: '3', name: '重大隐患' },
  ],
} as const

export const judgements = [
  { id: '1', name: '验收通过' },
  { id: '2', name: '验收不通过', urgent: true },
]
export const judgementName = (code: unknown) =>
  judgements.find(({ id }) => id === String(code))?.name

/** By their codes in a report. */
export const degrees = [
  { id: 2, name: '一般事故隐患' },
  { id: 3, name: '疑似重大事故隐患', urgent: true },
]
/** Records count the degrees from 1, in numbers or in texts. */
export const degreeOf = ({ dangerDegree }: DangerRow) =>
  degrees.find(({ id }) => String(id - 1) === String(dangerDegree))
