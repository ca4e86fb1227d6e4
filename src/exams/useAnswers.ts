import { watch } from 'vue'
import { reasonOf, saidNo } from '@/shell/http'
import { tip } from '@/shell/tip'
import type { Option } from './requests'
import { severalAnswers, type Question } from './sitting'
import type { ExamSetup } from './useExam'
import type { ExamPaper } from './usePaper'
import { verdictOf } from './verdict'

/** Answers go to the server as they are given. */
export function useAnswers(
  { kind, server }: ExamSetup,
  { sitting, questions, shown, details }: ExamPaper,
  goOn: (question: Question) => void,
) {
  /** Answers to one question go one after the other: none may overtake a newer one. */
  const last: Record<string, Promise<void>> = {}

  function deliver(question: Question) {
    const answer = question.answer!
    answer.state = 'sending'
    return (last[question.id] = Promise.resolve(last[question.id]).then(async () => {
      if (answer !== question.answer || answer.state === 'held') return
      try {
        await server.commitAnswer(sitting.value!.paperId, question.id, answer.sent)
        answer.state = 'held'
      } catch (error) {
        answer.state = saidNo(error) ? 'refused' : 'lost'
        tip.toast('提交失败，请重试', reasonOf(error))
      }
    }))
  }

  /** Sends once more what has not arrived. */
  const deliverAll = () =>
    Promise.all(
      questions.value.filter(({ answer }) => answer && answer.state !== 'held').map(deliver),
    )
  // A refresh may have come between an answer and the server.
  watch(sitting, deliverAll)

  const isLocked = ({ answer }: Question) =>
    Boolean(kind.judges && answer && ['sending', 'held'].includes(answer.state))

  function tick(question: Question, { answerId }: Option) {
    if (isLocked(question)) return tip.toast('已答题，不可修改答案')
    const { type, ticked } = question
    if (type !== severalAnswers) {
      question.ticked = [answerId]
      void give(question)
    } else if (ticked.includes(answerId)) {
      question.ticked = ticked.filter((id) => id !== answerId)
    } else {
      question.ticked = [...ticked, answerId]
    }
  }

  async function give(question: Question) {
    const options = details[question.id]?.data?.answerList ?? []
    const chosen = options.filter(({ answerId }) => question.ticked.includes(answerId))
    if (kind.judges && !chosen.length) return tip.toast('请先选择答案')
    question.answer = {
      chosen: chosen.map(({ answerId }) => answerId),
      sent: chosen.map(({ id }) => id).join(','),
      state: 'sending',
    }
    await deliver(question)
    await judge(question)
    if (kind.judges ? question.verdict : question.answer.state === 'held') goOn(question)
  }

  /** A verdict that did not come, also for a refresh, is asked for again when its question is next shown. */
  async function judge(question: Question) {
    await last[question.id]
    const { id, type, answer, verdict } = question
    const options = details[id]?.data?.answerList
    if (!kind.judges || answer?.state !== 'held' || verdict || !options) return
    const answers = await server.rightAnswers(id).catch(() => undefined)
    if (answers) question.verdict = verdictOf(type, answer.chosen, options, answers)
  }
  watch(
    () => details[shown.value?.id ?? '']?.data && shown.value,
    (question) => question && judge(question),
  )

  return { tick, give, isLocked, deliverAll }
}
