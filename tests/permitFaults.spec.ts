/*
 * Browser tests of permits whose requests fail, hang or lose their answer, and of pages that have
 * become outdated meanwhile. The helpers from `./steps` set up a fault and in several cases return
 * the requests they caught, so a test can compare what the user was told with how often something
 * was really sent. A fault has to be in place before the press that triggers the request. The
 * order of steps inside a test matters, because later ones build on the state the server reached
 * earlier, even where the page got no answer.
 */
import type { Page } from '@playwright/test'
import { workAtHeight as kind } from '../src/permits/kinds/workAtHeight.ts'
import { expect, test } from './app'
import { answer, fill, listed, openTask, press, row, said, tasks, top } from './permitSteps'
import { holdBack, kept, loseAnswer, posts, settleChanges } from './steps'

/** Whether a row is in sight, with nothing over it. */
const isOpenToView = (page: Page, label: string) =>
  row(page, label).evaluate((field) => {
    // The point is the middle of the field: at x 20, y 100 with a size of 200 by 40 it is (120,
    // 120). `elementFromPoint` gives the topmost element there, or null outside the viewport, so a
    // covered or scrolled-off field both yield false.
    const { x, y, width, height } = field.getBoundingClientRect()
    return field === document.elementFromPoint(x + width / 2, y + height / 2)
  })

const card = (page: Page, text: string | RegExp) => top(page).getByRole('button', { name: text })

test('a decision whose answer got lost is not taken twice, and its opinion is written', async ({
  as,
}) => {
  const approver = await as('maqiang', tasks)
  // Once a page has a listener for dialogs, it must answer them or the page stays blocked.
  // Accepting lets the reloads below go ahead if the browser asks about leaving.
  approver.on('dialog', (dialog) => dialog.accept())
  const passes = await loseAnswer(approver, '/actTask/passPhone')
  const opinions: string[] = []
  approver.on('request', (request) => {
    // Bodies are collected from here on, so the last line can show that neither the reload nor the
    // switch to a reject wrote another opinion.
    if (request.url().includes('/actTask/updateOpinion')) opinions.push(request.postData() ?? '')
  })
  await openTask(approver, kind)
  await row(approver, '审批通过意见').fill('现场已看过')
  await press(approver, '提交通过意见')
  await said(approver, '没有收到提交结果，请重试')

  // What he changes now comes too late, and the page says so, also after a refresh.
  await approver.reload()
  await expect(row(approver, '审批通过意见')).toHaveValue('现场已看过')
  await press(approver, '驳回')
  // Polling gives the page time to bring the field into view; a single look right after the press
  // could come too early.
  await expect.poll(() => isOpenToView(approver, '驳回至')).toBe(true)
  await press(approver, '提交驳回意见')
  await settleChanges(approver, '您的“通过”已经生效', '留在本页')
  const failure = { status: 502 }
  // Only one request fails, so the form cannot load after the reload, and the press on retry then
  // gets through.
  await approver.route('**/getForm?*', (route) => route.fulfill(failure), { times: 1 })
  await approver.reload()
  await press(approver, '重试')
  await said(approver, '您之后改动的内容没有生效')
  await press(approver, '提交驳回意见')
  await settleChanges(approver, '审批：驳回', '放弃这些内容')
  await said(approver, '作业票待办列表')
  // Submit was pressed three times, once to pass and twice to reject, yet a single pass request
  // went out. The opinions are compared as a set, so repeated writing is allowed as long as the
  // text stays the same.
  expect(passes).toHaveLength(1)
  expect(new Set(opinions.map((body) => JSON.parse(body).comment))).toEqual(new Set(['现场已看过']))
})

