/*
 * Sits formal, mock and daily exams in the browser and reads their records and statistics.
 * `answer` looks up the question on screen in the plant's own question list, so a test can choose
 * to be right or wrong whatever the order of the paper. `calls` gathers the queries sent to the
 * exam server, which show what was repeated and what was not. Several tests break the network or
 * the session on purpose, and those about time replace the browser's clock before the exam starts.
 */
import type { Page } from '@playwright/test'
import { questions } from '../plant/exams/questions.ts'
import { expect, test } from './app'
import { drawSignature, expire, fingersOn, loseAnswer, signIn, swipe, tappable } from './steps'

const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).click()
const slide = (page: Page, number: number) =>
  page.getByRole('article', { name: `第${number}题`, exact: true })

/** Taps the right options of a question, or one wrong option. */
async function answer(page: Page, number: number, isRight = true) {
  const place = slide(page, number)
  const stem = await place.getByRole('heading', { level: 3 }).textContent()
  // The stem on the page is the key, so it must equal `content` exactly; an unknown stem makes the
  // next line throw.
  const question = questions.find(({ content }) => content === stem)!
  const chosen = question.answers.filter((one) => one.isRight === isRight)
  for (const { content } of isRight ? chosen : chosen.slice(0, 1))
    await place
      .getByRole('button')
      .filter({ hasText: `、${content}` })
      .click()
  // Questions of type 2 take several options and are not sent until confirmed; the others go with
  // the tap.
  if (question.quType === 2) await place.getByRole('button', { name: '确定' }).click()
  return question
}

/** The query of each request to a path of exams, by the last part of the path. */
function calls(page: Page) {
  // A name has no entry until its first request, which is why the tests read the lists with `!`.
  const all: Record<string, Record<string, string>[]> = {}
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url())
    if (!pathname.startsWith('/exam/api/')) return
    const name = pathname.split('/').at(-1)!
    ;(all[name] ??= []).push(Object.fromEntries(searchParams))
  })
  return all
}

