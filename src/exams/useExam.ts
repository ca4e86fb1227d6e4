import { getCurrentScope, reactive } from 'vue'
import type { ExamKind } from './kinds'
import type { ExamServer } from './server'
import { stageOf, type Question, type Sitting } from './sitting'
import { useAnswers } from './useAnswers'
import { useHandIn } from './useHandIn'
import { usePaper } from './usePaper'

export interface ExamSetup {
  kind: ExamKind
  examId?: string
  minutes: number
  /** Goes on with an exam that a refresh has interrupted. */
  kept?: Sitting
  server: ExamServer
}

/** The user sees what he has tapped, and can correct a slip, before the next question comes. */
const pauseBeforeNext = 800

/** Sitting an exam, without a view. */
export function useExam(setup: ExamSetup) {
  const page = getCurrentScope()!
  const paper = usePaper(setup, () => handIn.tellTimeUp())
  const answers = useAnswers(setup, paper, (question) => {
    const { answer } = question
    setTimeout(() => answer === question.answer && goOn(question), pauseBeforeNext)
  })
  const handIn = useHandIn(setup, paper, answers.deliverAll)

  /** What follows on an answer that stands. Who has moved on meanwhile stays where he is. */
  function goOn(question: Question) {
    const { judges } = setup.kind
    if (!page.active || stageOf(question) === 'unsent') return
    if (!judges && question !== paper.shown.value) return
    const next = paper.questions.value.indexOf(question) + 1
    if (next === paper.questions.value.length) handIn.askToHandIn()
    else if (!judges) paper.goTo(next)
  }

  return reactive({ ...paper, ...answers, ...handIn })
}

export type Exam = ReturnType<typeof useExam>
