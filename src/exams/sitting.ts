import type { Paper } from './requests'
import type { Verdict } from './verdict'

export const typeNames: Record<number, string> = { 1: '单选题', 2: '多选题', 3: '判断题' }
export const severalAnswers = 2

export interface Question {
  id: string
  type: number
  /** The `answerId`s of what is ticked on the screen. */
  ticked: string[]
  /** What was given last. */
  answer?: Answer
  verdict?: Verdict
}

interface Answer {
  chosen: string[]
  /** The same as it is sent. */
  sent: string
  state: 'sending' | 'held' | 'lost' | 'refused'
}

/** An exam as it stands: all that a refresh of the page must bring back. */
export interface Sitting {
  paperId: string
  questions: Question[]
  /** The question at hand, counted from 0. */
  position: number
  /** When the time is up, by the server's clock. */
  end: number
  /** The time of the user's last record of this exam before he first handed in; else empty. */
  lastRecord?: string
  /** The paper has gone out, whatever became of it. */
  isSent?: boolean
  isHandedIn?: boolean
}

/** What the page of an exam is told, and what it notes itself. */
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

export type Stage = 'open' | 'unsent' | 'answered' | 'right' | 'wrong'

export const stageNames: Record<Stage, string> = {
  open: '未答',
  unsent: '未提交',
  answered: '已答',
  right: '答对',
  wrong: '答错',
}

/** How far a question is. Until the server holds exactly what is ticked, that is `unsent`. */
export function stageOf({ ticked, answer, verdict }: Question): Stage {
  if (verdict) return verdict.isRight ? 'right' : 'wrong'
  if (!answer) return ticked.length ? 'unsent' : 'open'
  const isSame =
    ticked.length === answer.chosen.length && ticked.every((id) => answer.chosen.includes(id))
  return isSame && answer.state === 'held' ? 'answered' : 'unsent'
}