test('a formal exam outlives a dead network, a refresh, an expired sign-in and a lost answer', async ({
  as,
}) => {
  const page = await as('zhangwei')
  // The listener stays with the page through the reload below, so the lists cover the whole exam.
  const sent = calls(page)
  await press(page, '考试专栏')
  await press(page, '正式考试')
  await page.getByRole('button', { name: '动火作业监护人资格考试' }).click()
  await expect(page.getByText('尚未开考')).toBeVisible()
  await page.getByRole('button', { name: '班前五分钟小测' }).click()
  await expect(page.getByText('正式考试说明')).toBeVisible()
  await press(page, '关闭')
  await answer(page, 1)
  await expect(slide(page, 2)).toBeInViewport({ ratio: 0.9 })

  // Each answer fails from here until `unroute`, so question 2 stays unsent.
  await page.route('**/commitAnswers?**', (route) => route.abort())
  const option = slide(page, 2).getByRole('button').first()
  // Some questions are long, and answering one scrolls it.
  const placeOf = () =>
    option.evaluate(
      (button) => button.getBoundingClientRect().top + button.closest('.scroll')!.scrollTop,
    )
  const place = await placeOf()
  await answer(page, 2)
  await expect(page.getByText('提交失败，请重试')).toBeVisible()
  // A second tap still hits the option that was meant.
  expect(await placeOf()).toBeCloseTo(place, 0)
  await press(page, '答题卡')
  await expect(page.getByRole('button', { name: '第1题：已答' })).toBeVisible()
  await expect(page.getByRole('button', { name: '第2题：未提交' })).toBeVisible()
  // Moves on to question 3 without answering it, which is the place the reload has to restore.
  await page.getByRole('button', { name: '第3题：未答' }).click()
  await press(page, '关闭')
  page.once('dialog', (dialog) => dialog.accept())
  // The network is back before the reload, so the kept answer to question 2 can arrive; the card
  // then shows it as 已答.
  await page.unroute('**/commitAnswers?**')
  await page.reload()
  await expect(slide(page, 3)).toBeInViewport({ ratio: 0.9 })
  // The time runs on through the reload instead of starting afresh.
  await expect(page.getByRole('timer')).toHaveText(/^04:/)
  await press(page, '答题卡')
  await expect(page.getByRole('button', { name: '第2题：已答' })).toBeVisible()
  await press(page, '关闭')
  await page.goBack()
  await press(page, '继续答题')

  // The answer given with the expired sign-in is not taken: after signing in again, question 3 is
  // marked 未提交 and has to be answered once more.
  await expire(page)
  await answer(page, 3)
  await signIn(page, 'zhangwei')
  await expect(slide(page, 3).getByText('未提交')).toBeVisible()
  await answer(page, 3)
  await expect(slide(page, 4)).toBeInViewport({ ratio: 0.9 })
  await answer(page, 4)
  await expect(slide(page, 5)).toBeInViewport({ ratio: 0.9 })
  // This time the request itself never arrives, so the server has no answer to question 5 and
  // handing in still warns of an open question.
  await loseAnswer(page, '/commitAnswers?**', { arrives: false })
  await answer(page, 5, false)
  await press(page, '交卷')
  await expect(page.getByText('还有题未答，是否交卷？')).toBeVisible()
  await press(page, '取消')
  await answer(page, 5, false)
  await expect(page.getByText('所有题已全部答完，是否交卷？')).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  // Here the paper does reach the server and just the reply is lost; the result must appear all
  // the same.
  await loseAnswer(page, '/commitPaper?**')
  await drawSignature(page)
  await expect(page.getByText('考试合格')).toBeVisible()
  // Questions 1 to 4 were answered right and question 5 wrong: four of five make 80.
  await expect(page.getByText('80', { exact: true })).toBeVisible()
  const { paperId } = sent.commitPaper![0]!
  // One entry means that the lost reply did not lead to handing in the paper twice.
  expect(sent.commitPaper).toEqual([
    { paperId, signimgaa: expect.stringMatching(/^upload\/.+\.png$/) },
  ])
  expect(sent.commitAnswers![0]).toEqual({
    paperId,
    quId: expect.stringMatching(/^1\d\d$/),
    answers: expect.stringMatching(/^[\w-]+$/),
  })
  // The paper was fetched once, although the exam was reloaded, left and continued.
  expect(sent.getPaperByExamId).toEqual([{ examId: '1003' }])

  await page.getByRole('dialog', { name: '考试结果' }).getByRole('button').click()
  await expect(page.getByRole('heading', { name: '正式考试列表' })).toBeVisible()
  await press(page, '返回')
  await press(page, '考试记录')
  await expect(page.getByRole('button', { name: '班前五分钟小测' })).toContainText('考试得分：80')
})

test('a mock exam tells at once what was right, and takes no second answer', async ({ as }) => {
  const page = await as('zhangwei')
  await press(page, '考试专栏')
  await press(page, '模拟考试')
  await press(page, '关闭')
  await tappable(slide(page, 1).getByRole('button').first())
  // The browser takes such a swipe for its way back, where it may.
  await swipe(page, { x: 30, y: 400 }, { x: 300 })
  const { analysis } = await answer(page, 1, false)
  await expect(slide(page, 1).getByText(/^回答错误。正确答案是 [A-D]$/)).toBeVisible()
  await expect(slide(page, 1)).toContainText(`答案解析${analysis}`)
  // `force` skips the checks that an element can be clicked, so the tap is made even on an option
  // that no longer takes one.
  await slide(page, 1).getByRole('button').last().click({ force: true })
  await expect(page.getByText('已答题，不可修改答案')).toBeVisible()

  await swipe(page, { x: 330, y: 400 }, { x: -250 })
  await expect(slide(page, 2)).toBeInViewport({ ratio: 0.9 })
  await answer(page, 2)
  await expect(slide(page, 2).getByText('回答正确')).toBeVisible()
  await press(page, '答题卡')
  await expect(page.getByRole('button', { name: '第1题：答错' })).toBeVisible()
  // Question 18 is the last, so jumping to it brings the notice, and answering it asks about
  // handing in while 3 to 17 are still open.
  await page.getByRole('button', { name: '第18题：未答' }).click()
  await expect(page.getByText('已经是最后一题')).toBeVisible()
  await press(page, '关闭')
  await answer(page, 18)
  await expect(page.getByText('还有题未答，是否交卷？')).toBeVisible()
})

