/*
 * Builds the practice exams and the results people have reached in them. Exams are outlined in
 * days relative to today, so some are always over, some open and some still to come.
 * `practiceResults` takes the finished exams and works out attendance, time and score from the
 * places of person and exam in their lists, without chance, so the same lists give the same
 * scores.
 */
import { dateAgo, dateTime } from '../dates.ts'
import type { Person } from '../people.ts'
import type { Exam } from './papers.ts'
import type { Result } from './statistics.ts'

/**
 * Each sheet adds up to 100, the default total score: formal is 10 × 5 + 3 × 10 + 4 × 5. A changed
 * sheet must keep this sum.
 */
const sheets: Record<string, Exam['sheet']> = {
  formal: [
    [10, 5],
    [3, 10],
    [4, 5],
  ],
  mock: [
    [10, 5],
    [3, 10],
    [5, 4],
  ],
  daily: [
    [5, 10],
    [2, 10],
    [3, 10],
  ],
  short: [
    [3, 20],
    [1, 20],
    [1, 20],
  ],
}

/** An exam as it is written down here. */
interface Outline extends Partial<Exam> {
  title: string
  /** Days until it opens and until it closes; past ones are negative. */
  opens: number
  closes: number
}

const now = new Date()
/**
 * Months count from 0, so May is 4 and gives quarter 2.
 */
const quarter = Math.floor(now.getMonth() / 3) + 1

const formal: Outline[] = [
  {
    title: `${now.getFullYear()}年第${quarter}季度全员安全考试`,
    content: '岗位安全操作规程、危险化学品防护、特殊作业安全和应急处置',
    totalTime: 30,
    opens: -2,
    closes: 5,
  },
  {
    title: '受限空间作业专项考试',
    content: '作业票办理、气体分析、监护和救援',
    opens: -1,
    closes: 2,
  },
  {
    title: '班前五分钟小测',
    content: '本周安全提示',
    totalTime: 5,
    qualifyScore: 60,
    sheet: sheets.short,
    opens: 0,
    closes: 0,
  },
  // Its length was forgotten.
  {
    title:
      '新进、转岗、复岗及外来施工人员危险化学品（二硫化碳、硫化氢、浓硫酸、烧碱、二甲基乙酰胺）安全防护与应急处置补考',
    totalTime: 0,
    opens: -3,
    closes: 1,
  },
  { title: '动火作业监护人资格考试', content: '动火分级、监护职责、灭火器材', opens: 3, closes: 4 },
  {
    title: '危险化学品装卸人员考试',
    content: '槽车卸料、静电接地、泄漏处置',
    opens: 12,
    closes: 14,
  },
  { title: '硫化氢防护考试', content: '硫化氢特性、报警值和个人防护', opens: -6, closes: -4 },
  {
    title: '电气安全与临时用电考试',
    content: '停送电、上锁挂牌、漏电保护',
    opens: -19,
    closes: -17,
  },
  { title: '消防器材使用考试', content: '灭火器、消火栓', opens: -33, closes: -31 },
  { title: '高处作业专项考试', content: '防坠落措施、脚手架验收', opens: -48, closes: -46 },
  { title: '上季度全员安全考试', content: '岗位安全操作规程和应急处置', opens: -75, closes: -68 },
  { title: '吊装作业专项考试', content: '十不吊、指挥信号、警戒区', opens: -96, closes: -94 },
  { title: '职业健康知识考试', content: '二硫化碳中毒的预防、噪声防护', opens: -120, closes: -118 },
]

/** A daily quiz was held on each of these last days, today included. */
const quizDays = 24

function exam(id: string, clazz: Exam['clazz'], { opens, closes, ...more }: Outline): Exam {
  // `dateAgo` counts backwards, hence the sign: an exam with `opens` -2 began two days ago.
  const day = (days: number) => dateAgo(-days)
  return {
    ...{ id, clazz, content: '', totalScore: 100, qualifyScore: 80, totalTime: 20 },
    startTime: `${day(opens)} 00:00:00`,
    endTime: `${day(closes)} 23:59:59`,
    createTime: `${day(opens - 1)} 09:30:00`,
    sheet: sheets.formal!,
    ...more,
  }
}

function quiz(_: unknown, ago: number): Exam {
  // Turning the parts into numbers drops leading zeros, so "05-06" becomes 5月6日.
  const [, month, day] = dateAgo(ago).split('-').map(Number)
  return exam(String(3001 + ago), 3, {
    title: `${month}月${day}日日常答题`,
    content: '题库随机抽取10题',
    qualifyScore: 60,
    sheet: sheets.daily,
    opens: -ago,
    closes: -ago,
  })
}

export function practiceExams(): Exam[] {
  return [
    ...formal.map((outline, index) => exam(String(1001 + index), 1, outline)),
    exam('2001', 2, {
      title: '全员模拟考试',
      content: '题库随机抽取18题',
      qualifyScore: 60,
      sheet: sheets.mock,
      opens: -180,
      closes: 180,
    }),
    ...Array.from({ length: quizDays }, quiz),
  ]
}

/** What everybody has reached so far. The first dozen people have not taken yet what is open now. */
export function practiceResults(exams: Exam[], people: Person[]): Result[] {
  const now = Date.now()
  return exams.flatMap((exam, place) => {
    const from = Date.parse(exam.startTime)
    const until = Math.min(Date.parse(exam.endTime), now)
    // The mock exam is left out, so the first dozen people have results there although it is still
    // running.
    const isOpen = until === now && exam.clazz !== 2
    return people.flatMap(({ id }, index): Result[] => {
      // A fixed number from 0 to 99 in place of chance. Person 12 in the first exam gets 444 % 100
      // = 44.
      const luck = (index * 37 + place * 53) % 100
      // The last digit decides: a tenth of the values miss a formal exam, none the mock exam and
      // half a daily quiz.
      const isAbsent = luck % 10 >= { 1: 9, 2: 10, 3: 5 }[exam.clazz]
      if (from > now || isAbsent || (isOpen && index < 12)) return []
      // The fraction runs from 1/101 to 100/101, so the time lies between the opening and the
      // close, or now if that is earlier.
      const createTime = dateTime(from + ((until - from) * (luck + 1)) / 101)
      const [, points] = exam.sheet[0]
      // The cube keeps most losses small, and they are whole multiples of a single choice
      // question. With 5 points, luck 44 loses 5 and gives 95, while luck 80 loses 40 and gives
      // 60.
      const userScore = 100 - points * Math.round((75 * (luck / 100) ** 3) / points)
      return [{ examId: exam.id, userId: id, userScore, createTime }]
    })
  })
}
