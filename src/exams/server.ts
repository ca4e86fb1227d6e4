import {
  http,
  HttpError,
  lacksSignIn,
  listOf,
  recordsOf,
  resultOf,
  type ApiResult,
} from '@/shell/http'
import type { Request } from '@/shell/request'
import { store } from '@/shell/store'
import { upload } from '@/ui/upload'
import { findRow } from '@/ui/findRow'
import * as requests from './requests'

/** An answer of the exam paths, which have `data` where all others have `result`. */
const read = async <Data>(answer: Promise<ApiResult<Data>>): Promise<ApiResult<Data>> => {
  const { data, ...rest } = (await answer) as ApiResult<Data> & { data?: Data }
  return { ...rest, result: data }
}

export const examData = async <Data>(answer: Promise<ApiResult<Data>>) =>
  resultOf(await read(answer))

export const examRows = async <Row>(answer: Promise<ApiResult<{ records?: Row[] } | Row[]>>) =>
  recordsOf(await read(answer))

/** Who has waited this long is told so, and may go on. */
export const soon = 5000

/**
 * Who sits an exam has no minute to wait. A phone that has changed the network waits in vain on all its
 * connections, and no answer goes out before one of them is given up.
 */
const patience = 15_000

export const loadFormalExams = (pageNo: number) =>
  examRows(http.post(requests.listFormalExams, { params: { pageNo } }, { patience }))

const ask = <Field extends string, Data>(
  request: Request<Field, Data>,
  sent: { readonly [name in NoInfer<Field>]: unknown },
) => examData(http.get(request, sent, { patience }))

/** What sitting an exam asks of the server. */
export const examServer = {
  /** The minutes in the record of a formal exam. */
  async length(examId: string) {
    const exam = await findRow(loadFormalExams, ({ id }) => String(id) === examId)
    return Number(exam?.totalTime)
  },

  paperOfExam: (examId: string) => ask(requests.readPaperOfExam, { examId }),

  drawPaper: (type: requests.ExamClass) => ask(requests.drawPaper, { userId: store.userid, type }),

  question: (paperId: string, quId: string) => ask(requests.readQuestion, { paperId, quId }),

  /** Stores the ids of the chosen options, joined by commas, in place of an earlier answer. */
  commitAnswer: (paperId: string, quId: string, answers: string) =>
    ask(requests.commitAnswer, { paperId, quId, answers }),

  rightAnswers: (quId: string) => ask(requests.readRightAnswers, { quId }),

  upload: (signature: File) => upload(signature, { patience }),

  commitPaper: (paperId: string, signimgaa: string) =>
    ask(requests.commitPaper, { paperId, signimgaa }),

  result: (paperId: string) => ask(requests.readResult, { paperId }),

  /** What the user has reached so far; nothing where the answer has no list, which is not an empty one. */
  async records(clazz: requests.ExamClass, pageNo = 1) {
    const page = await ask(requests.listRecords, { clazz, pageNo })
    return page?.records && listOf(page.records)
  },
}

export type ExamServer = typeof examServer

/** What the server gives as its reason. */
export const reasonOf = (error: unknown) =>
  error instanceof HttpError && !lacksSignIn(error) ? error.data?.message : undefined
