// @vitest-environment node
import { afterEach, beforeEach, expect, test } from 'vitest'
import { questions } from './exams/questions.ts'
import { startPlant, type StartedPlant } from './start.ts'
import { signIn } from './testClient.ts'

interface Ref {
  quId: string
  quType: number
  sort: number
}
/**
 * The exam paths put their content under `data`, which is why the client's answers are cast below.
 */
interface Answer<Data> {
  success: boolean
  data: Data
}

let started: StartedPlant
// Each test gets a plant of its own, since handing in a paper changes the results kept in memory.
beforeEach(async () => (started = await startPlant()))
afterEach(() => started.close())

function asPerson(username: string) {
  const { get, post } = signIn(started, username)
  return {
    get: async <Data = unknown>(path: string, query: object) =>
      (await get(`/exam/api/${path}`, query)) as unknown as Answer<Data>,
    post: async <Data>(path: string, body: object) =>
      (await post(`/exam/api/${path}`, body)) as unknown as Answer<Data>,
  }
}

test('the score follows from the answers, and the statistics from the scores', async () => {
  const { get, post } = asPerson('zhangwei')
  const open = () =>
    post<{ id: string; state: number; totalScore: number }[]>('exam/exam/onlinePhone', {
      params: { pageNo: 1 },
    })
  // Formal exams that this person has taken are not listed, so the one found here can still be
  // drawn and handed in.
  const exam = (await open()).data.find(({ state }) => state === 0)!
  const figures = async () =>
    (
      await get<Record<string, number>>('paper/paper/getExamData', {
        examId: exam.id,
        quizDate: '',
      })
    ).data
  const before = await figures()

  const drawn = await get<Record<'id' | 'radioList' | 'multiList' | 'judgeList', never>>(
    'paper/paper/getPaperByExamId',
    { examId: exam.id },
  )
  const { id: paperId, radioList, multiList, judgeList } = drawn.data
  const refs: Ref[] = [...radioList, ...multiList, ...judgeList]
  // Positions run through the whole paper, not through each type, so an index in `refs` is also
  // the `sort` of that question.
  expect(refs.map(({ sort }) => sort)).toEqual(refs.map((_, index) => index))

  // All right, but for one question left out and one of several right answers missed.
  let lost = 0
  // The first multiple choice question. With ten single choice questions before it, this is
  // position 10.
  const missed = refs.findIndex(({ quType }) => quType === 2)
  // Question 0 is skipped and stays unanswered.
  for (const { quId, sort } of refs.slice(1)) {
    const { data } = await get<{
      actualScore: number
      answerList: { id: string; answerId: string }[]
    }>('paper/paper/getQuDetail', { paperId, quId })
    // `filter` makes a new array, so the `pop` below takes nothing out of the question bank
    // itself.
    const right = questions.find(({ id }) => id === quId)!.answers.filter(({ isRight }) => isRight)
    if (sort === missed) right.pop()
    // Option ids are drawn anew for each paper, so the right ones are found through `answerId`.
    const chosen = data.answerList.filter((option) =>
      right.some(({ id }) => id === option.answerId),
    )
    const answers = chosen.map(({ id }) => id).join(',')
    await get('paper/paper/commitAnswers', { paperId, quId, answers })
    // Question 1 stands for the skipped question 0, which has the same type and therefore the same
    // points. On a formal sheet this makes 5 + 10 = 15 lost and a score of 85.
    if (sort === missed || sort === 1) lost += data.actualScore
  }

  const handIn = (signimgaa: string) => get('paper/paper/commitPaper', { paperId, signimgaa })
  // A signature must be a file the plant already has. This refusal must leave the paper open, as
  // the null score below shows.
  expect(await handIn('nowhere.png')).toMatchObject({ success: false })
  expect(await asPerson('li_ming').get('paper/paper/getPaperResult', { paperId })).toMatchObject({
    success: false,
  })
  expect(await get('paper/paper/getPaperResult', { paperId })).toMatchObject({
    data: { userScore: null },
  })
  const signature = [...started.plant.files.keys()][0]!
  expect(await handIn(signature)).toMatchObject({ success: true })
  expect(await handIn(signature)).toMatchObject({ success: false })
  expect(await get('paper/paper/getPaperResult', { paperId })).toMatchObject({
    data: { userScore: exam.totalScore - lost, qualifyScore: 80 },
  })

  const after = await figures()
  // One more person has a result, passed or not, and one fewer is absent.
  expect(after.passed! + after.unPassed!).toBe(before.passed! + before.unPassed! + 1)
  expect(after.notPresentExam).toBe(before.notPresentExam! - 1)
  expect((await open()).data.some(({ id }) => id === exam.id)).toBe(false)
  const mine = await get<{ records: object[] }>('user/exam/getMyExamHistory', { clazz: 1 })
  // The history puts the newest first, so the paper just handed in leads it.
  expect(mine.data.records[0]).toMatchObject({ examId: exam.id, userScore: 100 - lost })
})
