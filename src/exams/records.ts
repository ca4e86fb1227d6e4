import { http } from '@/shell/http'
import { open } from '@/shell/navigation'
import { tip } from '@/shell/tip'
import { examData, getExam } from './server'
import type { Score } from './score'

/** 1 formal exam, 2 mock exam, 3 daily quiz */
export type ExamClass = 1 | 2 | 3

/** In the order in which they are offered. */
export const examClasses: { id: ExamClass; name: string }[] = [
  { id: 1, name: '正式考试' },
  { id: 3, name: '日常答题' },
  { id: 2, name: '模拟考试' },
]

export const classNameOf = (clazz: unknown) =>
  examClasses.find(({ id }) => id === Number(clazz))?.name

/** An exam as lists give it. */
export interface ExamRow {
  id: string
  clazz?: ExamClass
  title?: string
  content?: string
  totalScore?: number
  qualifyScore?: number
  /** In minutes. */
  totalTime?: number
  startTime?: string
  endTime?: string
  createTime?: string
  /** 0 open */
  state?: number | string
}

/** What the signed-in user has reached with one paper. */
export interface ExamRecord extends Score {
  id: string
  examId: string
  title?: string
  createTime?: string
}

interface Records<Row> {
  records?: Row[]
}

async function postExam<Data>(path: string, body: object) {
  return examData<Data>(await http.post(`/exam/api/${path}`, body))
}

export const loadFormalExams = async (pageNo: number) =>
  (await postExam<ExamRow[]>('exam/exam/onlinePhone', { params: { pageNo } })) ?? []

export async function loadRecords(clazz: ExamClass, pageNo: number) {
  const found = await getExam<Records<ExamRecord>>('user/exam/getMyExamHistory', { clazz, pageNo })
  return found?.records ?? []
}

export async function loadExams(clazz: ExamClass, riqiquj: number, pageNo: number) {
  const nothing = { openType: '', startTime: '', endTime: '' }
  const found = await postExam<Records<ExamRow>>('exam/exam/paging', {
    params: { title: '', clazz, ...nothing, riqiquj, pageNo },
    t: Date.now(),
    current: pageNo,
    size: 10,
  })
  return found?.records ?? []
}

/** Opens the charts of an exam; practice has none. */
export function openCharts(page: 'ksecharts' | 'kstjecha', clazz: ExamClass, query: object) {
  if (clazz === 2) tip.toast('模拟考试不进行统计')
  else void open(page, query)
}
