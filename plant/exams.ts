/*
 * Runs exams from the open list to the statistics. Drawing puts a paper into memory, and the later
 * calls find it by its id: questions are read and answered one at a time until handing in fixes
 * the score and adds a result. The results, which start with practice data, decide who has already
 * taken a formal exam and feed both the personal history and the figures. Papers and new results
 * live only as long as this plant.
 */
import * as requests from '../src/exams/requests.ts'
import type { Request } from '../src/shell/request.ts'
import { dateTime } from './dates.ts'
import { drawPaper, scoreOf, type Exam, type Paper } from './exams/papers.ts'
import { practiceExams, practiceResults } from './exams/practice.ts'
import { questions } from './exams/questions.ts'
import { figures } from './exams/statistics.ts'
import { Call, refuse, type Plant } from './plant.ts'

/** Exams: papers drawn from the question bank, answered one question at a time, signed and marked. */
export function exams(plant: Plant): void {
  const all = practiceExams()
  const results = practiceResults(all, plant.people)
  const papers = new Map<string, Paper>()

  /** These paths answer with `data` where all others have `result`. */
  function answer(method: 'get' | 'post', request: Request, work: (call: Call) => unknown) {
    // Work that returns nothing, like committing an answer, is sent as null, because JSON would
    // drop an undefined `data`.
    plant[method](request, (call) => call.context.json({ success: true, data: work(call) ?? null }))
  }

  /** The call with the fields of its `params`. */
  function inner({ me, context, sent }: Call, more = {}): Call {
    // Some requests wrap their fields in `params`. The new call reads from there with the usual
    // methods, and `more` wins over fields of the same name.
    const { params } = sent
    if (!params || typeof params !== 'object') refuse('缺少参数 params')
    return new Call(me, context, { ...params, ...more })
  }

  const examOf = (id: string) => all.find((exam) => exam.id === id) ?? refuse('考试不存在')

  function draw(exam: Exam, { me }: Call) {
    const paper = drawPaper(exam, me.id)
    papers.set(paper.id, paper)
    // `sort` is the place in the whole paper, taken before the types are separated. On a formal
    // sheet the multiple choice list therefore starts at 10.
    const list = (type: number) =>
      paper.items.flatMap(({ question: { id, quType } }, sort) =>
        quType === type ? [{ quId: id, quType, sort }] : [],
      )
    return { id: paper.id, radioList: list(1), multiList: list(2), judgeList: list(3) }
  }

  function paperOf(call: Call) {
    const paper = papers.get(call.text('paperId')) ?? refuse('试卷不存在')
    // Handlers that read or change a paper reach it through here, so the check of the owner holds
    // for them all.
    return paper.userId === call.me.id ? paper : refuse('无权查看他人的试卷')
  }

  function itemOf(call: Call) {
    const quId = call.text('quId')
    return paperOf(call).items.find(({ question }) => question.id === quId) ?? refuse('试题不存在')
  }

  const hasTaken = (exam: Exam, { me }: Call) =>
    results.some(({ examId, userId }) => examId === exam.id && userId === me.id)

  /** 0 open, 1 not yet, 2 over */
  function stateOf({ startTime, endTime }: Exam) {
    const now = dateTime()
    // Both ends belong to the exam: one that closes at 23:59:59 is still open in that second.
    return startTime > now ? 1 : endTime < now ? 2 : 0
  }

  // The undefined `sheet` hides the key when the row becomes JSON, so the make-up of the paper is
  // not sent.
  const rowOf = (exam: Exam) => ({ ...exam, sheet: undefined, state: stateOf(exam) })

  answer('post', requests.listFormalExams, (call) =>
    inner(call).page(
      all
        .filter((exam) => exam.clazz === 1 && stateOf(exam) < 2 && !hasTaken(exam, call))
        .map(rowOf),
    ),
  )

  answer('post', requests.listExams, (call) => {
    // Here the page stands beside `params`, under other names, and is copied in so that `records`
    // can find it.
    const wanted = inner(call, { pageNo: call.number('current'), pageSize: call.number('size') })
    const since = wanted.since()
    const found = all
      .filter(({ clazz, startTime }) => clazz === wanted.number('clazz') && startTime >= since)
      .sort((one, other) => other.startTime.localeCompare(one.startTime))
    return wanted.records(found.map(rowOf))
  })

  answer('get', requests.readPaperOfExam, (call) => {
    const exam = examOf(call.text('examId'))
    // Only formal exams are drawn by their id; mock exams and daily quizzes are drawn by type in
    // the next handler.
    if (exam.clazz !== 1 || stateOf(exam) !== 0) refuse('考试未开放')
    if (hasTaken(exam, call)) refuse('您已参加过本次考试')
    return draw(exam, call)
  })

  answer('get', requests.drawPaper, (call) => {
    call.mine()
    const type = call.number('type')
    if (type !== 2 && type !== 3) refuse('试卷类型不存在')
    return draw(
      all.find((exam) => exam.clazz === type && stateOf(exam) === 0)!,
      call,
    )
  })

  answer('get', requests.readQuestion, (call) => {
    const { question, points, options } = itemOf(call)
    return {
      actualScore: points,
      content: question.content,
      analysis: question.analysis,
      answerList: options.map((option) => ({ ...option, quId: question.id })),
    }
  })

  answer('get', requests.commitAnswer, (call) => {
    const item = itemOf(call)
    // Compared with undefined, because a score of 0 also means that the paper is handed in.
    if (paperOf(call).score !== undefined) refuse('试卷已交，不能再答题')
    // Splitting an empty text gives one empty part. Filtering it out lets an empty answer clear an
    // earlier choice.
    const chosen = call.optional('answers').split(',').filter(Boolean)
    if (!chosen.every((id) => item.options.some((option) => option.id === id))) refuse('选项不存在')
    // Replaces the earlier choice as a whole. It is not marked here; `scoreOf` does that when the
    // paper is handed in.
    item.chosen = chosen
  })

  answer('get', requests.readRightAnswers, (call) => {
    const question = questions.find(({ id }) => id === call.text('quId')) ?? refuse('试题不存在')
    return question.answers
  })

  answer('get', requests.commitPaper, (call) => {
    const paper = paperOf(call)
    if (paper.score !== undefined) refuse('试卷已交，请勿重复提交')
    if (!plant.files.has(call.text('signimgaa'))) refuse('签名图片不存在')
    // Both checks come first, since setting the score closes the paper for further answers and a
    // second handing in.
    paper.score = scoreOf(paper)
    const { exam, userId, score } = paper
    results.push({ examId: exam.id, userId, userScore: score, createTime: dateTime() })
  })

  answer('get', requests.readResult, (call) => {
    const { exam, score } = paperOf(call)
    const { totalScore, qualifyScore } = exam
    // Null tells that the paper has not been handed in yet.
    return { totalScore, qualifyScore, userScore: score ?? null }
  })

  answer('get', requests.listRecords, (call) => {
    const mine = results.flatMap((result) => {
      const { clazz, title, qualifyScore } = examOf(result.examId)
      if (result.userId !== call.me.id || clazz !== call.number('clazz')) return []
      // A result has no id of its own, so one is made from its exam and time.
      return [{ id: `${result.examId}-${result.createTime}`, ...result, title, qualifyScore }]
    })
    return call.records(mine.sort((one, other) => other.createTime.localeCompare(one.createTime)))
  })

  answer('get', requests.readFigures, (call) => {
    const exam = examOf(call.text('examId'))
    const quizDate = call.optional('quizDate')
    if (quizDate && !/^\d{4}-\d\d-\d\d/.test(quizDate)) refuse('答题日期格式错误')
    const taken = results.filter(({ examId }) => examId === exam.id)
    return figures(exam, taken, plant.people.length)
  })
}
