import { atMost } from '@/shell/atMost'
import { HttpError, lacksSignIn } from '@/shell/http'
import type { ExamClass } from './requests'
import { reasonOf, withReason, type ExamServer } from './server'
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
  server: ExamServer
  hasLeft: () => boolean
}

/** What takes longer than this has got lost. */
const patience = 15_000

const inTime = <Result>(work: Promise<Result>) =>
  Promise.race([
    work,
    new Promise<never>((_, fail) => setTimeout(() => fail(new HttpError()), patience)),
  ])

/** The server's own word, when a paper comes a second time. That it comes too soon ("重复提交") proves nothing. */
const saysHeld = (error: unknown) => /已经?(提交|交)/.test(reasonOf(error) ?? '')

/** Brings a paper to the server, and finds out whether it is there when an answer got lost. */
export function paperHandIn({ sitting, clazz, server, hasLeft }: HandIn) {
  const recordIds = async () => (await server.records(clazz)).map(({ id }) => id)

  /** Nobody waits for this. What comes too late proves less, and nothing wrong. */
  async function rememberRecords() {
    sitting().records = await recordIds().catch(() => undefined)
  }

  /**
   * A record that has come up since the hand-in proves it. The points of the paper prove nothing: some
   * are counted as the exam goes on, others given days later.
   */
  async function isHeld() {
    const { isSent, records } = sitting()
    if (!isSent || !records) return false
    const ids = await atMost(5000, recordIds())
    return Boolean(ids?.some((id) => !records.includes(id)))
  }

  /** Gives what stands in the way of saying that the server holds the paper. */
  async function handIn(signature: Signature): Promise<string | undefined> {
    const paper = sitting()
    const wasSent = paper.isSent
    let failure = '上传失败，请重试'
    try {
      if (await isHeld()) return undefined
      if (!wasSent && !paper.records) void rememberRecords()
      signature.path ??= await inTime(server.upload(signature.file))
      if (hasLeft()) return failure
      failure = '交卷失败，请重试'
      paper.isSent = true
      await inTime(server.commitPaper(paper.paperId, signature.path))
      return undefined
    } catch (error) {
      if (saysHeld(error)) return undefined
      if (error instanceof HttpError && error.refused) paper.isSent = wasSent
      if (await isHeld()) return undefined
      if (paper.isSent) failure = '没有收到交卷结果，试卷可能已经交了。请重试，或在考试记录中查看'
      else if (lacksSignIn(error)) failure = '登录已过期，试卷还没有交'
      return withReason(failure, error)
    }
  }

  return { isHeld, handIn }
}
