import { randomUUID } from 'node:crypto'
import { questions, type Question } from './questions.ts'

export interface Exam {
  id: string
  /** 1 正式考试, 2 模拟考试, 3 日常答题 */
  clazz: 1 | 2 | 3
  title: string
  content: string
  totalScore: number
  qualifyScore: number
  /** In minutes. */
  totalTime: number
  startTime: string
  endTime: string
  createTime: string
  /** How many questions of each type a paper has, and the points of each. */
  sheet: [singleChoice: Share, multipleChoice: Share, trueOrFalse: Share]
}

type Share = [count: number, points: number]

export interface Item {
  question: Question
  points: number
  options: { id: string; answerId: string; abc: string; content: string }[]
  /** The ids of the options that were committed last. */
  chosen: string[]
}

/** One person's questions, answers and, once it is handed in, score. */
export interface Paper {
  id: string
  exam: Exam
  userId: string
  items: Item[]
  score?: number
}

function drawn(quType: number, [count, points]: Share): Item[] {
  const rest = questions.filter((question) => question.quType === quType)
  return Array.from({ length: count }, () => {
    const [question] = rest.splice(Math.floor(Math.random() * rest.length), 1)
    const options = question!.answers.map(({ id, content }, place) => ({
      id: randomUUID(),
      answerId: id,
      abc: String.fromCharCode(65 + place),
      content,
    }))
    return { question: question!, points, options, chosen: [] }
  })
}

export function drawPaper(exam: Exam, userId: string): Paper {
  const items = exam.sheet.flatMap((share, index) => drawn(index + 1, share))
  return { id: randomUUID(), exam, userId, items }
}

/** An answer earns its points when it names all right options and no other. */
const isRight = ({ question, options, chosen }: Item) =>
  question.answers.every(({ id, isRight }) => {
    const option = options.find(({ answerId }) => answerId === id)!
    return chosen.includes(option.id) === isRight
  })

export const scoreOf = ({ items }: Paper) =>
  items.reduce((sum, item) => sum + (isRight(item) ? item.points : 0), 0)