test('a swipe just as the next question comes by itself passes none over', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/kaoshizl')
  await page.clock.install()
  await press(page, '日常答题')
  await press(page, '关闭')
  const touch = await fingersOn(page)
  const draw = async (...way: number[]) => {
    // An x of 330 puts the finger down and any other x moves it, so 330 may stand just at the
    // start of a stroke.
    for (const x of way) await touch(x === 330 ? 'touchStart' : 'touchMove', { x, y: 600 })
  }
  await expect(slide(page, 1).getByRole('button').first()).toBeVisible()
  // From here time moves only when the test says so. The second of margin keeps the target ahead
  // of the running clock, as it cannot be paused in the past.
  await page.clock.pauseAt(Date.now() + 1000)
  // In the first round the finger is already moving when the page turns and then goes on; in the
  // second it comes down 100 ms after the turn.
  for (const [number, before, pause, after] of [
    [1, [330, 290, 250], 0, [200, 150]],
    [2, [], 100, [330, 250, 150]],
  ] as const) {
    // A dispatched click answers the question without a touch of its own, which would mix with the
    // stroke being drawn.
    await slide(page, number).getByRole('button').first().dispatchEvent('click')
    await draw(...before)
    // Steps of 5 ms stop close to the moment when the counter changes, so that the rest of the
    // stroke falls into the turning of the page.
    while (!(await page.getByText(`${number + 1}/10`).isVisible())) await page.clock.runFor(5)
    await page.clock.runFor(pause)
    await draw(...after)
    await touch('touchEnd')
    await page.clock.runFor(1000)
    // After question 1 it must be 2 that is in view, not 3: the stroke and the automatic turn
    // count as one step.
    await expect(slide(page, number + 1)).toBeInViewport({ ratio: 0.9 })
  }
})

test('when the time is up the user signs for what is there, and signs anew where the server refuses', async ({
  as,
}) => {
  const page = await as('zhangwei', 'pages/tavix/kaoshizl')
  // The clock is replaced before the exam opens, so that the exam's timers run on it.
  await page.clock.install()
  await press(page, '日常答题')
  await press(page, '关闭')
  await expect(slide(page, 1)).toContainText('单选题 （每题10分）')
  await answer(page, 1, false)
  await expect(slide(page, 2)).toBeInViewport({ ratio: 0.9 })
  // Jumps twenty minutes ahead; the following 3.5 seconds run the delay between the notice and the
  // signature.
  await page.clock.fastForward('20:00')
  await expect(page.getByText('考试时间到，将自动交卷。')).toBeVisible()
  await page.clock.runFor(3500)
  // The refusal comes with a normal HTTP status and `success: false`, so it is the body that tells
  // of the failure. It is given once, and the second signature goes through.
  const refusal = { success: false, message: '系统繁忙' }
  await page.route('**/commitPaper?**', (route) => route.fulfill({ json: refusal }), { times: 1 })
  await drawSignature(page)
  await expect(page.getByText('交卷失败，请重试 系统繁忙')).toBeVisible()
  await press(page, '交卷')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await drawSignature(page)
  // The one answer given was wrong, so the score is 0, which has to be shown as a number.
  await expect(page.getByText('0', { exact: true })).toBeVisible()
  await expect(page.getByText('考试不合格')).toBeVisible()
})

