import { http, listOf, recordsOf, resultOf } from '@/shell/http'
import { store } from '@/shell/store'
import { listTasks, readRisk, type RiskPoint } from './requests'

interface Level {
  id: string
  name: string
  /** The drawing of its tile and its tasks, and that of its risk cards. */
  picture: string
  banner: string
  colour: 'orange' | 'red'
}

/** The four levels of risk, the gravest first. */
export const riskLevels: Level[] = [
  { id: '3', name: '重大风险', picture: 'fxared', banner: 'prred', colour: 'red' },
  { id: '2', name: '较大风险', picture: 'fxaorg', banner: 'prorg', colour: 'red' },
  { id: '1', name: '一般风险', picture: 'fxayellow', banner: 'pryellow', colour: 'orange' },
  { id: '0', name: '低风险', picture: 'fxablue', banner: 'prblue', colour: 'orange' },
]

/** What stands for a code that is no level, or for all of them. */
const noLevel = {
  id: '',
  name: '',
  picture: 'fxablue',
  banner: 'prgreen',
  colour: 'orange',
} as const

export const levelOf = (code: unknown): Level =>
  riskLevels.find(({ id }) => id === String(code)) ?? noLevel

export const taskStates = [
  { id: 1, name: '未巡检' },
  { id: 2, name: '已巡检' },
] as const

export type TaskState = (typeof taskStates)[number]['id']

export async function loadTasks(xjstate: TaskState, pageNo: number) {
  return recordsOf(await http.get(listTasks, { userId: store.userid, xjstate, pageNo }))
}

export async function loadRisk(id: string): Promise<RiskPoint> {
  if (!id) return {}
  const answer = await http.get(readRisk, { id })
  // A risk that is there counts, whatever `success` says.
  const { risk, controls } = answer.result ?? resultOf(answer) ?? {}
  return { risk, controls: listOf(controls) }
}
