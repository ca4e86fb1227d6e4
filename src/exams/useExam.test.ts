/*
 * Runs whole exams through `useExam`, with the server faked and no view. `beforeEach` sets up new
 * fakes, `sit` opens an exam in its own effect scope, and a test then taps, moves and signs as a
 * user would, after making single calls fail, hang or come late where it needs that. Timers run
 * only when a test advances them, so the moments between steps are exact. `scope` holds just the
 * latest exam: a test that opens a second one has to stop the first itself.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { HttpError } from '@/shell/http'
import { hearServerTime, serverTime } from '@/shell/serverTime'
import { tipState } from '@/shell/tip'
import { examKinds, type ExamPageName } from './kinds'
import type { ExamRecord, Paper } from './requests'
import type { ExamServer } from './server'
import { stageOf, type Sitting } from './sitting'
import { useExam } from './useExam'

/**
 * The outcome is unknown here, where `refused` is the server's own no with a reason. The
 * difference counts: while time is left, a lost answer holds up the hand-in and a refused one does
 * not.
 */
const lost = () => Promise.reject(new HttpError(504))
const refused = () => Promise.reject(new HttpError(200, { message: '系统繁忙' }, true))

/** Three questions: s1 asks for one answer, m2 for several, t3 is true or false. */
const paper: Paper = {
  id: 'paper',
  radioList: [{ quId: 's1', quType: 1 }],
  multiList: [{ quId: 'm2', quType: 2 }],
  judgeList: [{ quId: 't3', quType: 3 }],
}

/**
 * Each call of `ExamServer` becomes a mock with the same signature, so a fake that no longer fits
 * the interface fails the type check.
 */
let server: { [Call in keyof ExamServer]: ReturnType<typeof vi.fn<ExamServer[Call]>> }
let scope: EffectScope
let records: ExamRecord[]

beforeEach(() => {
  vi.useFakeTimers({ now: 0 })
  Object.assign(tipState, { notice: undefined, questions: [] })
  hearServerTime(null)
  // The fake `records` call reads this variable when it is called, so a record pushed later is in
  // the next result. This first one is what a new record has to be newer than.
  records = [{ id: '1', examId: '7', createTime: '2026-03-01 08:00:00' }]
  server = {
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
    result: vi.fn(),
    records: vi.fn(async () => records),
  }
})
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
})

async function sit(
  page: ExamPageName = 'formalExam',
  { minutes = 20, kept }: { minutes?: number; kept?: Sitting } = {},
) {
  scope = effectScope()
  const kind = { ...examKinds[page], paper: async () => paper }
  const exam = scope.run(() => useExam({ kind, examId: '7', minutes, server, kept }))!
  // Zero milliseconds still let pending promises settle, so the paper and its first questions can
  // arrive before the test goes on.
  await vi.advanceTimersByTimeAsync(0)
  // `askToHandIn` does nothing while a sheet is open, so the opening notice has to go. A kept exam
  // opens without it.
  if (exam.sheet === 'notice') exam.close()
  return Object.assign(exam, {
    /** Taps options of a question by their letters. */
    tap(position: number, letters: string) {
      const question = exam.questions[position]!
      for (const letter of letters) {
        // Details are loaded only for the question shown and its neighbours. From position 0 those
        // are 0 and 1, so a tap on question 2 needs a `goTo` and a `wait` first, or this throws.
        const options = exam.details[question.id]!.data!.answerList!
        exam.tick(
          question,
          options.find(({ abc }) => abc === letter)!,
        )
      }
    },
  })
}

const wait = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)
/**
 * Leaves out the id of the paper. `answers` holds the row ids of the options, joined by commas,
 * not their `answerId`s.
 */
const sent = () => server.commitAnswer.mock.calls.map(([, quId, answers]) => [quId, answers])
const signature = new File([], 'signature.png')

test('each answer goes to the server, the newest last, and a slip can be corrected before the next question', async () => {
  const exam = await sit()
  exam.tap(0, 'A')
  await wait(700)
  // The pause after the first tap ends at 800 ms, finds another answer in place and moves nobody.
  // The one for C, tapped at 700, ends at 1500: hence position 0 at 1400 and 1 at 1700.
  exam.tap(0, 'AC')
  await wait(700)
  expect(exam.sitting?.position).toBe(0)
  await wait(300)
  expect(sent()[0]).toEqual(['s1', 's1-row-A'])
  expect(sent().at(-1)).toEqual(['s1', 's1-row-C'])
  expect(exam.sitting?.position).toBe(1)

  // The second tap on B takes it back. A and C remain, and go out in the order of the options, not
  // of the taps.
  exam.tap(1, 'CAB')
  exam.tap(1, 'B')
  await wait(1000)
  expect(stageOf(exam.questions[1]!)).toBe('unsent')
  void exam.give(exam.questions[1]!)
  await wait(1000)
  expect(sent().at(-1)).toEqual(['m2', 'm2-row-A,m2-row-C'])

  exam.tap(2, 'A')
  await wait(1000)
  expect(exam.sheet).toBe('handIn')
})

