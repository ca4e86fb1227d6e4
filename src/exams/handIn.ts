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
  sitting: Sitting
  clazz: ExamClass
  signature: Signature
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

const recordIds = (server: ExamServer, clazz: ExamClass) =>
  atMost(
    3000,
    server.records(clazz).then((records) => records.map(({ id }) => id)),
  )

/**
 * Whether the server surely holds a paper although the answer to its hand-in got lost. Its points say
 * nothing: they may be counted as the exam goes on, or be given days later.
 */
export async function isHeld({ sitting, clazz, server }: Omit<HandIn, 'signature' | 'hasLeft'>) {
  if (!sitting.isSent || !sitting.records) return false
  const ids = await recordIds(server, clazz)
  return Boolean(ids?.some((id) => !sitting.records!.includes(id)))
}

const saysHeld = (error: unknown) => /已经?(提交|交)|重复/.test(reasonOf(error) ?? '')

/** Hands the paper in, and gives what stands in the way of saying that the server holds it. */
export async function handInPaper(work: HandIn): Promise<string | undefined> {
  const { sitting, clazz, signature, server, hasLeft } = work
  const isRetry = sitting.isSent
  if (await isHeld(work)) return undefined
  let what = '上传失败，请重试'
  try {
    const records = isRetry ? sitting.records : recordIds(server, clazz)
    signature.path ??= await inTime(server.upload(signature.file))
    sitting.records = await records
    if (hasLeft()) return what
    what = '交卷失败，请重试'
    sitting.isSent = true
    await inTime(server.commitPaper(sitting.paperId, signature.path))
    return undefined
  } catch (error) {
    if (saysHeld(error)) return undefined
    const isCertain = error instanceof HttpError && error.refused
    if (isCertain) sitting.isSent = isRetry
    if (sitting.isSent) {
      if (await isHeld(work)) return undefined
      what = '没有收到交卷结果，试卷可能已经交了。请重试，或在考试记录中查看'
    } else if (lacksSignIn(error)) {
      what = '登录已过期，试卷还没有交'
    }
    return withReason(what, error)
  }
}
