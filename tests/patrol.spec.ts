/*
 * Browser tests of the risk patrols: an officer opens a round, gives each check a result, reports
 * dangers and sends the round, while a manager looks at risks, figures and maps. Many of them
 * lose, delay or refuse an answer on purpose and then look at what the page keeps, what it asks
 * the officer and how many posts really went out. A danger is posted by itself from the page of
 * its check, before the round is sent, so the round has to agree with reports that may still be on
 * their way. A photo is taken before a step that needs one, and requests are watched before the
 * tap that causes them.
 */
import type { Page } from '@playwright/test'
import { dateAgo } from '../plant/dates.ts'
import { expect, test } from './app'
import { codePicture } from './codes'
import {
  answerWith,
  choosePicture,
  expire,
  holdBack,
  kept,
  loseAnswer,
  nameEach,
  sendWithSlowSignature,
  posts,
  questions,
  settleChanges,
  showPictures,
  signIn,
  swipe,
  takePhoto,
  tappable,
} from './steps'

const shower = '酸站加药间洗眼器'
/**
 * The name is matched as a part of the button's text, and several rounds can fit, so the first one
 * is taken.
 */
const task = (page: Page, name: string) => page.getByRole('button', { name }).first()
/**
 * Checks are counted from 1, as on the screen, while `nth` counts from 0: check 2 is `nth(1)`.
 */
const check = (page: Page, number: number) => page.getByRole('listitem').nth(number - 1)
/**
 * This button ends the page of a check. It gives the check its result, sends a report if there is
 * a new danger, and leads back to the list.
 */
const found = (page: Page) => page.getByRole('button', { name: '提交并返回风险列表' })
const send = (page: Page) => page.getByRole('button', { name: '提交巡检数据' })

