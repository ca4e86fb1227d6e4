import { getCurrentScope, ref, watch } from 'vue'
import { reasonOf, saidNo } from '@/shell/http'
import { tip } from '@/shell/tip'
import type { ExamSetup } from './useExam'
import type { ExamPaper } from './usePaper'

/** What lies over the questions, one at a time. */
type Sheet = 'notice' | 'card' | 'handIn' | 'timeUp' | 'signature' | 'result'

const pauseBeforeSigning = 3000

/** Ends an exam: asks, takes the signature and brings the paper to the server. */
export function useHandIn(
  { kind, examId, kept, server }: ExamSetup,
  { sitting, questions, clock }: ExamPaper,
  deliverAnswers: () => Promise<unknown>,
) {
  const sheet = ref<Sheet | undefined>(kept ? undefined : 'notice')
  const isHandingIn = ref(false)
  const page = getCurrentScope()!

  function askToHandIn() {
    if (questions.value.length && !isHandingIn.value && !sheet.value) sheet.value = 'handIn'
  }

  function tellTimeUp() {
    if (isHandingIn.value || sheet.value === 'signature') return
    sheet.value = 'timeUp'
    setTimeout(() => sheet.value === 'timeUp' && close(), pauseBeforeSigning)
  }

  function close() {
    sheet.value = sheet.value === 'timeUp' ? 'signature' : undefined
  }

  /** Whether the user has a record of this exam that is newer than his first try to hand in. */
  async function hasArrived() {
    const records = await server.records(kind.clazz)
    const own = records.filter((record) => !examId || String(record.examId) === String(examId))
    const times = own.map(({ createTime }) => createTime ?? '').sort()
    const last = times.at(-1) ?? ''
    const begun = sitting.value!
    if (!begun.isSent) begun.lastRecord = last
    return last > (begun.lastRecord ??= last)
  }
  const look = () => hasArrived().catch(() => false)
  // Earlier records must be known before the paper goes out: each sheet asks until they have come.
  watch([sitting, sheet], ([begun]) => {
    if (begun && begun.lastRecord === undefined) void look()
  })

  async function bringIn(signature: File) {
    await deliverAnswers()
    const lost = questions.value.flatMap(({ answer }, index) =>
      answer?.state === 'lost' ? index + 1 : [],
    )
    if (lost.length && clock.left.value !== 0)
      return tip.toast(`第${lost.join('、')}题提交失败，请重试`)
    let failure = '上传失败，请重试'
    try {
      const [path, isThere] = await Promise.all([server.upload(signature), look()])
      if (!page.active) return
      failure = '交卷失败，请重试'
      sitting.value!.isSent = true
      if (!isThere) await server.commitPaper(sitting.value!.paperId, path)
    } catch (error) {
      if (saidNo(error) || !(await look())) return tip.toast(failure, reasonOf(error))
    }
    clock.runTo()
    sitting.value!.isHandedIn = true
    sheet.value = 'result'
  }

  async function sign(signature: File) {
    const hadTime = clock.left.value !== 0
    isHandingIn.value = true
    await bringIn(signature)
    isHandingIn.value = false
    // The end has come while the paper was on its way in vain.
    if (hadTime && clock.left.value === 0 && !sitting.value!.isHandedIn) tellTimeUp()
  }

  if (kept?.isHandedIn) sheet.value = 'result'
  return { sheet, isHandingIn, askToHandIn, tellTimeUp, close, sign }
}
