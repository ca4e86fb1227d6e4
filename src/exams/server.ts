import { http, recordsOf, resultOf, type ApiResult } from '@/shell/http'
import type { Request } from '@/shell/request'
import { store } from '@/shell/store'
import { upload } from '@/ui/upload'
import * as requests from './requests'

/** An answer of the exam paths, which have `data` where all others have `result`. */
export const examAnswer = async <Data>(answer: Promise<ApiResult<Data>>) => {
  const { data, ...rest } = (await answer) as ApiResult<Data> & { data?: Data }
  return { ...rest, result: data }
}

export const examData = async <Data>(answer: Promise<ApiResult<Data>>) =>
  resultOf(await examAnswer(answer))

export const examRows = async <Row>(answer: Promise<ApiResult<{ records?: Row[] } | Row[]>>) =>
  recordsOf(await examAnswer(answer))

/**
 * Who sits an exam has no minute to wait. A phone that has changed the network waits in vain on all its
 * connections, and no answer goes out before one of them is given up. Only the paper may take its time, on the
 * way here and back: many begin and end at once.
 */
const patience = 15_000

const ask = <Field extends string, Data>(
  request: Request<Field, Data>,
  sent: { readonly [name in NoInfer<Field>]: unknown },
) => examData(http.get(request, sent, { patience }))

/** What sitting an exam asks of the server. */
export const examServer = {
  paperOfExam: (examId: string) => examData(http.get(requests.readPaperOfExam, { examId })),

  drawPaper: (type: requests.ExamClass) =>
    examData(http.get(requests.drawPaper, { userId: store.userid, type })),

  question: (paperId: string, quId: string) => ask(requests.readQuestion, { paperId, quId }),

  /** Stores the ids of the chosen options, joined by commas, in place of an earlier answer. */
  commitAnswer: (paperId: string, quId: string, answers: string) =>
    ask(requests.commitAnswer, { paperId, quId, answers }),

  rightAnswers: (quId: string) => ask(requests.readRightAnswers, { quId }),

  upload: (signature: File) => upload(signature, { patience }),

  commitPaper: (paperId: string, signimgaa: string) =>
    examData(http.get(requests.commitPaper, { paperId, signimgaa })),

  result: (paperId: string) => ask(requests.readResult, { paperId }),

  /** What the user has reached so far. */
  records: (clazz: requests.ExamClass, pageNo = 1) =>
    examRows(http.get(requests.listRecords, { clazz, pageNo }, { patience })),
}

export type ExamServer = typeof examServer