test('a history and a diagram that come late move nothing under the finger', async ({ as }) => {
  const approver = await as('maqiang', tasks)
  // The matching answers wait until `arrive` is called, so the position can be measured once
  // without them and once with them.
  const arrive = await holdBack(approver, /historicFlow|getHighlightImg/)
  await openTask(approver, kind)
  const decision = top(approver).getByRole('group', { name: '审批' })
  await decision.scrollIntoViewIfNeeded()
  const place = async () => (await decision.boundingBox())!.y
  const before = await place()
  arrive()
  // Both late parts must be in the page before the second measurement, otherwise it would compare
  // the same layout twice. Under two pixels of shift is tolerated.
  await expect(top(approver).getByText('审批操作').first()).toBeAttached()
  await expect(top(approver).locator('img[src*=getHighlightImg]')).toBeAttached()
  expect(Math.abs((await place()) - before)).toBeLessThan(2)
})

test('a task that was withdrawn meanwhile says so', async ({ as }) => {
  const applicant = await as('zhangwei', 'pages/tavix/zypmblist')
  applicant.on('dialog', (dialog) => dialog.accept())
  await press(applicant, /模板名称.*高处作业/)
  await fill(applicant, kind, { '作业高度(单位:米)': '16', 作业内容: '更换天窗' })

  await kept(applicant, '马强')
  await applicant.reload()

  // Nor does a lost answer leave two permits behind: the draft is known by what it holds.
  const drafts = await loseAnswer(applicant, '/actBusiness/phoneAdd')
  const applications = await loseAnswer(applicant, '/actBusiness/applyPhone')
  await press(applicant, '提交申请')
  await said(applicant, '没有收到提交结果，请重试')
  // The first attempt created the draft although its answer was lost. This one ends with a single
  // card in the list, and the count further down confirms that `phoneAdd` was sent once.
  await press(applicant, '提交申请')
  await expect(card(applicant, /更换天窗/)).toHaveCount(1)
  await press(applicant, /更换天窗.*草稿/)
  await press(applicant, '提交申请')
  await said(applicant, '没有收到提交结果，请重试')

  // What the guardian has in hands by now is not changed behind his back.
  const saves = await loseAnswer(applicant, '/actBusiness/editFormPhone')
  await row(applicant, '是否编辑申请').click()
  await row(applicant, '作业内容').fill('更换天窗和雨棚')
  await press(applicant, '提交发起人视图审批表')
  await settleChanges(applicant, '作业内容：更换天窗和雨棚', '放弃这些内容')
  await expect(card(applicant, /更换天窗/)).toContainText('处理中')
  // One draft, one application and no edit: the changed text is named to the applicant and given
  // up, not sent, because the permit is already being processed.
  expect([drafts, applications, saves].map(({ length }) => length)).toEqual([1, 1, 0])

  const guardian = await as('zhaolei', tasks)
  // The guardian opens the task before the withdrawal, so his page is outdated by the time he
  // rejects at the end.
  await openTask(guardian, kind)
  // To withdraw a permit takes no more than the list has told.
  await applicant.route('**/actBusiness/getForm?*', (route) => route.fulfill({ status: 502 }))
  await press(applicant, /更换天窗/)
  await row(applicant, '是否撤回申请').click()
  await applicant.getByRole('button', { name: '确定' }).click()
  // With `arrives: false` the withdrawal does not take effect. The next attempt does reach the
  // server and loses just its answer, which is why the page needs the same question about sending
  // again in both cases.
  await loseAnswer(applicant, '/actBusiness/cancelPhone', { arrives: false })
  await press(applicant, '提交撤回申请')
  await said(applicant, '没有收到提交结果，请重试')
  await expect(top(applicant).getByRole('button', { name: '提交撤回申请' })).toBeInViewport()
  const withdrawals = await loseAnswer(applicant, '/actBusiness/cancelPhone')
  await press(applicant, '提交撤回申请')
  await answer(applicant, '再次提交')
  await said(applicant, '没有收到提交结果，请重试')
  await applicant.reload()
  await press(applicant, '提交撤回申请')
  await expect(card(applicant, /更换天窗/)).toContainText('已撤回')
  // Counting began with the second attempt. The press after the reload adds no request, as the
  // withdrawal has already gone through.
  expect(withdrawals).toHaveLength(1)

  await press(guardian, '驳回')
  await press(guardian, '提交驳回意见')
  await said(guardian, '该任务已处理，请勿重复提交')
})

