import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { HttpError } from '@/shell/http'
import { hearServerTime, serverTime } from '@/shell/serverTime'
import { tipState } from '@/shell/tip'
import { examKinds, type ExamPageName } from './kinds'
import type { ExamRecord, Paper } from './requests'
import type { ExamServer } from './server'
import { standingOf, type Sitting } from './sitting'
import { useExam } from './useExam'

const lost = () => Promise.reject(new HttpError(504))
/** Given up at last. */
const silent = () =>
  new Promise<never>((_, fail) => setTimeout(() => fail(new HttpError()), 15_000))
const refuse = (message: string) => () => Promise.reject(new HttpError(200, { message }, true))
const refused = refuse('系统繁忙')
const held = refuse('试卷已交，不能再答题')

/** Three questions: s1 asks for one answer, m2 for several, t3 is true or false. */
const paper: Paper = {
  id: 'paper',
  radioList: [{ quId: 's1', quType: 1 }],
  multiList: [{ quId: 'm2', quType: 2 }],
  judgeList: [{ quId: 't3', quType: 3 }],
}

let server: { [Call in keyof ExamServer]: ReturnType<typeof vi.fn<ExamServer[Call]>> }
let scope: EffectScope
let records: ExamRecord[]

beforeEach(() => {
  vi.useFakeTimers({ now: 0 })
  Object.assign(tipState, { notice: undefined, questions: [] })
  hearServerTime(null)
  records = [{ id: '1', examId: '7', createTime: '2026-03-01 08:00:00' }]
  server = {
    length: vi.fn(async () => 30),
    paperOfExam: vi.fn(),
    drawPaper: vi.fn(),
    question: vi.fn(async (_, quId) => ({
      content: quId,
      answerList: ['A', 'B', 'C'].map((abc) => ({
        ...{ id: `${quId}-row-${abc}`, answerId: `${quId}${abc}`, abc, content: abc },
      })),
    })),
    commitAnswer: vi.fn(async () => undefined),
    rightAnswers: vi.fn(async (quId) =>
      ['A', 'B', 'C'].map((abc) => ({ id: `${quId}${abc}`, isRight: abc !== 'B' })),
    ),
    upload: vi.fn(async () => 'upload/signature.png'),
    commitPaper: vi.fn(async () => undefined),
    // They are counted as the exam goes on, and prove nothing.
    result: vi.fn(async () => ({ userScore: 40, qualifyScore: 60 })),
    records: vi.fn(async () => records),
  }
})
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
})

async function sit(
  page: ExamPageName = 'formalExam',
  { minutes = 20, ...more }: { minutes?: number; kept?: Sitting; fromLink?: boolean } = {},
) {
  scope = effectScope()
  const kind = { ...examKinds[page], paper: async () => paper }
  const exam = scope.run(() => useExam({ kind, examId: '7', minutes, server, ...more }))!
  await vi.advanceTimersByTimeAsync(0)
  if (exam.sheet === 'notice') exam.close()
  return Object.assign(exam, {
    /** Taps options of a question by their letters. */
    tap(position: number, letters: string) {
      const question = exam.questions[position]!
      for (const letter of letters)
        exam.tick(
          question,
          exam.details[question.id]!.answerList!.find(({ abc }) => abc === letter)!,
        )
    },
  })
}

const wait = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)
const sent = () => server.commitAnswer.mock.calls.map(([, quId, answers]) => [quId, answers])
const signature = new File([], 'signature.png')

test('each answer goes to the server at once, and a double tap skips no question', async () => {
  const exam = await sit()
  exam.tap(0, 'AA')
  exam.tap(0, 'C')
  await wait(1000)
  expect(sent()).toEqual([
    ['s1', 's1-row-A'],
    ['s1', 's1-row-C'],
  ])
  expect(exam.sitting?.position).toBe(1)

  exam.tap(1, 'CAB')
  exam.tap(1, 'B')
  expect(sent()).toHaveLength(2)
  exam.give(exam.questions[1]!)
  await wait(1000)
  expect(sent()[2]).toEqual(['m2', 'm2-row-A,m2-row-C'])

  exam.tap(2, 'A')
  await wait(1000)
  expect(exam.sheet).toBe('handIn')
})

test('who taps for the next question as it comes by itself skips none', async () => {
  const exam = await sit()
  exam.tap(0, 'A')
  await wait(900)
  exam.goToNext()
  expect(exam.sitting?.position).toBe(1)
  await wait(500)
  exam.goToNext()
  expect(exam.sitting?.position).toBe(2)
})

