/*
 * Drives the app through what can happen to a form between the tap that sends it and the answer:
 * its page is left, refreshed, tapped twice, or the sign-in ends. A typical test holds or replaces
 * a request with a route, acts on the page while it hangs, lets it go and then looks at the screen
 * or the posted body. Routes and listeners see only what comes after them, so they stand before
 * the tap that sends. `expire` signs out on the server alone: the browser keeps its token, and the
 * app learns of it only from a later answer.
 */
import { once } from 'node:events'
import { createServer, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { Page } from '@playwright/test'
import { workAtHeight as kind } from '../src/permits/kinds/workAtHeight.ts'
import { applicationStatus } from '../src/permits/states.ts'
import { expect, test } from './app'
import { answer, openTask, press, row, said, tasks, top } from './permitSteps'
import {
  changeAnswers,
  expire,
  holdBack,
  kept,
  posts,
  rememberSignIn,
  signIn,
  stopTime,
  takePhoto,
  tappable,
} from './steps'

/** From the list of rounds to a check, where a danger stands ready to be reported. */
async function findDanger(page: Page) {
  await press(page, '酸站加药间洗眼器')
  await press(page, '标识清楚，指示灯亮')
  await page.getByLabel('一般事故隐患').check()
  // The danger is not submitted here, so that each caller can first put its own route in the way
  // of the post.
  await takePhoto(page, '隐患视图一')
}

test('a permit that its applicant leaves on its way goes out, once', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/zypsqlist')
  const draft = top(page).getByRole('button', { name: /草稿/ })
  // `count()` does not wait for anything, so the list must show a draft before it is counted.
  await expect(draft.first()).toBeVisible()
  const drafts = await draft.count()
  // Gathers all applications instead of waiting for one, so that a second one would show in the
  // length.
  const applications: string[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/applyPhone')) applications.push(request.postData()!)
  })
  // Holds the submit halfway: the permit can be left and opened again before its application is
  // through.
  const goOn = await holdBack(page, '**/getFirstNode?*')
  await draft.first().click()
  await press(page, '提交申请')
  await press(page, '返回')
  await said(page, '正在提交，结果会提示您')
  // He looks whether it has gone out.
  await draft.first().click()
  await expect(top(page).getByRole('button', { name: '提交中' })).toBeVisible()
  goOn()
  await said(page, '提交成功')
  await expect(page.getByRole('heading', { name: '作业票申请列表' })).toBeVisible()
  // The locator is looked up anew each time: of three drafts, two must be left.
  await expect(draft).toHaveCount(drafts - 1)
  expect(applications).toHaveLength(1)
})

test('who has left a decision that is refused is led back to it, with all that he wrote', async ({
  as,
}) => {
  const page = await as('maqiang', tasks)
  // Does nothing until the request has come: the route then puts the resolver of that request
  // here.
  let refuse = () => {}
  await page.route('**/actTask/passPhone', async (route) => {
    await new Promise<void>((now) => (refuse = now))
    await route.fulfill({ json: { success: false, message: '流程已挂起' } })
  })
  await openTask(page, kind)
  await row(page, '审批通过意见').fill('现场已看过')
  await press(page, '提交通过意见')
  await press(page, '返回')
  // The first return leaves the permit, this one the list, so the refusal finds neither of them
  // open.
  await press(page, '返回')
  refuse()
  await expect(page.getByRole('alertdialog')).toContainText('流程已挂起')
  await answer(page, '返回查看')
  await expect(row(page, '审批通过意见')).toHaveValue('现场已看过')
  // From here the server itself answers, so the second try can succeed.
  await page.unroute('**/actTask/passPhone')
  await press(page, '提交通过意见')
  await said(page, '提交成功')
})

