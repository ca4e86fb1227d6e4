import { request } from '../shell/request'

/** 1 formal exam, 2 mock exam, 3 daily quiz */
export type ExamClass = 1 | 2 | 3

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
  /** Its id in an answer that is sent. */
  id: string
  /** Its id among the right answers. */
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

export interface Score {
  /** The pass line. */
  qualifyScore?: number
  /** Nothing while the paper waits to be marked. */
  userScore?: number | null
}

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

/** How many people an exam counts, by how it went and by their scores. */
export type ExamFigures = Partial<
  Record<
    | 'totalUserCount'
    | 'passed'
    | 'unPassed'
    | 'notPresentExam'
    | 'score20'
    | 'score40'
    | 'score60'
    | 'score80'
    | 'score100',
    number
  >
>

const exam = <Field extends string = never>(path: string, ...fields: Field[]) =>
  request(`/exam/api/${path}`, ...fields)

export const listFormalExams = exam('exam/exam/onlinePhone', 'params').gives<ExamRow[]>()

export const listExams = exam('exam/exam/paging', 'params', 't', 'current', 'size').gives<{
  records?: ExamRow[]
}>()

export const listRecords = exam('user/exam/getMyExamHistory', 'clazz', 'pageNo').gives<{
  records?: ExamRecord[]
}>()

export const readFigures = exam(
  'paper/paper/getExamData',
  'examId',
  'quizDate',
).gives<ExamFigures>()

export const readPaperOfExam = exam('paper/paper/getPaperByExamId', 'examId').gives<Paper>()

export const drawPaper = exam('paper/paper/getPaper', 'userId', 'type').gives<Paper>()

export const readQuestion = exam(
  'paper/paper/getQuDetail',
  'paperId',
  'quId',
).gives<QuestionDetail>()

export const readRightAnswers = exam('qu/qu/getQuAnswers', 'quId').gives<RightAnswer[]>()

export const commitAnswer = exam('paper/paper/commitAnswers', 'paperId', 'quId', 'answers')

export const commitPaper = exam('paper/paper/commitPaper', 'paperId', 'signimgaa')

export const readResult = exam('paper/paper/getPaperResult', 'paperId').gives<Score>()
