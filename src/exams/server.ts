import { http, HttpError, resultOf, type ApiResult } from '@/shell/http'
import { store } from '@/shell/store'
import type { Score } from './score'

export const typeNames: Record<number, string> = { 1: '单选题', 2: '多选题', 3: '判断题' }
export const severalAnswers = 2

interface QuestionRef {
  quId: string
  quType: number
}

/** The questions in the order of the sheet: one answer, several answers, true or false. */
export interface Paper {
  id: string
  radioList?: QuestionRef[] | null
  multiList?: QuestionRef[] | null
  judgeList?: QuestionRef[] | null
}

export interface Option {
  /** What an answer is sent as. */
  id: string
  /** What the right answers name. */
  answerId: string
  /** Its letter. */
  abc: string
  content: string
}

export interface QuestionDetail {
  actualScore?: number
  content?: string
  analysis?: string
  answerList?: Option[]
}

export interface RightAnswer {
  id: string
  isRight: boolean
}

/** Exam paths answer with `data` where all others have `result`. */
type ExamAnswer<Data> = ApiResult & { data?: Data }

export const examData = <Data>(answer: ExamAnswer<Data>) =>
  resultOf<Data>({ ...answer, result: answer.data })

export async function getExam<Data>(path: string, params: Record<string, unknown>) {
  return examData<Data>(await http.get(`/exam/api/${path}`, params))
}

/** What sitting an exam asks of the server. */
export const examServer = {
  paperOfExam: (examId: string) => getExam<Paper>('paper/paper/getPaperByExamId', { examId }),

  /** 2 mock exam, 3 daily quiz */
  drawPaper: (type: 2 | 3) =>
    getExam<Paper>('paper/paper/getPaper', { userId: store.userid, type }),

  question: (paperId: string, quId: string) =>
    getExam<QuestionDetail>('paper/paper/getQuDetail', { paperId, quId }),

  /** Stores the ids of the chosen options, joined by commas, in place of an earlier answer. */
  commitAnswer: (paperId: string, quId: string, answers: string) =>
    getExam('paper/paper/commitAnswers', { paperId, quId, answers }),

  rightAnswers: (quId: string) => getExam<RightAnswer[]>('qu/qu/getQuAnswers', { quId }),

  upload: (signature: File) => http.upload(signature),

  commitPaper: (paperId: string, signimgaa: string) =>
    getExam('paper/paper/commitPaper', { paperId, signimgaa }),

  result: (paperId: string) => getExam<Score>('paper/paper/getPaperResult', { paperId }),
}

export type ExamServer = typeof examServer

/** The server has heard the request and said no; any other failure is a matter of the way there. */
export const saidNo = (error: unknown) =>
  error instanceof HttpError && error.refused && error.status === 200

/** Why the server has refused. */
export const reasonOf = (error: unknown) =>
  saidNo(error) ? (error as HttpError).data?.message : undefined

export const withReason = (text: string, error: unknown) =>
  [text, reasonOf(error)].filter(Boolean).join('\n')