test('a double tap answers one question, not the next one behind it', async ({ as }) => {
  const page = await as('zhangwei')
  let refuse = () => {}
  // One promise for both requests: the two refusals come together, and one question has to wait
  // behind the other.
  const refusal = new Promise<void>((now) => (refuse = now))
  await page.route(/appEdit|modifyPassword/, async (route) => {
    await refusal
    await route.fulfill({ json: { success: false, message: '系统维护中' } })
  })
  for (const form of ['user/useredit', 'tavix/mimaxiugai']) {
    // Only the part after `#` changes, so the document stays loaded and the first submit goes on
    // hanging.
    await page.goto(`/#/pages/${form}`)
    const submit = top(page).getByRole('button', { name: /^提 ?交$/ })
    await submit.waitFor()
    // `all()` does not wait either, hence the wait for the button before it. A form without such a
    // field just skips the loop.
    for (const field of await page.getByPlaceholder(/新密码/).all()) await field.fill('safe-2027')
    await submit.click()
    await press(page, '返回')
  }
  refuse()
  // `mouse.click` taps a point at once, whatever is there, so the question must take taps before
  // it.
  await tappable(page.getByRole('button', { name: '放弃' }))
  // A tap beside it answers none.
  await page.mouse.click(10, 10)
  // Both clicks fall on the same place. The first discards one form; if the second reached the
  // next question, nothing would be left for the answer below.
  await page.getByRole('button', { name: '放弃' }).dblclick()
  await answer(page, '返回查看')
  await expect(top(page).getByRole('button', { name: /^提 ?交$/ })).toBeVisible()
})

test('a report whose photo is still on its way goes out from a tab that was left', async ({
  as,
}) => {
  const page = await as('li_ming', 'pages/index/index?cur=camerass')
  // With the upload held, the report cannot name its photo yet, and both tabs are changed before
  // it arrives.
  const arrive = await holdBack(page, '**/sys/common/upload')
  await takePhoto(page, '隐患视图一')
  await page.getByLabel('隐患详情').fill('酸管法兰滴漏')
  await page.getByRole('button', { name: '提交隐患' }).click()
  await page.getByRole('button', { name: '主页' }).click()
  await page.getByRole('button', { name: '隐患治理' }).click()
  arrive()
  await expect(page.getByRole('button', { name: '酸管法兰滴漏' })).toBeVisible()
  await press(page, '返回')
  await page.getByRole('button', { name: '随手拍' }).click()
  // The report has gone out, so its words must not be left in the form for a second one.
  await expect(page.getByLabel('隐患详情')).toHaveValue('')
})

// An empty photo skips that step, and an address that ends in `=` gets the id of a danger: 整改
// opens `yhzlinfo?yhzlid=` with the id behind it, while 巡检 already has its `FX1017`.
for (const [what, who, photo, address] of [
  ['隐患', 'li_ming', '隐患视图一', 'index/index?cur=camerass'],
  ['整改', 'zhangwei', '整改视图一', 'tavix/yhzlinfo?yhzlid='],
  ['验收', 'wangfang', '', 'tavix/yhzlwys?yhzlid='],
  ['巡检', 'tianxiaoyu', '巡检视图一', 'tavix/xunjianryxc?fengxianid=FX1017'],
] as const)
  test(`${what}: what is on its way takes no changes, which would get lost`, async ({
    as,
    plant,
  }) => {
    // In state '1' a danger belongs to its rectifier, in any other to its acceptor. For an address
    // that needs no id nothing may be found, and `danger` is then not read.
    const danger = plant.dangers.find(
      ({ state, rectifier, acceptor }) => who === (state === '1' ? rectifier : acceptor),
    )!
    const page = await as(who, `pages/${address}${address.endsWith('=') ? danger.id : ''}`)
    if (photo) await takePhoto(page, photo)
    const path = /addOneLog|HiddenDanger/
    const answer = await holdBack(page, path)
    const sent = page.waitForRequest(path)
    await press(page, new RegExp(`^提交${what}`))
    // Typing before the request is out would change the form that is sent, not one on its way.
    await sent
    const words = top(page).getByLabel(new RegExp(`^${what}(详情|情况)`))
    await words.evaluate((field) => field.scrollIntoView({ block: 'center' }))
    // `force` leaves out Playwright's own checks, which would wait for a field that takes no input
    // until the test times out.
    await words.click({ force: true })
    await page.keyboard.type('又滴漏')
    answer()
    await said(page, '提交成功')
  })

