import { atMost } from '@/shell/atMost'
import { HttpError, lacksSignIn } from '@/shell/http'
import { withReason } from '@/shell/tip'
import type { ExamClass } from './requests'
import { reasonOf, soon, type ExamServer } from './server'
import type { Sitting } from './sitting'

/** Drawn once, it goes with every try. */
export interface Signature {
  file: File
  /** Where the server has stored it. */
  path?: string
}

interface HandIn {
  sitting: () => Sitting
  clazz: ExamClass
  /** Of a formal exam. */
  examId?: string
  server: ExamServer
  hasLeft: () => boolean
}

/** The server's own word, when a paper comes a second time. That it comes too soon ("重复提交") proves nothing. */
export const saysHeld = (error: unknown) => /已经?(提交|交)/.test(reasonOf(error) ?? '')

/** What is known of a paper before its hand-in is certain. */
export const stateOf = ({ isSent }: Sitting) =>
  isSent ? '没有收到交卷结果，试卷可能已经交了' : '试卷还没有交'

/** Brings a paper to the server, and finds out whether it is there when an answer got lost. */
export function paperHandIn({ sitting, clazz, examId, server, hasLeft }: HandIn) {
  /** When the user's last record of this exam was made, in the server's words. */
  async function lastRecord() {
    const records = await server.records(clazz)
    const own = records?.filter((record) => !examId || String(record.examId) === examId)
    const times = own?.map(({ createTime }) => createTime ?? '').sort()
    return times && (times.at(-1) ?? '')
  }

  /**
   * A record that was made since the hand-in proves it. The points of the paper prove nothing: some are
   * counted as the exam goes on, others given days later.
   */
  async function isHeld() {
    const { isSent, lastRecord: before } = sitting()
    if (!isSent || before === undefined) return false
    return ((await atMost(soon, lastRecord())) ?? '') > before
  }

  /** Gives what has gone wrong, unless the server holds the paper. */
  async function handIn(signature: Signature): Promise<string | undefined> {
    const paper = sitting()
    const wasSent = paper.isSent
    let failure = '上传失败，请重试'
    try {
      if (await isHeld()) return undefined
      // Nobody waits for this. What comes too late proves less, and nothing wrong.
      if (!wasSent) lastRecord().then((last) => (paper.lastRecord = last), Boolean)
      signature.path ??= await server.upload(signature.file)
      if (hasLeft()) return failure
      failure = '交卷失败，请重试'
      paper.isSent = true
      await server.commitPaper(paper.paperId, signature.path)
      return undefined
    } catch (error) {
      if (saysHeld(error)) return undefined
      if (error instanceof HttpError && error.refused) paper.isSent = wasSent
      if (await isHeld()) return undefined
      if (paper.isSent) failure = '请重试，或在考试记录中查看'
      else if (lacksSignIn(error)) failure = '登录已过期，请重试'
      return withReason(failure, reasonOf(error))
    }
  }

  return { isHeld, handIn }
}