test('several answers can be taken back, but not in a mock exam, where each is final', async () => {
  const exam = await sit()
  void exam.give(exam.questions[1]!)
  await wait(0)
  expect([sent(), stageOf(exam.questions[1]!)]).toEqual([[['m2', '']], 'answered'])

  scope.stop()
  const mock = await sit('mockExam')
  void mock.give(mock.questions[1]!)
  await wait(0)
  // Both exams share the fake server, so the one call counted is that of the formal exam: the mock
  // exam has sent nothing.
  expect([sent().length, mock.isLocked(mock.questions[1]!)]).toEqual([1, false])
})

test.each([
  [0, 2],
  [2, 0],
])('a late answer to question %d moves nobody who has gone to %d', async (from, to) => {
  let answer = () => {}
  server.commitAnswer.mockImplementationOnce(
    () => new Promise((resolve) => (answer = () => resolve(undefined))),
  )
  const exam = await sit()
  exam.goTo(from)
  await wait(0)
  exam.tap(from, 'A')
  // The commit has to reach the server first, as that call puts the real resolver into `answer`.
  await wait(0)
  exam.goTo(to)
  answer()
  await wait(1000)
  expect(stageOf(exam.questions[from]!)).toBe('answered')
  // Question 2 is the last one. If `goOn` did not compare with the question shown, its late answer
  // would open the hand-in sheet over question 0.
  expect([exam.sitting?.position, exam.sheet]).toEqual([to, undefined])
})

test('who takes a tick back after he has sent several answers stays with the question', async () => {
  const exam = await sit()
  exam.goTo(1)
  exam.tap(1, 'AB')
  void exam.give(exam.questions[1]!)
  await wait(400)
  // This falls within the pause, which ends at 800 ms. By then the ticks differ from what was
  // sent, so nothing moves on.
  exam.tap(1, 'B')
  await wait(1000)
  expect(exam.sitting?.position).toBe(1)
})

test('an answer that fails is told, counts as not sent, and goes out again at a tap and before the paper', async () => {
  // The third commit, which `sign` sends ahead of the paper, gets the default fake and succeeds.
  server.commitAnswer.mockImplementationOnce(refused).mockImplementationOnce(lost)
  const exam = await sit()
  exam.tap(0, 'A')
  await wait(1000)
  expect(tipState.notice?.text).toBe('提交失败，请重试\n系统繁忙')
  exam.tap(0, 'A')
  await wait(1000)
  expect([stageOf(exam.questions[0]!), exam.sitting?.position]).toEqual(['unsent', 0])
  void exam.sign(signature)
  await wait(0)
  expect(sent()).toEqual(Array(3).fill(['s1', 's1-row-A']))
  // Vitest numbers the calls of all mocks in one sequence, so the order of two mocks can be
  // compared.
  expect(server.commitAnswer.mock.invocationCallOrder.at(-1)).toBeLessThan(
    server.commitPaper.mock.invocationCallOrder[0]!,
  )
})

const hang = () => new Promise<never>(() => {})

test('an answer on a dead connection holds up none to another question', async () => {
  server.commitAnswer.mockImplementationOnce(hang)
  const exam = await sit()
  exam.goTo(1)
  await wait(0)
  exam.tap(0, 'A')
  exam.tap(2, 'A')
  await wait(0)
  expect(exam.questions.map(stageOf)).toEqual(['unsent', 'open', 'answered'])
})

test('a lost answer keeps the exam open until the time is up, a refused one does not', async () => {
  server.commitAnswer.mockImplementation((_, quId) => (quId === 's1' ? refused() : lost()))
  const exam = await sit('formalExam', { minutes: 1 })
  exam.tap(0, 'A')
  exam.tap(1, 'A')
  void exam.give(exam.questions[1]!)
  // After a refresh nobody knows the time before the server has answered.
  exam.clock.left = undefined
  void exam.sign(signature)
  await wait(0)
  // Index 1 gives 第2题; the refused first question is not named. An unknown time counts as time
  // left, since only exactly 0 lets a lost answer pass.
  expect(tipState.notice?.text).toBe('第2题提交失败，请重试')
  expect([exam.isHandingIn, server.commitPaper.mock.calls.length]).toEqual([false, 0])
  await wait(60_000)
  void exam.sign(signature)
  await wait(0)
  expect(exam.sitting?.isHandedIn).toBe(true)
})