test('what was changed since a new permit got no answer is named, and leaves no second draft', async ({
  as,
}) => {
  const applicant = await as('zhangwei', 'pages/tavix/zypmblist')
  // His department comes only at the submit.
  await applicant.route('**/getUserTaskInfo?*', (route) => route.abort())
  await press(applicant, /模板名称.*高处作业/)
  await fill(applicant, kind, { '作业高度(单位:米)': '16', 作业内容: '更换天窗' })
  // Where the answer hangs, the check of the form waits for it no longer than a moment.
  await applicant.clock.install()
  // An empty handler neither answers nor aborts, so the request hangs. It is tried before the
  // aborting route, as Playwright asks the latest route first, and it serves one request.
  await applicant.route('**/getUserTaskInfo?*', () => {}, { times: 1 })
  await press(applicant, '提交申请')
  await applicant.clock.fastForward(10_000)
  await said(applicant, '必填项不可为空')
  await applicant.clock.resume()
  // Without a handler argument this removes the routes for that pattern, so the department can be
  // fetched at the next submit.
  await applicant.unroute('**/getUserTaskInfo?*')
  const drafts = await loseAnswer(applicant, '/actBusiness/phoneAdd')
  await press(applicant, '提交申请')
  await said(applicant, '没有收到提交结果，请重试')
  await row(applicant, '作业内容').fill('更换天窗和雨棚')
  await press(applicant, '提交申请')
  await settleChanges(applicant, '作业内容：更换天窗和雨棚', '放弃这些内容')
  await expect(card(applicant, /更换天窗/)).toHaveCount(1)
  expect(drafts).toHaveLength(1)
})

test('an acceptance that was saved but not passed waits for another try', async ({ as }) => {
  const acceptor = await as('wangfang', tasks)
  // Only the first pass is cut off, so the repeated submit at the end can succeed.
  await acceptor.route('**/actTask/passPhone', (route) => route.abort(), { times: 1 })
  await press(acceptor, /任务名称： ?验收.*高处作业/)
  await row(acceptor, '验收情况').fill('场地已清理')
  await press(acceptor, '提交')
  await said(acceptor, '没有收到提交结果，请重试')
  await expect(row(acceptor, '验收情况')).toHaveValue('场地已清理')

  await press(acceptor, '返回')
  // The lost request may still take effect, so going back asks first. Staying has to keep the page
  // usable for the second submit.
  const question = acceptor.getByRole('alertdialog')
  await expect(question).toContainText('离开后它仍可能生效')
  await question.getByRole('button', { name: '留下' }).click()
  await press(acceptor, '提交')
  await acceptor.getByRole('button', { name: '再次提交' }).click()
  await said(acceptor, '作业票待办列表')
})

test('a link that names one permit and the task of another decides on neither', async ({ as }) => {
  const approver = await as('maqiang')
  const mine = await listed(approver, '/actTask/todoList')
  // The link takes its permit id from the second task and its table and process ids from the
  // first, so its parts contradict each other.
  const [task, other] = ['高处作业', '动火作业'].map((name) =>
    mine.find(({ processName }) => processName === name),
  )
  const sent = posts(approver)
  await approver.goto(
    `/#/zypdbgczst?zypid=${other!.id}&tableid=${task!.tableId}&procInstId=${task!.procInstId}`,
  )
  await press(approver, '提交通过意见')
  await said(approver, '该链接指向的是另一张作业票')
  // An empty record means that the page posted nothing at all, neither a decision nor an opinion.
  expect(sent).toEqual({})
})