test('a decision that was left when the sign-in ended waits for its author', async ({ as }) => {
  const page = await as('maqiang', tasks)
  await openTask(page, kind)
  await row(page, '审批通过意见').fill('现场已看过')
  const goOn = await holdBack(page, '**/actTask/passPhone')
  await press(page, '提交通过意见')
  // The held decision already carries its token. When it goes on, the server no longer knows that
  // token.
  await expire(page)
  await press(page, '返回')
  // The list beneath finds out first.
  await page.getByRole('searchbox').fill('高处')
  await page.getByRole('searchbox').press('Enter')
  await expect(page.getByLabel('账号')).toBeVisible()
  // Let go before the new sign-in, so that the decision fails while the sign-in page covers it.
  goOn()
  await signIn(page, 'maqiang')
  await expect(row(page, '审批通过意见')).toHaveValue('现场已看过')
})

test('a round and its danger that were left when the sign-in ended come back as they lay', async ({
  as,
}) => {
  const page = await as('tianxiaoyu', 'pages/tavix/fengxiangk')
  await findDanger(page)
  const goOn = await holdBack(page, '**/dpDangerList/addOneLog')
  await press(page, '提交并返回风险列表')
  await press(page, '返回')
  await takePhoto(page, '巡检视图一')
  await press(page, '提交巡检数据')
  await press(page, '返回')
  await expire(page)
  // The danger now reaches the server without a valid sign-in, while the round is still waiting
  // for it.
  goOn()
  await signIn(page, 'tianxiaoyu')
  const round = page.waitForRequest('**/dpRiskPatrolLog/addOneLog')
  // Only the danger is sent again by hand. The round has to follow by itself and count it.
  await press(page, '提交并返回风险列表')
  expect((await round).postDataJSON()).toMatchObject({ yhnum: { hasyhnum: 1 } })
})

test('a form that has arrived beneath the sign-in page is not to be filled in again', async ({
  as,
  plant,
}) => {
  const danger = plant.dangers.find(({ rectifier }) => rectifier === 'zhangwei')!
  const page = await as('zhangwei', 'pages/tavix/yhzhili')
  await page.goto(`/#/pages/tavix/yhzlinfo?yhzlid=${danger.id}`)
  await takePhoto(page, '整改视图一')
  let answer = () => {}
  const answered = new Promise<void>((now) => (answer = now))
  await page.route('**/rectifyHiddenDanger', async (route) => {
    // The server does its work at once; only its answer is kept from the page.
    const response = await route.fetch()
    await answered
    await route.fulfill({ response })
  })
  await press(page, '提交整改数据')
  // `danger` is the plant's own record, so its state shows when the server is done. Signing out
  // earlier could get the request refused.
  await expect.poll(() => danger.state).toBe('2')
  await expire(page)
  await press(page, '返回')
  await press(page, '我整改')
  await expect(page.getByLabel('账号')).toBeVisible()
  answer()
  await said(page, '提交成功')
  // A form that was still kept would come back after this refresh and sign-in; the title shows the
  // list instead.
  await page.reload()
  await signIn(page, 'zhangwei')
  await expect(page).toHaveTitle('隐患治理')
})

test('a person who is chosen after a refresh reaches the form', async ({ as }) => {
  const page = await as('zhangwei', 'pages/index/index?cur=camerass')
  // Should the page ask before a refresh, it gets a yes. Once there is a listener, a dialog left
  // unanswered would block the page.
  page.on('dialog', (dialog) => dialog.accept())
  await page.getByLabel('隐患详情').fill('酸管法兰滴漏')
  await page.getByLabel('验收人').click()
  // The refresh comes while the choice of persons is open, so the form that gets the name has to
  // be restored as well.
  await page.reload()
  await page.getByRole('button', { name: '王芳' }).click()
  await expect(page.getByLabel('验收人')).toHaveValue('王芳')
  await expect(page.getByLabel('隐患详情')).toHaveValue('酸管法兰滴漏')

  await page.goto('/#/pages/tavix/zypmblist')
  await press(page, /模板名称.*高处作业/)
  await row(page, '作业内容').fill('更换天窗')
  await row(page, '监护人').click()
  await page.reload()
  await press(page, '赵磊')
  await expect(row(page, '监护人')).toHaveValue('赵磊')
  await expect(row(page, '作业内容')).toHaveValue('更换天窗')
})