test('a question that did not come, or hangs, is asked for again when the user comes there', async () => {
  // The question shown is asked for before its neighbours, so s1 gets the lost request and m2 the
  // hanging one.
  server.question.mockImplementationOnce(lost).mockImplementationOnce(hang)
  const exam = await sit()
  expect(exam.details.s1?.failed).toBe(true)
  exam.goTo(1)
  await wait(0)
  expect(exam.details.s1?.data?.content).toBe('s1')
  expect(exam.details.m2?.data?.content).toBe('m2')
})

test('a question that is asked for again may still come by the first request', async () => {
  server.question.mockImplementation(async (_, content) => {
    // Only the first call, the one for s1, gets to answer. From here on the others hang, its
    // repetition included.
    server.question.mockImplementation(hang)
    await new Promise((resolve) => setTimeout(resolve, 5000))
    return { content }
  })
  const exam = await sit()
  exam.goTo(1)
  await wait(5000)
  expect(exam.details.s1?.data?.content).toBe('s1')
})

test('the time goes by the server: a changed clock leaves it alone, and a phone that slept has lost it', async () => {
  const exam = await sit('dailyQuiz')
  await wait(1000)
  expect(exam.clock.left).toBe(19 * 60_000 + 59_000)
  // Moves the phone's clock without running timers. Only 1 s and then 9 s pass, so 19:50 is left.
  vi.setSystemTime(60 * 60_000)
  await wait(9000)
  expect(exam.clock.left).toBe(19 * 60_000 + 50_000)
  vi.setSystemTime(80 * 60_000)
  // With 19:50 left, 20 minutes more put the end 10 s into the past. `toUTCString` drops the
  // milliseconds, which that margin absorbs.
  hearServerTime(new Date(serverTime() + 20 * 60_000).toUTCString())
  await wait(0)
  expect(exam.sheet).toBe('timeUp')
  await wait(3000)
  expect(exam.sheet).toBe('signature')
})

test('who closes the notice of the time goes to signing at once', async () => {
  const exam = await sit('formalExam', { minutes: 1 })
  exam.sheet = 'card'
  await wait(60_000)
  expect(exam.sheet).toBe('timeUp')
  exam.close()
  expect(exam.sheet).toBe('signature')
})

test('time that runs out takes no signature away', async () => {
  const exam = await sit('formalExam', { minutes: 1 })
  exam.sheet = 'signature'
  await wait(60_000)
  expect(exam.sheet).toBe('signature')
})

const newRecord = { id: '2', examId: '7', createTime: '2026-03-07 08:00:00' }

test('who loses the last of his time to a hand-in that fails is led to sign again', async () => {
  const exam = await sit()
  await wait(20 * 60_000 - 1000)
  // The commit itself advances the time by 2 s with 1 s left. `tellTimeUp` keeps silent during a
  // hand-in, so `sign` has to call it afterwards.
  server.commitPaper.mockImplementationOnce(() => wait(2000).then(refused))
  await exam.sign(signature)
  expect(exam.sheet).toBe('timeUp')
  exam.close()
  expect(exam.sheet).toBe('signature')
  // From now on he hands in by himself.
  server.commitPaper.mockImplementationOnce(refused)
  exam.close()
  await exam.sign(signature)
  expect(exam.sheet).toBeUndefined()
})

test('a paper whose hand-in got lost is handed in when its record is there, and does not go out twice', async () => {
  const exam = await sit('dailyQuiz')
  // An earlier paper is marked while this one is written.
  records.push({ ...newRecord, createTime: '2026-03-05 08:00:00' })
  server.commitPaper.mockImplementationOnce(lost)
  void exam.sign(signature)
  await wait(0)
  expect(tipState.notice?.text).toBe('交卷失败，请重试')
  expect([exam.sheet, exam.isHandingIn]).toEqual([undefined, false])
  // The first try has fixed the earlier paper's record as the mark, through `isSent`. This one is
  // newer, which proves the arrival and spares a second commit.
  records.push(newRecord)
  void exam.sign(signature)
  await wait(0)
  expect([exam.sheet, exam.sitting?.isHandedIn]).toEqual(['result', true])
  expect(server.commitPaper).toHaveBeenCalledTimes(1)
  // `clock.runTo()` without an end stops the countdown, so the notice of the time cannot replace
  // the result.
  const { left } = exam.clock
  await wait(20 * 60_000)
  expect([exam.sheet, exam.clock.left]).toEqual(['result', left])
})