test.each(['formalExam', 'mockExam'] as const)(
  '%s: no choice is no answer, and locks nothing',
  async (page) => {
    const exam = await sit(page)
    const question = exam.questions[1]!
    exam.give(question)
    exam.tap(1, 'AA')
    exam.give(question)
    await wait(1000)
    expect([sent(), exam.lockOf(question), standingOf(question)]).toEqual([[], undefined, 'open'])
    exam.tap(1, 'A')
    exam.give(question)
    await wait(1000)
    exam.tap(1, 'A')
    exam.give(question)
    expect(sent()).toEqual([['m2', 'm2-row-A']])
    expect(standingOf(question)).not.toBe('unsent')
  },
)

test('a slow network holds nobody back, and its late answer moves nobody', async () => {
  let answer = () => {}
  server.commitAnswer.mockImplementationOnce(
    () => new Promise((resolve) => (answer = () => resolve(undefined))),
  )
  const exam = await sit()
  exam.tap(0, 'A')
  await wait(5000)
  expect(exam.questions[0]!.given?.waits).toBe(true)
  exam.goTo(2)
  answer()
  await wait(1000)
  expect(exam.questions[0]!.taken).toEqual(['s1A'])
  expect([exam.sitting?.position, exam.sheet]).toEqual([2, undefined])
})

test('an answer counts when the server has taken it: a refused one goes, a lost one is sent again', async () => {
  server.commitAnswer.mockImplementationOnce(refused)
  const exam = await sit()
  exam.tap(0, 'A')
  await wait(1000)
  expect(standingOf(exam.questions[0]!)).toBe('unsent')
  expect(tipState.notice?.text).toBe('提交失败，请重试\n系统繁忙')

  server.commitAnswer.mockImplementationOnce(lost).mockImplementationOnce(lost)
  exam.tap(0, 'B')
  await wait(1000)
  expect(exam.questions[0]).toMatchObject({ ticked: ['s1B'], given: { waits: true } })
  expect(exam.questions[0]!.taken).toBeUndefined()
  await wait(11_000)
  expect(exam.questions[0]).toMatchObject({ taken: ['s1B'], given: undefined })
  expect(exam.sitting?.position).toBe(0)

  server.commitAnswer.mockImplementationOnce(refused)
  exam.tap(0, 'C')
  await wait(0)
  expect(exam.questions[0]).toMatchObject({ ticked: ['s1C'], taken: ['s1B'], given: undefined })
})

test('an answer that comes after the paper, from another tab, brings its result', async () => {
  server.commitAnswer.mockImplementation(held)
  const exam = await sit()
  exam.tap(0, 'A')
  await wait(0)
  expect([exam.sheet, exam.sitting?.isHandedIn]).toEqual(['result', true])
})

test('a question that did not come is asked for again by itself, or when the user comes back', async () => {
  server.question.mockImplementationOnce(lost)
  const exam = await sit()
  expect([...exam.failed.keys()]).toEqual(['s1'])
  await wait(5000)
  expect([exam.details.s1?.content, exam.failed.size]).toEqual(['s1', 0])

  scope.stop()
  server.question.mockImplementationOnce(silent)
  const other = await sit()
  other.goTo(1)
  await wait(0)
  expect(other.details.s1?.content).toBe('s1')
})

/** The phone sleeps; the next answer tells how long. */
const sleep = (minutes: number) =>
  server.question.mockImplementationOnce(async () => {
    hearServerTime(new Date(serverTime() + minutes * 60_000).toUTCString())
    return undefined
  })

test('a changed clock leaves the time alone; a phone that slept has lost it, and the user signs', async () => {
  const exam = await sit('dailyQuiz')
  await wait(1000)
  expect(exam.left).toBe(19 * 60_000 + 59_000)
  vi.setSystemTime(60 * 60_000)
  await wait(5000)
  vi.setSystemTime(0)
  await wait(4000)
  expect(exam.left).toBe(19 * 60_000 + 50_000)
  let answer = () => {}
  server.commitAnswer.mockReturnValueOnce(new Promise((resolve) => (answer = () => resolve(0))))
  exam.tap(0, 'A')
  sleep(20)
  vi.setSystemTime(20 * 60_000)
  await wait(5000)
  expect(exam.sheet).toBe('timeUp')
  exam.tap(1, 'A')
  expect(exam.questions[1]!.ticked).toEqual([])
  answer()
  await wait(3000)
  expect(exam.sheet).toBe('signature')

  // Only signing is left.
  exam.close()
  await wait(60_000)
  expect(exam.sheet).toBeUndefined()
  exam.askToHandIn()
  expect(exam.sheet).toBe('signature')
})