test('a round keeps what was found through a report, refreshes and an expired sign-in, and is sent once', async ({
  as,
}) => {
  const page = await as('tianxiaoyu')
  // Once a listener is there, each dialog needs an answer from it, or the page would stand still.
  // Accepting lets the reloads below go on.
  page.on('dialog', (dialog) => dialog.accept())
  await page.getByRole('button', { name: '风险管控' }).click()
  const due = page.getByRole('button', { name: shower })
  await expect(due).toHaveCount(1)
  await due.click()
  // The mark of a check only shows, and a double tap with gloves opens its page once.
  await check(page, 1).getByText('未检查').dblclick()
  // Nothing was chosen on the page of the first check, and it counts as 无隐患 further down.
  await found(page).click()
  await check(page, 2).click()
  await expect(page.getByRole('heading', { name: '巡检详情' })).toBeVisible()

  await page.getByLabel('一般事故隐患').check()
  await page.getByLabel('隐患详情').fill('指示灯不亮')
  // The text has to be kept before the reload, or the form could not bring it back.
  await kept(page, '指示灯不亮')
  // A weak phone takes a photo and starts the page again.
  await page.reload()
  await takePhoto(page, '隐患视图一')
  // The report reaches the server but its answer does not reach the page. `reported` gathers the
  // posts, and its length shows later that nothing was sent twice.
  const reported = await loseAnswer(page, '/dpDangerList/addOneLog')
  await found(page).click()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  // It may have arrived: the danger is not taken back without a word.
  await page.getByLabel('已检查无隐患').check()
  await found(page).click()
  // The question comes because the report may already count. 留下 stays with the danger, so the
  // change to no danger does not go through.
  await page.getByRole('button', { name: '留下' }).click()
  // The round counts the danger as it was reported.
  await page.getByLabel('疑似重大事故隐患').check()
  await found(page).click()
  // The officer has just chosen 疑似重大事故隐患, but the server already has the first report. Giving up
  // the new content leaves 一般隐患, the result that was reported.
  await settleChanges(page, '上次的提交已经生效', '放弃这些内容')
  await expect(check(page, 1)).toContainText('无隐患')
  await expect(check(page, 2)).toContainText('一般隐患')
  expect(reported).toHaveLength(1)
  // `fxczid` counts from 0, so the second check is 1. The result goes out both as a number and in
  // words.
  expect(reported[0]).toMatchObject({
    fengxianid: 'FX1017',
    fxczid: 1,
    fxczreason: '标识不清',
    xjjgindex: 2,
    xjjgvalue: '一般事故隐患',
  })
  expect(reported[0]).not.toHaveProperty('idfxczinfo')

  await page.getByLabel('巡检情况').fill('已通知电工')
  await takePhoto(page, '巡检视图一')
  await kept(page, '已通知电工')
  // The photo has to be uploaded and its path kept before the sign-in expires, since the page is
  // loaded again right after that.
  await kept(page, 'upload/')
  await expire(page)
  await page.reload()
  // The expired sign-in shows when the round is sent. After signing in the officer is back in the
  // same round, with the text and the results of the checks still there.
  await send(page).click()
  await signIn(page, 'tianxiaoyu')
  await expect(page.getByLabel('巡检情况')).toHaveValue('已通知电工')
  await expect(check(page, 2)).toContainText('一般隐患')

  const rounds = await loseAnswer(page, '/dpRiskPatrolLog/addOneLog')
  await send(page).click()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  await page.reload()
  await send(page).click()
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(page.getByRole('heading', { name: '风险管控' })).toBeVisible()
  // There were two taps on sending and a reload between them, but only one post. After the lost
  // answer the page finds out that the round had arrived instead of sending it again.
  expect(rounds).toHaveLength(1)
  await expect(page.getByRole('button', { name: '风险名称' }).first()).toBeVisible()
  // `due` is looked up afresh each time, so this tells that the round has left the list of those
  // to be done.
  await expect(due).toHaveCount(0)

  await page.getByRole('tab', { name: '已巡检' }).click()
  await task(page, shower).click()
  for (const text of ['一般事故隐患', '已通知电工', '田小雨'])
    await expect(page.getByRole('main').getByText(text, { exact: true })).toBeVisible()
  // The form has given way: from any number of rounds it is one tap home.
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByRole('heading', { name: '风险管控' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByRole('button', { name: '主页' })).toBeVisible()
})

test('what is seen after a try that arrived goes into a round of its own', async ({ as }) => {
  const page = await as('tianxiaoyu', 'pages/tavix/fengxiangk')
  await task(page, shower).click()
  await takePhoto(page, '巡检视图一')
  await page.getByLabel('巡检情况').fill('正常')
  // `rounds` goes on gathering after the first lost answer, so the second round below is in it as
  // well.
  const rounds = await loseAnswer(page, '/dpRiskPatrolLog/addOneLog')
  await send(page).click()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  // The round on the screen now differs from the one that was sent: check 2 gets a result and the
  // text changes before the next try.
  await check(page, 2).click()
  await page.getByLabel('已存在未整改隐患').check()
  await found(page).click()
  await page.getByLabel('巡检情况').fill('又冒烟')
  await send(page).click()
  // The first round stays as it arrived, and what was added is sent as a new one.
  await settleChanges(page, '上次的提交已经生效', '另记一次巡检')
  await expect(page.getByText('提交成功')).toBeVisible()
  expect(rounds).toEqual([
    expect.objectContaining({ xjqingk: '正常', taskid: expect.any(String) }),
    expect.objectContaining({ xjqingk: '又冒烟' }),
  ])
  // The first round has used up the task, so the second must not name it.
  expect(rounds[1]).not.toHaveProperty('taskid')

  // Neither passes for a round with the same words that never arrived.
  await page.goto('/#/pages/tavix/xunjianryxc?fengxianid=FX1017')
  await takePhoto(page, '巡检视图一')
  await page.getByLabel('巡检情况').fill('正常')
  // This time the post does not arrive, although a round with the text 正常 is already stored. The
  // page has to say that no result came, and not take the older round for this one.
  await loseAnswer(page, '/dpRiskPatrolLog/addOneLog', { arrives: false })
  await send(page).click()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  await send(page).click()
  await expect(page.getByRole('alertdialog')).toContainText('没有收到上次提交的结果')
})

test('a danger is reported once, another one at the same check too, and the later result counts', async ({
  as,
}) => {
  const page = await as('tianxiaoyu', 'pages/tavix/fengxiangk')
  await task(page, shower).click()
  // The name ends in 拍照 while the place is empty. Whether this button shows tells whether the page
  // wants a new danger or only repeats the earlier result.
  const place = page.getByRole('button', { name: '隐患视图一：拍照' })
  const major = page.getByRole('radio', { name: '疑似重大事故隐患' })
  const reports: unknown[] = []
  // The reports are counted when they are sent, whatever the server answers to them.
  page.on('request', (request) => {
    if (request.url().endsWith('/dpDangerList/addOneLog')) reports.push(request.postDataJSON())
  })
  await check(page, 2).click()
  await major.check()
  await takePhoto(page, '隐患视图一')
  await found(page).click()
  await expect(check(page, 2)).toContainText('重大隐患')

  // A check opens with the result that it was given.
  await check(page, 2).click()
  await expect(major).toBeChecked()
  await expect(place).toBeHidden()
  // Leaving the check with its result unchanged sends nothing, so there is still only one report.
  await found(page).click()
  await expect(check(page, 2)).toContainText('重大隐患')
  expect(reports).toHaveLength(1)

  await check(page, 2).click()
  // `click` is needed because `check` does nothing to a radio button that is already chosen.
  // Tapping the same result again opens the form for a further danger.
  await major.click()
  await expect(place).toBeVisible()
  await page.getByLabel('一般事故隐患').check()
  await takePhoto(page, '隐患视图一')
  await found(page).click()
  await expect(check(page, 2)).toContainText('一般隐患')
  // Both reports stay, 3 for the major danger and then 2 for the general one. The check shows the
  // later of them, although it is the less serious.
  expect(reports).toMatchObject([{ xjjgindex: 3 }, { xjjgindex: 2 }])
})

test('a danger counts in the round also when the officer did not wait for its report', async ({
  as,
}) => {
  const page = await as('tianxiaoyu', 'pages/tavix/fengxiangk')
  await task(page, shower).click()
  await check(page, 2).click()
  await page.getByLabel('疑似重大事故隐患').check()
  await takePhoto(page, '隐患视图一')
  const answer = await holdBack(page, '**/addOneLog')
  // The wait is set up before the tap and awaited before leaving, so the report is certainly on
  // its way when the officer goes back.
  const sent = page.waitForRequest('**/addOneLog')
  await found(page).click()
  await sent
  // `exact` is needed because 提交并返回风险列表 contains 返回 as well.
  await page.getByRole('button', { name: '返回', exact: true }).click()
  await expect(check(page, 2)).toContainText('未检查')
  answer()
  // The answer comes while the list is already open, and the mark changes there without opening
  // the check again.
  await expect(check(page, 2)).toContainText('重大隐患')
})

test('a round that waits for a report says so and stays when that is given up', async ({ as }) => {
  const page = await as('tianxiaoyu', 'pages/tavix/fengxiangk')
  await task(page, shower).click()
  await check(page, 2).click()
  await page.getByLabel('疑似重大事故隐患').check()
  await takePhoto(page, '隐患视图一')
  // This does nothing until the report has come in. The route then puts its own release here, and
  // the refusal is held until `refuse()` is called.
  let refuse = () => {}
  await page.route('**/dpDangerList/addOneLog', async (route) => {
    await new Promise<void>((now) => (refuse = now))
    await route.fulfill({ json: { success: false, message: '系统繁忙' } })
  })
  await found(page).click()
  await page.getByRole('button', { name: '返回', exact: true }).click()
  await takePhoto(page, '巡检视图一')
  // The round is sent while the report is still held, so it has to wait. Only then does the
  // refusal arrive.
  await send(page).click()
  refuse()
  await page.getByRole('button', { name: '放弃' }).click()
  await expect(page.getByText('有隐患未上报，巡检未提交')).toBeVisible()
  // Whether the danger counts is for the officer to say.
  await send(page).click()
  await expect(page.getByText('提交成功')).toBeVisible()
})

test('a round goes out with one tap, whatever was left out of it', async ({ as, plant }) => {
  const page = await as('shentao')
  await page.getByRole('button', { name: '扫一扫' }).click()
  await choosePicture(page, '拍照或从相册选择', await codePicture('FX1016'))
  await expect(check(page, 1)).toBeVisible()
  // The round was opened by a scanned code and must also survive a reload.
  await page.reload()

  const sent = posts(page)
  await send(page).click()
  await expect(page.getByText('巡检视图一不可为空')).toBeVisible()
  await takePhoto(page, '巡检视图一')
  await takePhoto(page, '巡检视图三')
  // The first tap was stopped by the missing photo, and taking the photos did not send the round
  // by itself either.
  expect(sent).not.toHaveProperty('addOneLog')
  // Only the first check is opened. The second stays untouched, which must not stop the round.
  await check(page, 1).click()
  await found(page).click()
  await send(page).click()
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(page.getByRole('heading', { name: '风险管控' })).toBeVisible()
  await page.getByRole('tab', { name: '已巡检' }).click()
  await page.getByRole('button', { name: '风险名称' }).first().click()
  await expect(page.getByRole('listitem')).toContainText(['已检查无隐患', '未检查'])
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByText('扫描风险点的二维码，开始巡检')).toBeVisible()
  // The scanner does not come again by itself, above all that he could tap.
  await page.getByRole('button', { name: '随手拍' }).click()
  // A Map keeps the order in which entries were added, so the last two files are the photos for
  // places one and three, in that order.
  const [first, third] = [...plant.files.keys()].slice(-2)
  // Both checks have `xjresult` 0 and count in `noyhnum`. Only `fxradio` tells the one that was
  // looked at from the one left out, which the record then shows as 未检查. The second photo place
  // was skipped and stays empty, so the third photo does not move up.
  expect(sent.addOneLog).toEqual({
    userId: plant.person('shentao')!.id,
    id: 'FX1016',
    taskid: 'scan',
    xjreslist: [
      {
        id: 0,
        number: 1,
        fxgkcsid: 'FX1016-1',
        info: '设施完好，前方一米内没有杂物',
        reason: '紧急时不能使用',
        fxradio: true,
        xjresult: 0,
      },
      {
        id: 1,
        number: 2,
        fxgkcsid: 'FX1016-2',
        info: '标识清楚，指示灯亮',
        reason: '标识不清',
        fxradio: false,
        xjresult: 0,
      },
    ],
    yhnum: { hasyhnum: 0, noyhnum: 2 },
    xjqingk: '',
    yjstimgaa: first,
    yjstimgbb: '',
    yjstimgcc: third,
    signimgaa: '',
    signimgbb: '',
    signimgcc: '',
  })
})