test('a round waits for the danger that was found there, also where a refresh has come between', async ({
  as,
}) => {
  const page = await as('tianxiaoyu', 'pages/tavix/fengxiangk')
  page.on('dialog', (dialog) => dialog.accept())
  await findDanger(page)
  // These words begin the name of the photo from `takePhoto`. A refresh before they are in the
  // history state would lose the picture.
  await kept(page, '现场')
  await page.reload()
  const arrive = await holdBack(page, '**/dpDangerList/addOneLog')
  await press(page, '提交并返回风险列表')
  await press(page, '返回')
  await takePhoto(page, '巡检视图一')
  const round = page.waitForRequest('**/dpRiskPatrolLog/addOneLog')
  await press(page, '提交巡检数据')
  arrive()
  expect((await round).postDataJSON()).toMatchObject({ yhnum: { hasyhnum: 1, noyhnum: 1 } })
})

test('a form whose submit a refresh has ended comes back, though the sign-in has ended, too', async ({
  as,
  plant,
}) => {
  const danger = plant.dangers.find(({ rectifier }) => rectifier === 'zhangwei')!
  const page = await as('zhangwei', 'pages/tavix/yhzhili')
  page.on('dialog', (dialog) => dialog.accept())
  await press(page, danger.riskName)
  await takePhoto(page, '整改视图一')
  // A handler that does nothing leaves the request hanging without an answer; `times: 1` lets the
  // next try through.
  await page.route('**/rectifyHiddenDanger', () => {}, { times: 1 })
  await press(page, '提交整改数据')
  await press(page, '返回')
  await expect(page).toHaveTitle('隐患治理')
  await expire(page)
  // The list finds out that the sign-in has ended before the form is drawn.
  const draw = await holdBack(page, /MendPage.*js/)
  await page.reload()
  await signIn(page, 'zhangwei')
  draw()
  await press(page, '提交整改数据')
  // The first try ended without an answer, so the form asks before it sends the same again.
  await answer(page, '再次提交')
  await said(page, '提交成功')
})

test('two dangers count in their round, though a refresh has ended the wait for both', async ({
  as,
}) => {
  const page = await as('tianxiaoyu', 'pages/tavix/fengxiangk')
  page.on('dialog', (dialog) => dialog.accept())
  await findDanger(page)
  await page.route('**/dpDangerList/addOneLog', () => {}, { times: 1 })
  await press(page, '提交并返回风险列表')
  await press(page, '返回')
  const checks = top(page).getByRole('listitem')
  await checks.first().getByRole('button').click()
  await top(page).getByLabel('疑似重大事故隐患').check()
  await takePhoto(page, '隐患视图一')
  // The button changes its name once the place has a picture.
  await expect(top(page).getByRole('button', { name: '隐患视图一：重新拍照' })).toBeVisible()
  await top(page).getByLabel('隐患详情').fill('门关不严')
  await kept(page, '门关不严')
  // The plant has a new list by now; the round goes on with the one that it began with.
  await changeAnswers<{ controls: object[] }>(page, '**/queryRiskById?*', (point) => ({
    ...point,
    controls: [{ fxgkcsid: 'new', content: '新措施' }, ...point.controls],
  }))
  // The new check stands in front of the others, so a danger matched to its check by position
  // would land on the wrong one.
  await page.reload()
  await press(page, '提交并返回风险列表')
  await answer(page, '再次提交')
  // The question belonged to the first danger, the only one already tried. Once that is sent, the
  // second lies open with its tick.
  await expect(top(page).getByLabel('疑似重大事故隐患')).toBeChecked()
  // A tap that comes too soon counts as the second one of a glove.
  await expect(async () => {
    await press(page, '提交并返回风险列表')
    // The short timeout leaves `toPass` time to press again when a tap was not counted.
    await expect(checks).toContainText(['重大隐患', '一般隐患'], { timeout: 2000 })
  }).toPass()
})

