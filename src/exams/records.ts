import { http } from '@/shell/http'
import { open } from '@/shell/navigation'
import { tip } from '@/shell/tip'
import { listExams, type ExamClass } from './requests'
import { examRows } from './server'

/** In the order in which they are offered. */
export const examClasses: { id: ExamClass; name: string }[] = [
  { id: 1, name: '正式考试' },
  { id: 3, name: '日常答题' },
  { id: 2, name: '模拟考试' },
]

export const classNameOf = (clazz: unknown) =>
  examClasses.find(({ id }) => id === Number(clazz))?.name

export function loadExams(clazz: ExamClass, riqiquj: number, pageNo: number) {
  const nothing = { openType: '', startTime: '', endTime: '' }
  const params = { title: '', clazz, ...nothing, riqiquj, pageNo }
  return examRows(http.post(listExams, { params, t: Date.now(), current: pageNo, size: 10 }))
}

/** What the charts of a record (`ksjl…`) and of an exam are told. */
export interface ChartsQuery {
  examid: string
  ksname: string
  ksjlstate: ExamClass
  ksjltime: string
  kslxstate: ExamClass
  kscontent: string
  ksstartTime: string
  ksendTime: string
}

/** Opens the charts of an exam; practice has none. */
export function openCharts(
  page: 'examRecordCharts' | 'examStatisticsCharts',
  clazz: ExamClass,
  query: Partial<ChartsQuery>,
) {
  if (clazz === 2) tip.toast('模拟考试不进行统计')
  else void open(page, query)
}
