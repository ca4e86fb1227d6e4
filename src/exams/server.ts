import { http, HttpError, lacksSignIn, recordsOf, resultOf, type ApiResult } from '@/shell/http'
import { store } from '@/shell/store'
import { findRow } from '@/ui/findRow'
import * as requests from './requests'

export const typeNames: Record<number, string> = { 1: '单选题', 2: '多选题', 3: '判断题' }
export const severalAnswers = 2

/** An answer of the exam paths, which have `data` where all others have `result`. */
const read = async <Data>(answer: Promise<ApiResult<Data>>): Promise<ApiResult<Data>> => {
  const { data, ...rest } = (await answer) as ApiResult<Data> & { data?: Data }
  return { ...rest, result: data }
}

export const examData = async <Data>(answer: Promise<ApiResult<Data>>) =>
  resultOf(await read(answer))

export const examRows = async <Row>(answer: Promise<ApiResult<{ records?: Row[] } | Row[]>>) =>
  recordsOf(await read(answer))

export const loadFormalExams = (pageNo: number) =>
  examRows(http.post(requests.listFormalExams, { params: { pageNo } }))

/** What sitting an exam asks of the server. */
export const examServer = {
  /** The minutes in the record of a formal exam. */
  async length(examId: string) {
    const exam = await findRow(loadFormalExams, ({ id }) => String(id) === examId)
    return Number(exam?.totalTime)
  },

  paperOfExam: (examId: string) => examData(http.get(requests.getPaperOfExam, { examId })),

  drawPaper: (type: requests.ExamClass) =>
    examData(http.get(requests.drawPaper, { userId: store.userid, type })),

  question: (paperId: string, quId: string) =>
    examData(http.get(requests.getQuestion, { paperId, quId })),

  /** Stores the ids of the chosen options, joined by commas, in place of an earlier answer. */
  commitAnswer: (paperId: string, quId: string, answers: string) =>
    examData(http.get(requests.commitAnswer, { paperId, quId, answers })),

  rightAnswers: (quId: string) => examData(http.get(requests.getRightAnswers, { quId })),

  upload: (signature: File) => http.upload(signature),

  commitPaper: (paperId: string, signimgaa: string) =>
    examData(http.get(requests.commitPaper, { paperId, signimgaa })),

  result: (paperId: string) => examData(http.get(requests.getResult, { paperId })),

  /** What the user has reached so far. */
  records: (clazz: requests.ExamClass, pageNo = 1) =>
    examRows(http.get(requests.listRecords, { clazz, pageNo })),
}

export type ExamServer = typeof examServer

/** What the server gives as its reason. */
export const reasonOf = (error: unknown) =>
  error instanceof HttpError && !lacksSignIn(error) ? error.data?.message : undefined

export const withReason = (text: string, error: unknown) =>
  [text, reasonOf(error)].filter(Boolean).join('\n')
