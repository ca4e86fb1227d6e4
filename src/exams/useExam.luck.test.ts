/*
 * Plays 300 seeded random exams on each of two pages against a simulated server. Each turn lets
 * fake time pass, compares every held answer with what the server stores, and then makes at most
 * one random move, such as ticking an option or asking to hand in. The same dice drive the network
 * and the moves, so the run number in a failure is enough to replay it.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { HttpError } from '@/shell/http'
import { hearServerTime } from '@/shell/serverTime'
import { examKinds } from './kinds'
import type { ExamServer } from './server'
import { useExam } from './useExam'

/** Numbers between 0 and 1, the same ones for the same seed. */
function diceOf(seed: number) {
  let last = seed
  // The product stays below 2^53 and is therefore exact. Seed 7919 first gives 133094633 /
  // 2147483647, about 0.062.
  return () => (last = (last * 16807) % 2147483647) / 2147483647
}

const wait = (milliseconds: number) => new Promise((done) => setTimeout(done, milliseconds))

/** A server, and a way there that delays, loses and refuses as the dice fall. */
function farServer(dice: () => number) {
  const held = { answers: {} as Record<string, string>, isHandedIn: false }

  async function reach<Result>(work: () => Result): Promise<Result> {
    const luck = dice()
    await wait(dice() * (luck < 0.3 ? 20_000 : 800))
    // Lost or refused before `work` runs, so the server has changed nothing.
    if (luck < 0.1) throw new HttpError()
    if (luck > 0.95) throw new HttpError(200, { message: '系统繁忙' }, true)
    const result = work()
    // Here `work` has run: the server keeps the change although the caller sees a failure.
    if (luck < 0.2) throw new HttpError(504)
    if (luck > 0.9) throw new HttpError(500, { message: '数据库错误' })
    return result
  }

  const write = (change: () => void) =>
    reach(() => {
      // Checked on arrival, so an answer overtaken by the paper is refused. The message matches
      // `saysHeld`, which lets a repeated hand-in count as done.
      if (held.isHandedIn) throw new HttpError(200, { message: '试卷已交' }, true)
      change()
    })

  const server: ExamServer = {
    paperOfExam: async () => undefined,
    drawPaper: async () => undefined,
    question: () =>
      reach(() => ({
        answerList: ['A', 'B', 'C'].map((id) => ({ id, answerId: id, abc: id, content: '' })),
      })),
    commitAnswer: (_, quId, answers) => write(() => (held.answers[quId] = answers)),
    rightAnswers: () => reach(() => [{ id: 'A', isRight: true }]),
    upload: () => reach(() => 'upload/signature.png'),
    commitPaper: () => write(() => (held.isHandedIn = true)),
    result: () => reach(() => ({ userScore: 50 })),
    // The time moves on with the hand-in, which is the later record that `isHeld` looks for.
    records: () =>
      reach(() => [{ id: '1', examId: '7', createTime: held.isHandedIn ? '12:20' : '12:00' }]),
  }
  return { server, held }
}

afterEach(() => vi.useRealTimers())

test.each(['formalExam', 'mockExam'] as const)(
  '%s: whatever is tapped, lost and refused, an answer that counts is the one that the server holds',
  async (page) => {
    vi.useFakeTimers()
    hearServerTime(null)
    for (let seed = 1; seed <= 300; seed++) {
      const dice = diceOf(seed * 7919)
      const one = (count: number) => Math.floor(dice() * count)
      const { server, held } = farServer(dice)
      // All types can share one list, because `sittingOf` reads the type from `quType`.
      const radioList = [1, 2, 3, 2].map((quType, index) => ({ quId: `q${index}`, quType }))
      const kind = { ...examKinds[page], paper: async () => ({ id: 'paper', radioList }) }
      const scope = effectScope()
      const exam = scope.run(() => useExam({ kind, minutes: 3, server }))!

      while (!exam.sitting?.isHandedIn) {
        await vi.advanceTimersByTimeAsync(dice() * 3000)
        // Only `held` claims to know what the server has; in other states either answer may be
        // stored.
        for (const { id, answer } of exam.questions)
          if (answer?.state === 'held') expect(answer.sent, `run ${seed}`).toBe(held.answers[id])

        if (exam.isHandingIn) continue
        const question = exam.questions[one(4)]!
        const option = exam.details[question.id]?.data?.answerList?.[one(3)]
        if (exam.sheet === 'signature') {
          exam.close()
          void exam.sign(new File([], 'signature.png'))
        } else if (exam.sheet) {
          if (exam.sheet === 'handIn' && dice() < 0.5) exam.sheet = 'signature'
          else exam.close()
        } else {
          // Ticking stands twice to be drawn in 2 of 5 moves; asking to hand in comes to 1/5 of
          // 0.2, or 4%.
          const moves = [
            () => option && exam.tick(question, option),
            () => option && exam.tick(question, option),
            () => exam.isLocked(question) || exam.give(question),
            () => exam.goTo(one(4)),
            () => dice() < 0.2 && exam.askToHandIn(),
          ]
          void moves[one(moves.length)]!()
        }
      }
      expect(held.isHandedIn, `run ${seed}`).toBe(true)
      const isLost = exam.questions.some(({ answer }) => answer?.state === 'lost')
      // An answer may stay lost only when the clock has nothing left.
      expect(isLost && exam.clock.left, `run ${seed}`).toBeFalsy()
      scope.stop()
    }
  },
)
