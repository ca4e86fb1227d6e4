import { atMost } from '@/shell/atMost'
import { ask, confirm } from '@/shell/tip'
import type { Outcome } from './delivery'
import { saidNo, withReason, type ExamServer } from './server'
import type { Sitting } from './sitting'

interface HandIn {
  sitting: Sitting
  signature: File
  server: ExamServer
  deliverAll: () => Promise<Outcome[]>
  isOver: () => boolean
  hasLeft: () => boolean
}

/** A look that takes longer than this tells nothing. */
const patience = 10_000

/**
 * Whether the server holds a paper although the answer to its hand-in got lost. One that was never
 * handed in may stand at 0 points.
 */
export async function hasResult(server: ExamServer, { paperId }: Sitting) {
  const result = await atMost(patience, server.result(paperId))
  return Number(result?.userScore) > 0
}

/**
 * Brings the last answers, the signature and the paper to the server, and tells whether it holds them.
 * What fails may be tried again with the same signature.
 */
export async function handInPaper(work: HandIn): Promise<boolean> {
  const { sitting, signature, server, hasLeft } = work
  let path: string | undefined

  for (;;) {
    if (sitting.isSent && (await hasResult(server, sitting))) return true
    if (!(await answersAreThere(work))) return false
    let problem: string
    try {
      path ??= await server.upload(signature)
      if (hasLeft()) return false
      sitting.isSent = true
      await server.commitPaper(sitting.paperId, path)
      return true
    } catch (error) {
      if (sitting.isSent && (await hasResult(server, sitting))) return true
      const what = !path ? '上传失败' : saidNo(error) ? '交卷失败' : '没有收到交卷结果'
      problem = withReason(`${what}，请重试`, error)
    }
    if (hasLeft() || !(await confirm({ message: problem, confirm: '重试' }))) return false
  }
}

/** Whether the server holds all answers that were given, or the user goes without them. */
async function answersAreThere({ sitting, deliverAll, isOver, hasLeft }: HandIn) {
  for (;;) {
    const outcomes = await deliverAll()
    // He has been told, and may answer again.
    if (outcomes.includes('refused') && !isOver()) return false
    const count = sitting.questions.filter(({ given }) => given).length
    if (!count || hasLeft()) return !hasLeft()
    const again = await ask({
      title: '交卷提醒',
      message: `还有${count}题答案未送达，现在交卷将按未答计分。`,
      confirm: '重试',
      cancel: '直接交卷',
    })
    if (!again) return again === false
  }
}
