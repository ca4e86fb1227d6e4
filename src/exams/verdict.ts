import type { Option, RightAnswer } from './requests'
import { severalAnswers } from './sitting'

export interface Verdict {
  isRight: boolean
  /** The right answers. */
  right: string[]
  text: string
}

/** How an answer stands against the right ones; both are lists of `answerId`s. */
export function verdictOf(
  type: number,
  chosen: string[],
  options: Option[],
  answers: RightAnswer[],
): Verdict {
  const marked = answers.filter(({ isRight }) => isRight).map(({ id }) => id)
  const rightOptions = options.filter(({ answerId }) =>
    // Where one answer is asked for, the one marked last decides.
    type === severalAnswers ? marked.includes(answerId) : marked.at(-1) === answerId,
  )
  const right = rightOptions.map(({ answerId }) => answerId)
  if (!right.length) return { isRight: false, right, text: '' }
  const isRight = right.length === chosen.length && right.every((id) => chosen.includes(id))
  const letters = rightOptions.map(({ abc }) => abc).sort()
  const text = isRight ? '回答正确' : `回答错误。正确答案是 ${letters.join(',')}`
  return { isRight, right, text }
}