test('who closes the notice of the time goes to signing at once', async () => {
  const exam = await sit('formalExam', { minutes: 1 })
  await wait(60_000)
  exam.close()
  expect(exam.sheet).toBe('signature')
})

test('time that runs out during a hand-in disturbs it only when that fails', async () => {
  const exam = await sit('formalExam', { minutes: 1 })
  exam.sheet = 'signature'
  await wait(60_000)
  expect(exam.sheet).toBe('signature')
  server.upload.mockImplementationOnce(lost)
  void exam.sign(signature)
  exam.close()
  await wait(1000)
  expect([exam.sheet, exam.trouble]).toEqual(['trouble', '上传失败，请重试'])
  exam.close()
  expect(exam.sheet).toBe('timeUp')
})

const expired = () =>
  Promise.reject(new HttpError(500, { status: 500, message: 'Token失效，请重新登录' }, true))
const newRecord = { id: '2', examId: '7', createTime: '2026-03-07 08:00:00' }

test.each([
  ['the record that it has made', lost, () => records.push(newRecord)],
  ['its refusal of a second hand-in', lost, () => server.commitPaper.mockImplementation(held)],
  ['a record, after a silent server', silent, () => records.push(newRecord)],
])(
  'a paper whose hand-in got lost is held when the server proves it: %s',
  async (_, answer, takes) => {
    const exam = await sit('dailyQuiz')
    exam.tap(0, 'A')
    await wait(1000)
    server.commitPaper.mockImplementation(refuse('请勿重复提交')).mockImplementationOnce(answer)
    void exam.sign(signature)
    // No answer changes meanwhile.
    exam.tap(1, 'A')
    await wait(20_000)
    expect([exam.sheet, exam.sitting?.isSent]).toEqual(['trouble', true])
    exam.tap(1, 'A')
    await wait(10_000)
    expect([exam.sheet, exam.questions[1]!.ticked]).toEqual(['trouble', ['m2A']])

    void exam.handIn()
    await wait(1000)
    expect(exam.trouble).toBe('请重试，或在考试记录中查看\n请勿重复提交')

    takes()
    void exam.handIn()
    await wait(1000)
    expect([exam.sheet, exam.sitting?.isHandedIn]).toEqual(['result', true])
    expect(server.upload).toHaveBeenCalledTimes(1)
    expect(server.records).toHaveBeenLastCalledWith(3)
    const { left } = exam
    await wait(20 * 60_000)
    expect(exam).toMatchObject({ sheet: 'result', left })
  },
)

test("the record of somebody's first exam proves its hand-in, and nothing goes out twice", async () => {
  records = []
  const exam = await sit()
  server.commitPaper.mockImplementationOnce(lost)
  void exam.sign(signature)
  await wait(1000)
  expect(exam.sheet).toBe('trouble')
  records.push(newRecord)
  void exam.handIn()
  await wait(0)
  expect([exam.sheet, exam.sitting?.isHandedIn]).toEqual(['result', true])
  expect(server.commitPaper).toHaveBeenCalledTimes(1)
})

test.each([
  ['a list that did not come at first', true, {}],
  ['a record of another exam', false, { examId: '8' }],
  ['an older record that comes up', false, { createTime: '2026-02-01 08:00:00' }],
])('%s does not make a lost hand-in look done', async (_, isLate, record) => {
  const exam = await sit()
  server.commitPaper.mockImplementation(lost)
  if (isLate) server.records.mockResolvedValueOnce(undefined)
  void exam.sign(signature)
  await wait(1000)
  records.push({ ...newRecord, ...record })
  await wait(10_000)
  expect([exam.sheet, exam.sitting?.isHandedIn]).toEqual(['trouble', undefined])
})

test.each([
  ['refused', refused, '交卷失败，请重试\n系统繁忙'],
  ['not heard, for want of a sign-in', expired, '登录已过期，请重试'],
])(
  'a hand-in that was %s has not happened, and goes on with the same signature',
  async (_, answer, trouble) => {
    const exam = await sit()
    server.commitPaper.mockImplementationOnce(answer)
    void exam.sign(signature)
    await wait(10_000)
    expect(exam).toMatchObject({ sheet: 'trouble', trouble, sitting: { isSent: undefined } })
    void exam.handIn()
    await wait(0)
    expect(exam.sheet).toBe('result')
    expect(server.upload).toHaveBeenCalledTimes(1)
    expect(server.commitPaper).toHaveBeenLastCalledWith('paper', 'upload/signature.png')
  },
)