test('what one person has left on its way does not come back for the next one', async ({ as }) => {
  const page = await as('tianxiaoyu', 'pages/tavix/fengxiangk')
  page.on('dialog', (dialog) => dialog.accept())
  await findDanger(page)
  // Without `times`, no try ever gets an answer, so the danger stays on its way to the end.
  await page.route('**/dpDangerList/addOneLog', () => {})
  await press(page, '提交并返回风险列表')
  await press(page, '返回')
  await expire(page)
  await press(page, '返回')
  await expect(page.getByLabel('账号')).toBeVisible()
  await signIn(page, 'sunli')
  await expect(page.getByLabel('我的信息')).toContainText('孙丽')
  // Her own second sign-in, and then a refresh, are further moments at which a kept form could
  // come back.
  await expire(page)
  await page.getByRole('button', { name: '通知公告' }).click()
  await signIn(page, 'sunli')
  await expect(page.getByLabel('我的信息')).toContainText('孙丽')
  await page.reload()
  await expect(page.getByLabel('我的信息')).toContainText('孙丽')
  await expect(page).toHaveTitle('主页')
})

test('a withdrawn permit that was changed is still to be sent after a refresh, not only saved', async ({
  as,
}) => {
  const page = await as('zhangwei')
  page.on('dialog', (dialog) => dialog.accept())
  await changeAnswers<{ records: object[] }>(page, '**/actBusiness/listData?*', (list) => ({
    ...list,
    records: list.records.map((one) => ({ ...one, status: applicationStatus.withdrawn })),
  }))
  // Opened only now, so that the list is read through the changed answers.
  await page.goto('/#/pages/tavix/zypsqlist')
  await press(page, /高处作业.*已撤回/)
  await row(page, '是否重新申请').click()
  await row(page, '是否编辑申请').click()
  await row(page, '作业内容').fill('更换天窗')
  // Ends the editing that the same switch began, so the form no longer shows by itself that it was
  // changed.
  await row(page, '是否编辑申请').click()
  // The connection breaks off, so the app cannot tell whether the application has arrived.
  await page.route('**/actBusiness/applyPhone', (route) => route.abort())
  await press(page, '提交申请')
  await said(page, '没有收到提交结果，请重试')
  await page.reload()
  await expect(top(page).getByRole('button', { name: '提交申请' })).toBeVisible()
})

test('who may not see a list reads so, and is offered no other try', async ({ as }) => {
  const page = await as('zhangwei')
  await page.route('**/actTask/todoList?*', (route) =>
    route.fulfill({ status: 403, json: { status: 403, message: 'Forbidden' } }),
  )
  await page.goto(`/#/${tasks}`)
  // The whole text has to match: a button for another try inside the alert would fail here.
  await expect(page.getByRole('alert')).toHaveText('拒绝访问')
})

test('an answer is neither kept nor waited for where another one hangs', async ({
  browser,
  server,
}) => {
  // A real one: the browser has no cache while Playwright answers in a server's place.
  const asked: ServerResponse[] = []
  const gateway = createServer(async ({ url, headers }, response) => {
    // `push` gives the new length, so only the first request for the list is left hanging. Other
    // paths are not counted.
    if (url!.startsWith('/actTask/todoList') && asked.push(response) === 1) return
    const answer = await fetch(server.url + url, {
      headers: { 'X-Access-Token': String(headers['x-access-token']) },
    })
    const type = answer.headers.get('Content-Type') ?? ''
    // Allows the browser to reuse an answer for ten minutes, which the app must not let happen.
    response.writeHead(answer.status, { 'Content-Type': type, 'Cache-Control': 'max-age=600' })
    response.end(Buffer.from(await answer.arrayBuffer()))
  }).listen(0, '127.0.0.1')
  // Port 0 takes any free port, and `address()` knows it only once the server listens.
  await once(gateway, 'listening')
  const context = await browser.newContext()
  await rememberSignIn(context, server.url, 'maqiang')
  const page = await context.newPage()
  await page.goto(
    `http://127.0.0.1:${(gateway.address() as AddressInfo).port}/#/pages/tavix/zypindex`,
  )
  // The second visit must not wait for the first request, which still hangs, and the third must
  // not use the second one's answer from the cache.
  for (const requests of [1, 2, 3]) {
    await press(page, '作业票待办列表')
    await expect.poll(() => asked.length, { timeout: 5000 }).toBe(requests)
    await press(page, '返回')
  }
  await context.close()
  gateway.closeAllConnections()
  gateway.close()
})

