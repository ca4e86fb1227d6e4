import type { Paper } from './requests'
import type { Verdict } from './verdict'

export const typeNames: Record<number, string> = { 1: '单选题', 2: '多选题', 3: '判断题' }
export const severalAnswers = 2

/** An answer is a list of `answerId`s. */
export interface Question {
  id: string
  type: number
  /** What is ticked on the screen. */
  ticked: string[]
  /** The answer that the server holds. */
  taken?: string[]
  /** An answer that it does not hold yet. */
  given?: Given
  verdict?: Verdict
}

interface Given {
  chosen: string[]
  /** The same as it is sent. */
  answers: string
  /** It did not get through at once. The user is told, and need not wait for it. */
  waits?: boolean
}

/** An exam as it stands: all that a refresh of the page must bring back. */
export interface Sitting {
  paperId: string
  questions: Question[]
  /** The question at hand, counted from 0. */
  position: number
  /** When the time is up, by the server's clock. */
  end: number
  /** A hand-in went out; the server may hold it although its answer got lost. */
  isSent?: boolean
  /** When the user's last record of this exam was made before that; empty without one. */
  lastRecord?: string
  isHandedIn?: boolean
}

/** What the page is told on which it is sat, and what it notes itself. */
export interface SittingQuery {
  examid: string
  ksname: string
  zskstime: string | number
  sitting: Sitting
}

export function sittingOf(paper: Paper, end: number): Sitting {
  const { id, radioList, multiList, judgeList } = paper
  const questions = [radioList, multiList, judgeList]
    .flatMap((list) => list ?? [])
    .map(({ quId, quType }): Question => ({ id: quId, type: Number(quType), ticked: [] }))
  return { paperId: id, questions, position: 0, end }
}

export type Standing = 'open' | 'unsent' | 'waiting' | 'answered' | 'right' | 'wrong'

export const standingNames: Record<Standing, string> = {
  open: '未答',
  unsent: '未提交',
  waiting: '待送达',
  answered: '已答',
  right: '答对',
  wrong: '答错',
}

/**
 * How a question stands at the server. What is ticked and was not sent, or was refused, is `unsent`.
 * Ticks that are taken back take back no answer.
 */
export function standingOf({ ticked, taken, given, verdict }: Question): Standing {
  const sent = given?.chosen ?? taken ?? []
  const isSent = sent.length === ticked.length && sent.every((id) => ticked.includes(id))
  if (ticked.length && !isSent) return 'unsent'
  if (given) return 'waiting'
  if (verdict) return verdict.isRight ? 'right' : 'wrong'
  return taken ? 'answered' : 'open'
}