test('a changed clock does not move the end of an exam, but a phone that slept has lost the time', async ({
  as,
}) => {
  const page = await as('zhangwei')
  let asleep = 0
  await page.route('**/exam/api/**', async (route) => {
    const response = await route.fetch()
    // Shifts the `Date` header of the server's answers while their bodies stay as they are, so the
    // test decides what time the server tells.
    const date = new Date(Date.now() + asleep).toUTCString()
    await route.fulfill({ response, headers: { ...response.headers(), date } })
  })
  await page.clock.install()
  await page.goto('/#/pages/tavix/zhshks?examid=1001&zskstime=30')
  await press(page, '关闭')
  const clock = page.getByRole('timer')
  await expect(clock).toHaveText(/^29:/)
  // The browser's clock jumps an hour ahead and then an hour back of the real time, while the
  // server's date stays true. The remaining time must stay within the thirtieth minute.
  for (const hours of [1, -1]) {
    await page.clock.setSystemTime(Date.now() + hours * 3_600_000)
    await press(page, '下一题')
    await page.clock.runFor(1000)
    await expect(clock).toHaveText(/^29:/)
  }
  // Now both the server and the phone are twenty minutes on, as after a sleep: 29 minutes less 20
  // leave 09, also after a reload.
  asleep = 20 * 60_000
  await page.clock.setSystemTime(Date.now() + asleep)
  await press(page, '下一题')
  await page.clock.runFor(1000)
  await expect(clock).toHaveText(/^09:/)
  await page.reload()
  await expect(clock).toHaveText(/^09:/)
})

test('all exams are listed by kind and time, each with its figures', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/kstongji')
  const exams = page.getByRole('button', { name: '考试名称' })
  await expect(exams.first()).toContainText('危险化学品装卸人员考试')
  const asked = page.waitForRequest('**/exam/api/exam/exam/paging')
  await press(page, '近一周')
  // `t` changes with each request, so any number will do; the rest of the body must match exactly,
  // with `riqiquj: 2` for the chosen week.
  expect((await asked).postDataJSON()).toEqual({
    params: {
      ...{ title: '', clazz: 1, openType: '', startTime: '', endTime: '' },
      ...{ riqiquj: 2, pageNo: 1 },
    },
    ...{ t: expect.any(Number), current: 1, size: 10 },
  })
  await press(page, '模拟考试')
  await press(page, '全部')
  await page.getByRole('button', { name: '全员模拟考试' }).click()
  await expect(page.getByText('模拟考试不进行统计')).toBeVisible()

  // Starts afresh here, so the requests of the steps above are not among those compared.
  const sent = calls(page)
  await page.route('**/getExamData?**', (route) => route.abort(), { times: 1 })
  await press(page, '日常答题')
  await exams.nth(1).click()
  await press(page, '重试')
  await expect(page.locator('figure')).toHaveCount(5)
  await expect(page.getByText('总考试人数：').locator('..')).toContainText('27')
  // The last request is the retry; it has to ask for the same exam as the one that was aborted.
  expect(sent.getExamData!.at(-1)).toEqual({ examId: '3002', quizDate: '' })

  await page.goto('/#/pages/tavix/kaoshijl')
  await page.getByRole('tab', { name: '日常答题' }).click()
  // They come ten at a time.
  await exams.nth(9).scrollIntoViewIfNeeded()
  await expect(exams.nth(10)).toBeVisible()
  // Just one figure is given, so the page has to cope with the others being absent.
  const figures = { data: { totalUserCount: 4321 } }
  await page.route('**/getExamData?**', (route) => route.fulfill({ json: figures }))
  await exams.first().click()
  await expect(page.getByText('考试类型：').last().locator('..')).toContainText('日常答题')
  await expect(page.getByText('4321')).toBeVisible()
})