test('a long text stays in its place while one types at the end of a page, also where the browser does not hold it', async ({
  as,
}) => {
  const page = await as('maqiang', tasks)
  await openTask(page, kind)
  // Like an iPhone.
  await top(page).evaluate((page) => (page.style.overflowAnchor = 'none'))
  const opinion = row(page, '审批通过意见')
  await opinion.fill('已看\n'.repeat(9))
  await top(page).evaluate((page) => page.scrollTo(0, page.scrollHeight))
  const { y } = (await opinion.boundingBox())!
  await opinion.press('a')
  await expect(opinion).toHaveValue(/a/)
  // Zero digits allow less than half a pixel: from 300, 300.4 passes and 300.6 does not.
  expect((await opinion.boundingBox())!.y).toBeCloseTo(y, 0)
})

for (const [what, address, row, submit] of [
  ['check', 'xunjianryxc?fengxianid=FX1001', /未检查$/, '提交并返回风险列表'],
  ['drill', 'yjyanlian', /二硫化碳储罐泄漏/, '提交演练数据'],
] as const)
  test(`a slow second tap does not send the ${what} that the first one has opened`, async ({
    as,
  }) => {
    const open = async () => {
      const page = await as('tianxiaoyu', `pages/tavix/${address}`)
      const opener = top(page).getByRole('button', { name: row }).first()
      const place = await tappable(opener)
      return { page, place, opener, button: top(page).getByRole('button', { name: submit }) }
    }
    // Opened by keyboard, the page shows where its submit usually stands: there the row is tapped.
    const usual = await open()
    await usual.opener.press('Enter')
    const { y, height } = (await usual.button.boundingBox())!
    const middle = y + height / 2

    const { page, place, opener, button } = await open()
    // Moves the middle of the row onto the middle of the submit: with that at 700 and a row 60
    // high at 300, the margin is 700 - 300 - 30 = 370.
    await opener.evaluate(
      (row, way) => (row.style.cssText = `position: relative; margin-top: ${way}px; z-index: 1`),
      middle - place.y - place.height / 2,
    )
    await stopTime(page)
    await opener.click()
    await button.waitFor()
    await page.clock.runFor(700)
    await page.touchscreen.tap(195, middle + 15)
    // Real time, as the page's clock stands still: a wrongly sent form gets the chance to show.
    await page.waitForTimeout(300)
    await expect(button).toBeVisible()
  })

test('a slow second tap on the sheet of the last entry does not send the form beneath', async ({
  as,
}) => {
  const page = await as('wangfang', tasks)
  const sent = posts(page)
  await press(page, /任务名称： ?验收.*高处作业/)
  await row(page, '验收情况').fill('场地已清理')
  await expect(top(page).getByText('审批操作').first()).toBeAttached()
  // What comes late could push the submit away from its place, so all of it must be there before
  // scrolling.
  await expect(top(page).locator('img[src*=getHighlightImg]')).toBeAttached()
  const submit = top(page).getByRole('button', { name: '提交', exact: true })
  await submit.evaluate((button) => button.scrollIntoView({ block: 'end' }))
  await tappable(row(page, '验收时间'))
  await row(page, '验收时间').click()
  const done = page.getByRole('dialog').getByRole('button', { name: '确定' })
  // Measured while the sheet is open, because the second tap goes to the same point after the
  // button is gone.
  const { x, y, width, height } = await tappable(done)
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2)
  await stopTime(page)
  await tap()
  await page.clock.runFor(100)
  await done.waitFor({ state: 'hidden' })
  // With the 100 before, the second tap comes 700 milliseconds after the first.
  await page.clock.runFor(600)
  await tap()
  await page.waitForTimeout(300)
  // Shows that the submit was still in sight; had it moved away, an empty `sent` would prove
  // little.
  await expect(submit).toBeInViewport({ ratio: 1 })
  expect(sent).toEqual({})
})
