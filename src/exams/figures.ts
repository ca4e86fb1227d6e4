import { http, resultOf } from '@/shell/http'
import { noData } from '@/ui/shown'
import { readFigures, type ExamFigures } from './requests'
import { examAnswer } from './server'

const bands = ['score20', 'score40', 'score60', 'score80', 'score100'] as const

export async function loadFigures(examId: string, quizDate: string): Promise<ExamFigures> {
  if (!examId) return {}
  const answer = await examAnswer(http.get(readFigures, { examId, quizDate }))
  // Figures that are there count, whatever `success` says.
  const figures = answer.result ?? resultOf(answer)
  if (!figures) throw new Error('no figures')
  return figures
}

/** How many of those with a score reached 60 or more. */
export function passRate(figures: ExamFigures) {
  const scored = bands.reduce((sum, band) => sum + Number(figures[band]), 0)
  const share = (Number(figures.score80) + Number(figures.score100)) / scored
  return scored ? `${(share * 100).toFixed(2)}%` : noData
}