test('a lost hand-in is found to be in, also when the records did not come just before it', async () => {
  const exam = await sit()
  // Set after `sit`, whose own look has already noted the newest record. The look after the commit
  // can therefore still compare.
  server.records.mockImplementationOnce(lost)
  server.commitPaper.mockImplementation(async () => {
    records.push(newRecord)
    return lost()
  })
  void exam.sign(signature)
  await wait(0)
  expect(exam.sitting?.isHandedIn).toBe(true)
})

test.each([
  ['a record of another exam', { examId: '8' }],
  ['an older record that comes up', { createTime: '2026-02-01 08:00:00' }],
])('%s does not make a lost hand-in look done', async (_, record) => {
  const exam = await sit()
  // The first record is filtered out by its `examId`; the second sorts below the newest one known.
  server.commitPaper.mockImplementation(async () => {
    records.push({ ...newRecord, ...record })
    return lost()
  })
  void exam.sign(signature)
  await wait(0)
  expect(exam.sitting?.isHandedIn).toBeUndefined()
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
  // The fake marks A and C as right, and `verdictOf` ignores the order of the taps.
  exam.tap(1, 'CA')
  void exam.give(exam.questions[1]!)
  await wait(1000)
  expect(exam.questions[1]!.verdict).toBeUndefined()
  exam.goTo(2)
  await wait(0)
  exam.goTo(1)
  await wait(0)
  expect(exam.questions[1]!.verdict).toMatchObject({ isRight: true, text: '回答正确' })

  server.commitAnswer.mockImplementationOnce(refused)
  exam.goTo(2)
  exam.tap(2, 'A')
  await wait(1000)
  // The refused answer stays unsent, so `goOn` stops before it asks to hand in, although this is
  // the last question.
  expect([exam.isLocked(exam.questions[2]!), exam.sheet]).toEqual([false, undefined])
  exam.tap(2, 'C')
  await wait(1000)
  expect(exam.sheet).toBe('handIn')
})

test('a refresh comes back to the same question, answers and time, and sends what did not arrive', async () => {
  server.commitAnswer.mockImplementationOnce(lost)
  const before = await sit()
  before.tap(0, 'A')
  before.goTo(1)
  before.tap(1, 'BC')
  await wait(60_000)
  // A copy through JSON shares no object with the first exam, as after a real reload.
  const kept = JSON.parse(JSON.stringify(before.sitting)) as Sitting
  scope.stop()
  server.commitAnswer.mockClear()

  const exam = await sit('formalExam', { kept })
  expect(exam).toMatchObject({ sheet: undefined, sitting: { position: 1 } })
  // The kept end counts, not the `minutes` given to `sit`: 20 minutes less the 60 s gone.
  expect(exam.clock.left).toBe(19 * 60_000)
  expect(exam.questions.map(stageOf)).toEqual(['answered', 'unsent', 'open'])
  expect(exam.questions[1]!.ticked).toEqual(['m2B', 'm2C'])
  // m2 was ticked but never given, so only the lost answer goes out.
  expect(sent()).toEqual([['s1', 's1-row-A']])
})

test('a mock answer that a refresh has overtaken gets its verdict by itself', async () => {
  server.commitAnswer.mockImplementationOnce(hang)
  const before = await sit('mockExam')
  before.tap(0, 'C')
  await wait(0)
  const kept = JSON.parse(JSON.stringify(before.sitting)) as Sitting
  scope.stop()
  const exam = await sit('mockExam', { kept })
  expect(exam.questions[0]!.verdict?.isRight).toBe(true)
})

test('the time runs while the paper is on its way; another try has the whole time', async () => {
  scope = effectScope()
  let answer: (paper?: Paper) => void
  const ask = vi.fn(() => new Promise<Paper | undefined>((resolve) => (answer = resolve)))
  const kind = { ...examKinds.mockExam, paper: ask }
  const exam = scope.run(() => useExam({ kind, minutes: 1, server }))!
  await wait(5000)
  expect(exam.clock.left).toBe(55_000)
  answer!()
  // The time runs out without a sitting, so no notice of it comes, and without questions there is
  // nothing to hand in.
  await wait(60_000)
  exam.askToHandIn()
  expect([exam.paper.failed, exam.sheet]).toEqual([true, 'notice'])
  void exam.paper.load()
  // `load` must have asked before it returned, or `answer` would still belong to the first
  // request. The new try sets a new end: 60 s less 1 s.
  answer!(paper)
  await wait(1000)
  expect([exam.questions.length, exam.clock.left]).toEqual([3, 59_000])
})
