import type { Exam } from './papers.ts'

/** What somebody reached with one paper. */
export interface Result {
  examId: string
  userId: string
  userScore: number
  createTime: string
}

/** Counts the people of an exam; who took it several times counts with his last paper. */
export function figures(exam: Exam, results: Result[], people: number) {
  const last = new Map(results.map((result) => [result.userId, result.userScore]))
  const scores = [...last.values()]
  const passed = scores.filter((score) => score >= exam.qualifyScore).length
  const band = (from: number, to: number) =>
    scores.filter((score) => score >= from && score < to).length
  return {
    totalUserCount: people,
    passed,
    unPassed: last.size - passed,
    notPresentExam: people - last.size,
    score20: band(0, 20),
    score40: band(20, 40),
    score60: band(40, 60),
    score80: band(60, 80),
    score100: band(80, Infinity),
  }
}