test('who has come to the end of a round is led to the checks that are left', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/xunjianryxc?fengxianid=FX1001')
  // The screen is small on purpose, so that the checks do not all fit and the button has to
  // scroll.
  await page.setViewportSize({ width: 320, height: 568 })
  for (const number of [1, 2]) {
    // The number falls with each check done: `7 - 1` gives 6 in the first turn and `7 - 2` gives 5
    // in the second. The button leads to the first check that is still open, and `ratio: 1` wants
    // it in view as a whole.
    await page.getByRole('button', { name: `未检查 ${7 - number} 项` }).click()
    await expect(check(page, number)).toBeInViewport({ ratio: 1 })
    await check(page, number).click()
    await found(page).click()
  }
})

test('a round waits for the signature that is still on its way', async ({ as }) => {
  const page = await as('shentao', 'pages/tavix/xunjianryxc?fengxianid=FX1016')
  await takePhoto(page, '巡检视图一')
  // The photo is uploaded first, so that only the signature is still missing when the round is
  // sent.
  await kept(page, 'upload/')
  const sent = await sendWithSlowSignature(page, '巡检', '/dpRiskPatrolLog/addOneLog')
  // The post must carry the path of the uploaded signature. An empty text would mean that the
  // round had gone out too early.
  expect(sent).toMatchObject({ signimgaa: expect.stringMatching(/^upload\//) })
})

test('nothing is sent for a risk point that has not loaded', async ({ as }) => {
  const page = await as('shentao', 'pages/tavix/fengxiangk')
  await page.route('**/queryRiskById?**', (route) => route.fulfill({ status: 502 }), { times: 1 })
  await task(page, '成品库二层安全出口').click()
  await expect(page.getByText('请求失败，请重试')).toBeVisible()
  // Without its checklist the round could only go out empty, so sending stays blocked until the
  // retry has brought the checks.
  await expect(send(page)).toBeDisabled()
  await page.getByRole('button', { name: '重试' }).click()
  await expect(check(page, 1)).toBeVisible()
})

test('a checklist that cannot be read is a failure, not a round without checks', async ({ as }) => {
  const page = await as('zhangwei')
  // `controls` is a text where a list belongs. The page must treat that like a failed request and
  // offer a retry, which then gets a proper list.
  await answerWith(page, '**/queryRiskById?**', { risk: { name: '储罐' }, controls: 'none' })
  await page.goto('/#/pages/tavix/xunjianryxc?fengxianid=1')
  await expect(page.getByText('请求失败，请重试')).toBeVisible()
  await answerWith(page, '**/queryRiskById?**', { risk: {}, controls: [{ content: '接地' }] })
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.getByRole('listitem')).toContainText('接地')
})

test('a manager goes from the risks of a level to the rounds at one of them', async ({ as }) => {
  const page = await as('qinzhiyuan', 'pages/tavix/fengxiangk')
  await page.route('**/getRiskCount?**', (route) => route.abort(), { times: 1 })
  await page.getByRole('button', { name: '风险分级管控' }).click()
  const major = page.getByRole('button', { name: '重大风险' })
  // The count failed, and a dash stands for the unknown number, which is not the same as 0处.
  await expect(major).toContainText('—处')
  await tappable(major)
  // Pulling the page down asks for the count again, and this time the answer comes through.
  await swipe(page, { x: 200, y: 200 }, { y: 300 })
  await expect(major).toContainText('2处')
  // The list for 较大风险 is held back while 重大风险 is chosen after it. When it arrives late, it must
  // not replace the two risks on the screen.
  const release = await holdBack(page, '**/getDepartTaskByUserId?**riskLevel=2&**')
  await page.getByRole('button', { name: '较大风险' }).click()
  await major.click()
  await expect(page.getByRole('button', { name: '负责人' })).toHaveCount(2)
  // The answer to what was asked before comes too late.
  const late = page.waitForResponse('**/getDepartTaskByUserId?**riskLevel=2&**')
  release()
  await late
  await expect(page.getByRole('button', { name: '负责人' })).toHaveCount(2)

  await page.getByLabel('名称/部门/负责人').fill('储罐')
  await page.getByRole('button', { name: '查询' }).click()
  await page.getByRole('button', { name: '负责人' }).click()
  await expect(page.getByText('每天一次')).toBeVisible()
  const patrolled = page.getByRole('tab', { name: '已巡检' })
  await expect(patrolled).toHaveText('已巡检 10')
  await page.getByText('巡检起始时间').last().scrollIntoViewIfNeeded()
  // The number on the tab grows from 10 to 20 when scrolling to the last round brings the next
  // page.
  await expect(patrolled).toHaveText('已巡检 20')
  await page.getByRole('tab', { name: '待巡检 1' }).click()
  await expect(page.getByText('巡检起始时间')).toHaveCount(1)
  await page.getByLabel('责任人名称').fill('没有这个人')
  // Changing the tab is enough to apply the name that was typed, and no round fits it.
  await patrolled.click()
  await expect(patrolled).toHaveText('已巡检 0')
})

test('every field of a round and of its risk stands in its own place', async ({ as }) => {
  const page = await as('zhangwei')
  await showPictures(page)
  // The null gives no button, so `nth(0)` is the full record and `nth(1)` the odd one. That one
  // has its end as a number instead of a text, and 暂无数据 is expected for it.
  await answerWith(page, '**/getTaskByUserId?**', [
    null,
    {
      ...nameEach('riskId taskId logId riskName dispict patrol_time'),
      leveleng: '3',
      task_start_time: '2024-05-06 08:00:00',
      task_end_time: '2024-05-07 20:00:00',
    },
    { ...nameEach('riskId taskId riskName'), task_end_time: 1714953600000 },
  ])
  await page.getByRole('button', { name: '风险管控' }).click()
  const [first, odd] = [0, 1].map((nth) => page.getByRole('button', { name: '风险名称' }).nth(nth))
  // Level '3' reads as 重大风险, and the two times are cut to their days. The patrol time is shown as
  // it came.
  await expect(first!.locator('.line')).toHaveText([
    '风险名称：riskName',
    '风险等级：重大风险',
    '开始时间：2024-05-06',
    '截止时间：2024-05-07',
    '巡检时间：patrol_time',
    '风险描述：dispict',
  ])
  await expect(odd!).toContainText('截止时间：暂无数据')

  await answerWith(page, '**/queryRiskById?**', {
    risk: nameEach('name position dispict level result'),
    controls: [null, nameEach('fxgkcsid content reason')],
  })
  await first!.click()
  await expect(page.locator('.round .line')).toHaveText([
    '风险名称：name',
    '风险位置：position',
    '风险描述：dispict',
    '风险等级：level',
    '风险后果：result',
  ])
  // The null is dropped before the checks are numbered, so the remaining one has number 1. Its
  // reason stands before its content.
  await expect(page.getByRole('listitem')).toContainText(['1reasoncontent'])
  await page.getByRole('button', { name: '返回' }).click()

  // `imgs` holds two names for three places, so the third shows the `noimgss` picture. `dangerNum`
  // is 0 and must appear as 0, not as missing data.
  await answerWith(page, '**/dpRiskPatrolLog/queryById?**', {
    ...nameEach('riskName riskDispict patrolClass task_start_time task_end_time patrolTime'),
    ...nameEach('patrolInfo patrolOfficer'),
    imgs: 'one.jpg,two.jpg',
    inspectorsSignature: 'sign.png',
    dangerNum: 0,
    controlContent: [null, { ...nameEach('info reason'), xjresult: 3 }],
  })
  await page.getByRole('tab', { name: '已巡检' }).click()
  await expect(first!).toContainText('截止时间：2024-05-07巡检')
  await first!.click()
  await expect(page.locator('.info-row')).toHaveText([
    '风险名称riskName',
    '风险描述riskDispict',
    '巡检分类patrolClass',
    '隐患数量0',
    '开始时间task_start_time',
    '结束时间task_end_time',
    '巡检时间patrolTime',
    '巡检情况patrolInfo',
    '巡检人patrolOfficer',
    '巡检人签字',
  ])
  // Result 3 reads as 疑似重大事故隐患. The null before it takes no number here either.
  await expect(page.getByRole('listitem')).toHaveText('1reasoninfo疑似重大事故隐患')
  const pictures = page.getByRole('button', { name: /^巡检视图|签字/ }).locator('img')
  for (const [place, name] of ['one.jpg', 'two.jpg', 'noimgss.svg', 'sign.png'].entries())
    await expect(pictures.nth(place)).toHaveAttribute('src', new RegExp(`${name}$`))
})

test('the figures of a month are asked for by that month, and stand in their places', async ({
  as,
  plant,
}) => {
  const page = await as('fanyulan')
  const asked = questions(page, '/dp/dpRiskPatrolTask/')
  await answerWith(page, '**/getRiskCount?**', {
    ...nameEach('total time'),
    records: [null, { level: '较大风险', count: 2 }, { level: '重大风险', count: 3 }],
  })
  await answerWith(
    page,
    '**/getTaskOverallByUserId?**',
    nameEach('taskCount patrolledCount patrolledRatio waitingPatrolled overdueCount overdueRatio'),
  )
  const parts = ['patrolledTask', 'waitingTask', 'overdueTask']
  const dangers = ['rectifiedDanger', 'waitingDanger', 'overdueDanger']
  // Each of the six parts gets a second field ending in `Ratio`, such as `patrolledTask
  // patrolledTaskRatio`, so a count beside the wrong ratio is noticed.
  const figures = [...parts, ...dangers].map((part) => `${part} ${part}Ratio`).join(' ')
  const risk = nameEach(`riskId name officer task danger ${figures}`)
  await answerWith(page, '**/getDepartTaskByUserId?**', [null, risk])
  await page.getByRole('button', { name: '风险管控' }).click()
  await page.getByRole('button', { name: '风险分级管控' }).click()

  const [year, month] = dateAgo(0).split('-').map(Number) as [number, number]
  // The other month lies in the same year: the one before, or February when it is January. The
  // year in the expected questions can then stay as it is.
  const other = month === 1 ? 2 : month - 1
  // The levels are tapped in turn, and 重大风险 stays chosen at the end. That is why the other month
  // is expected only with level 3 below.
  for (const level of ['低风险', '一般风险', '较大风险', '重大风险'])
    await page.getByRole('button', { name: level }).click()
  await page.getByLabel('月份').click()
  await page.getByRole('button', { name: `${String(other).padStart(2, '0')}月` }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // The new month on the screen shows that the change has taken effect before the questions are
  // compared.
  await expect(page.locator('.column').first()).toContainText(`${other}月`)
  const { id } = plant.person('fanyulan')!
  const list = (level: string, of: number) =>
    `getDepartTaskByUserId?userId=${id}&riskLevel=${level}&year=${year}&month=${of}&queryParam=&pageNo=1`
  // The empty level stands for all risks, which the page asks for at first. After it come 0 to 3,
  // from 低风险 to 重大风险.
  for (const question of [
    `getTaskOverallByUserId?userId=${id}&year=${year}&month=${month}`,
    `getTaskOverallByUserId?userId=${id}&year=${year}&month=${other}`,
    ...['', '0', '1', '2', '3'].map((level) => list(level, month)),
    list('3', other),
  ])
    expect(asked).toContain(question)

  await expect(page.getByRole('group', { name: '风险等级' }).getByRole('button')).toHaveText([
    '全部风险total处',
    '重大风险3处',
    '较大风险2处',
    '一般风险0处',
    '低风险0处',
  ])
  await expect(page.locator('.coverage dl > div')).toHaveText([
    '任务数：taskCount',
    '已巡检：patrolledCount',
    '覆盖率：patrolledRatio',
    '待巡检：waitingPatrolled',
    '已超期：overdueCount',
    '超期率：overdueRatio',
  ])
  await expect(page.locator('.column .line')).toHaveText([
    `任务数：task${other}月`,
    '已巡检：patrolledTaskpatrolledTaskRatio',
    '待巡检：waitingTaskwaitingTaskRatio',
    '已超期：overdueTaskoverdueTaskRatio',
    `报隐患：danger${other}月`,
    '已整改：rectifiedDangerrectifiedDangerRatio',
    '未整改：waitingDangerwaitingDangerRatio',
    '已超期：overdueDangeroverdueDangerRatio',
  ])

  await answerWith(page, '**/dpRiskPlan/queryByRiskId?**', {
    ...nameEach('riskName officer plan'),
    personCount: 7,
  })
  const round = nameEach('officer patrolTime startTime endTime')
  // Some servers give the whole list with every page.
  await answerWith(page, '**/dpRiskPatrolTask/queryByRiskId?**', {
    patrolled: [null, round],
    waiting: null,
  })
  await page.getByRole('button', { name: '负责人' }).click()
  // The month chosen on the page before goes along to the page of the risk.
  await expect(page.locator('.month')).toHaveText(`${year}-${String(other).padStart(2, '0')}`)
  await expect(page.locator('.plan')).toHaveText('riskName巡检人员officer巡检计划plan人次7人')
  await expect(page.getByRole('main').last().getByText('没有更多了')).toBeVisible()
  await expect(page.getByRole('tab')).toHaveText(['已巡检 1', '待巡检 0', '已超期 0'])
  await expect(page.locator('.row .line')).toHaveText([
    '责任人：officer',
    '巡检起始时间：startTime',
    '巡检截止时间：endTime',
    '巡检时间：patrolTime',
  ])
})

test('a risk map that was replaced at the server shows at its next opening, and full screen', async ({
  as,
  plant,
}) => {
  const page = await as('zhangwei', 'pages/tavix/sisetu')
  const map = page.getByRole('button', { name: '新区四色图：放大' }).locator('img')
  // The width of the loaded file tells the two maps apart: the first is wider than 100, and the
  // new one is 9.
  const width = () => map.evaluate((image: HTMLImageElement) => image.naturalWidth)
  await page.getByRole('button', { name: '新区四色图' }).click()
  // The first map must have loaded before it is replaced, or the second opening would prove
  // nothing.
  await expect.poll(width).toBeGreaterThan(100)
  plant.storeDrawings([
    ['four_color_graph/new.jpg', '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9" />'],
  ])
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '新区四色图' }).click()
  await expect.poll(width).toBe(9)
  await map.click()
  // The full-screen picture must also be the new one, with a parameter after its file name.
  await expect(page.locator('.van-image-preview img')).toHaveAttribute('src', /new\.jpg\?/)
})