test.each([lost, silent])(
  'no paper is handed in without its answers unless the user says so',
  async (answer) => {
    server.commitAnswer.mockImplementation(answer)
    const exam = await sit()
    exam.tap(0, 'A')
    void exam.sign(signature)
    await wait(5000)
    expect([exam.sheet, exam.trouble]).toEqual(['trouble', ''])
    expect(server.commitPaper).not.toHaveBeenCalled()
    void exam.handIn(true)
    await wait(0)
    expect(server.commitPaper).toHaveBeenCalled()
  },
)

test('what is ticked and was not sent stands out, and one tap sends it, also after a refresh', async () => {
  const before = await sit()
  before.tap(1, 'A')
  before.give(before.questions[1]!)
  await wait(0)
  before.tap(1, 'B')
  before.goTo(2)
  const kept = JSON.parse(JSON.stringify(before.sitting)) as Sitting
  kept.position = 0
  kept.questions.unshift({ id: 's0', type: 1, ticked: [] })
  scope.stop()

  const exam = await sit('formalExam', { kept })
  expect(exam.questions.map(standingOf)).toEqual(['open', 'open', 'unsent', 'open'])
  void exam.giveAll()
  await wait(0)
  expect(exam.questions.map(standingOf)).toEqual(['open', 'open', 'answered', 'open'])
  expect(sent().at(-1)).toEqual(['m2', 'm2-row-A,m2-row-B'])
})

test('a link does not change the length of an exam', async () => {
  expect((await sit('formalExam', { minutes: 600, fromLink: true })).left).toBe(30 * 60_000)
  scope.stop()
  server.length.mockResolvedValue(NaN)
  expect((await sit('formalExam', { minutes: 5, fromLink: true })).left).toBe(5 * 60_000)
})

test('a mock exam tells each answer; one without a verdict is asked about when next shown', async () => {
  const exam = await sit('mockExam')
  exam.tap(0, 'A')
  exam.tap(0, 'B')
  expect(tipState.notice?.text).toBe('已答题，不可修改答案')
  await wait(1000)
  // Of several right ones the last decides where one is asked for.
  expect(exam.questions[0]!.verdict).toEqual({
    isRight: false,
    right: ['s1C'],
    text: '回答错误。正确答案是 C',
  })
  expect(exam.sitting?.position).toBe(0)

  exam.goTo(1)
  await wait(0)
  server.rightAnswers.mockImplementationOnce(lost)
  exam.tap(1, 'CA')
  exam.give(exam.questions[1]!)
  await wait(1000)
  expect(exam.questions[1]!.verdict).toBeUndefined()
  exam.goTo(1)
  await wait(0)
  expect(exam.questions[1]!.verdict).toMatchObject({ isRight: true, text: '回答正确' })

  server.commitAnswer.mockImplementationOnce(refused)
  exam.goTo(2)
  exam.tap(2, 'A')
  await wait(1000)
  expect([exam.lockOf(exam.questions[2]!), exam.sheet]).toEqual([undefined, undefined])
  exam.tap(2, 'C')
  await wait(1000)
  expect(exam.sheet).toBe('handIn')
})

test('a refresh comes back to the same question, answers and time, and sends what waits', async () => {
  server.commitAnswer.mockImplementation(lost)
  const before = await sit()
  before.tap(0, 'A')
  before.goTo(1)
  before.tap(1, 'BC')
  await wait(60_000)
  const kept = JSON.parse(JSON.stringify(before.sitting)) as Sitting
  scope.stop()
  server.commitAnswer.mockReset()
  server.commitAnswer.mockResolvedValue(undefined)

  const exam = await sit('formalExam', { kept })
  expect(exam).toMatchObject({ sheet: undefined, left: 19 * 60_000, sitting: { position: 1 } })
  expect(exam.questions.map(({ ticked, taken }) => [ticked, taken])).toEqual([
    [['s1A'], ['s1A']],
    [['m2B', 'm2C'], undefined],
    [[], undefined],
  ])
  expect(sent()).toEqual([['s1', 's1-row-A']])
})

test('without a paper nothing is handed in, and another try has the whole time', async () => {
  scope = effectScope()
  const get = vi.fn(async (): Promise<Paper | undefined> => undefined)
  const kind = { ...examKinds.mockExam, paper: get }
  const exam = scope.run(() => useExam({ kind, minutes: 1, server }))!
  await wait(120_000)
  exam.askToHandIn()
  expect(exam).toMatchObject({ failure: {}, sheet: 'notice' })
  get.mockResolvedValue(paper)
  void exam.start()
  await wait(1000)
  expect(exam).toMatchObject({ failure: undefined, left: 59_000 })
})
