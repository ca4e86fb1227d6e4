/*
 * The frame around the pages is tried out here: signing in and out, the stack of pages with its
 * way back, sheets and taps, lost connections, files that do not arrive, and what the phone keeps
 * between two starts. Tests talk to the app through the browser, while `plant` and `server` let
 * them change data, send notices or cut connections from the other side. Many depend on timing, so
 * they hold an answer back or stop the clock first, act, and then let things go on. A wait for a
 * request or response is set up before the action that causes it, or the event could pass unseen.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './app'
import { expire, fingersOn, holdBack, kept, signIn, stopTime, takePhoto, tappable } from './steps'

/**
 * Pages beneath the top one stay in the document but are inert, so this finds the heading of the
 * page that can be used.
 */
const title = (page: Page) => page.locator('main:not([inert]) header h1')

test('a person signs in and sees his day', async ({ page, plant }) => {
  // Three different numbers show whether each counter stands beside its own label.
  plant.counters.not_patrol_num = () => 3
  plant.counters.not_rectify_num = () => 5
  plant.counters.not_check_num = () => 8
  await page.goto('/')
  await page.getByRole('button', { name: '登录' }).click()
  await expect(page.getByText('请填写用户名')).toBeVisible()

  await signIn(page, 'zhangwei', 'wrong')
  await expect(page.getByRole('status').filter({ hasText: '密码' })).toBeVisible()
  await expect(page.getByLabel('账号')).toHaveValue('zhangwei')

  // The name has stayed in its field after the refusal, so the password alone is entered again.
  await page.getByLabel('密码:').fill('123456')
  await page.getByRole('button', { name: '登录' }).click()
  await expect(page.getByText('登录成功!')).toBeVisible()
  await expect(page.getByText('常用服务')).toBeVisible()
  await expect(page.getByLabel('我的信息')).toHaveText(
    '张伟部门：机修班职务：检修工电话：13900010001' +
      '未巡检： 共 3 条待整改： 共 5 条待验收： 共 8 条',
  )
})

test('the app is drawn with the last settings of the plant; what is sent waits for the new ones', async ({
  page,
  baseURL,
}) => {
  // This first visit leaves the settings on the phone. The reload below then has something to draw
  // with while the new ones are held back.
  await page.goto('/')
  // The function given to a Promise runs at once, so `arrive` is the real `resolve` before
  // anything can call it. The empty function satisfies TypeScript until then.
  let arrive = () => {}
  const arrival = new Promise<void>((resolve) => (arrive = resolve))
  await page.route('**/config.js', async (route) => {
    await arrival
    await route.fulfill({
      contentType: 'text/javascript',
      body: `window.PLANT_SETTINGS = { apiUrl: '${baseURL}/plant' }`,
    })
  })
  // The default would wait for the load event, which may itself wait for the held `config.js`.
  // With `commit` the test goes on as soon as the document begins to arrive.
  await page.reload({ waitUntil: 'commit' })
  await signIn(page, 'zhangwei')
  // The name and password are sent off while the settings are still missing. The request may leave
  // after `arrive`, and its address must begin with the new `apiUrl`.
  const asked = page.waitForRequest('**/sys/login')
  arrive()
  expect((await asked).url()).toBe(`${baseURL}/plant/sys/login`)
})

test('the files of the first page are asked for beside the app, not after it', async ({ as }) => {
  const page = await as('zhangwei', 'pages/nowhere')
  // The shell is held until `#start` is there. This widens the time in which the other files can
  // be asked for, so one that waits for the shell is clearly late.
  await page.route('**/shell-*.js', async (route) => {
    await page.locator('#start').waitFor()
    await route.continue()
  })
  const permits = ['dbdhfqr', 'dbdhjhra', 'sqinfodh', 'sqlookdh', 'yibinfodh']
  for (const address of ['', ...permits.map((end) => `#/pages/tavix/zyp${end}`)]) {
    // A change of the part after `#` alone would not load the document again. The empty page
    // between makes every round a true start.
    await page.goto('about:blank')
    await page.goto(`/${address}`, { waitUntil: 'commit' })
    // `undefined` keeps the wait going until something is drawn in `#app`. An empty list counts as
    // true in JavaScript, so it ends the wait and is the result hoped for.
    const late = await page.waitForFunction(() => {
      if (!document.querySelector('#app *')) return undefined
      const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
      const parts = files.filter(({ name }) => name.includes('/assets/'))
      const shell = parts.find(({ name }) => name.includes('/shell-'))!
      // A file is late if it was asked for after the shell had fully arrived. With the shell
      // complete at 300 ms, one begun at 120 passes and one begun at 310 is reported by name.
      return parts.filter((part) => part.startTime > shell.responseEnd).map(({ name }) => name)
    })
    expect(await late.jsonValue(), address).toEqual([])
  }
})

test('the badge follows notices; a connection that was lost is opened anew with the home tab', async ({
  as,
  plant,
  server,
}) => {
  const page = await as('zhangwei')
  const badge = page.getByRole('button', { name: '通知公告' }).locator('.badge')
  await expect(badge).toBeVisible()
  // The number is read first because the data may already hold unread notices. The `\b` in the
  // checks keeps a 1 from matching the beginning of 12.
  const before = parseInt(await badge.innerText())
  const zhangwei = plant.person('zhangwei')!
  plant.notify(zhangwei, '停车检修', '<p>明天停车</p>')
  await expect(badge).toHaveText(new RegExp(`^${before + 1}\\b`))

  // The connection is cut, and the change of tabs must open another. A further notice then proves
  // that the new one is really listened to.
  server.hangUp()
  const connection = page.waitForEvent('websocket')
  await page.getByRole('button', { name: '个人' }).click()
  await page.getByRole('button', { name: '主页' }).click()
  await connection
  plant.notify(zhangwei, '停车延期', '<p>后天停车</p>')
  await expect(badge).toHaveText(new RegExp(`^${before + 2}\\b`))

  // A count that was asked for before he looks, and comes later, counts nothing.
  const count = '**/annountCement/listByUser*'
  // The answer to the count is kept waiting while he opens the notices and comes back. It was
  // worked out before he looked, so it must not bring the badge back.
  const answer = await holdBack(page, count)
  const asked = page.waitForRequest(count)
  plant.notify(zhangwei, '停车取消', '<p>照常生产</p>')
  await asked
  await page.getByRole('button', { name: '通知公告' }).click()
  await page.goBack()
  const counted = page.waitForResponse(count)
  answer()
  await counted
  // `count()` looks once and does not wait. A frame is let pass first, so that a badge drawn from
  // the late answer would be seen.
  await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(drawn)))
  expect(await badge.count()).toBe(0)
})

test('back, forward and refresh keep page and query', async ({ as }) => {
  const page = await as('zhangwei')
  await page.getByRole('button', { name: '四色图' }).click()
  await expect(title(page)).toHaveText('四色图')
  await page.reload()
  await expect(title(page)).toHaveText('四色图')

  // The page's own button and the browser's ways back and forward are mixed on purpose: both must
  // move through the same history.
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByText('常用服务')).toBeVisible()
  await page.goForward()
  await expect(title(page)).toHaveText('四色图')
  await page.goBack()
  await expect(page.getByText('常用服务')).toBeVisible()

  await page.getByRole('button', { name: '个人' }).click()
  await expect(page.getByRole('button', { name: '密码修改' })).toBeVisible()
  await page.reload()
  await expect(page.getByRole('button', { name: '密码修改' })).toBeVisible()
})

test('any registered page opens by its address', async ({ as }) => {
  const page = await as('zhangwei', 'pages/addressbook/member?title=原液工段&orgCode=A03A01')
  await expect(title(page)).toHaveText('原液工段')
  await expect(page.getByRole('button', { name: '李明' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByText('常用服务')).toBeVisible()

  // The query ends in a broken percent sequence, on which `decodeURIComponent` throws. The page
  // for unknown addresses must still appear.
  await page.goto('/#/pages/nowhere/at-all?x=%E0%A4%A')
  await expect(page.getByText('页面不存在')).toBeVisible()
})

test('a wide screen shows a page as a centred column', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/yhzhili')
  await page.setViewportSize({ width: 1280, height: 800 })
  await expect(title(page)).toHaveText('隐患治理')
  // The column is centred: (1280 − 560) / 2 leaves 360 pixels on the left.
  expect(await page.locator('main > header').boundingBox()).toMatchObject({ x: 360, width: 560 })
})

test('the way back leads through pages that a refresh has unloaded', async ({ as }) => {
  const page = await as('zhangwei')
  await page.getByRole('button', { name: '通讯录' }).click()
  await page.getByRole('button', { name: '热电车间' }).click()
  await page.getByRole('button', { name: '郭斌' }).click()
  // The reload leaves the address and the history but takes the pages out of memory. The pages
  // beneath have to be built again from their addresses as he goes back.
  await page.reload()
  await expect(page.getByText('guobin@lanze.example.com')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(title(page)).toHaveText('热电车间')
  await page.goBack()
  await expect(title(page)).toHaveText('通讯录')
  await page.goForward()
  await expect(title(page)).toHaveText('热电车间')
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByText('常用服务')).toBeVisible()
})

test('a double tap with gloves opens one page and leaves one page', async ({ as }) => {
  const page = await as('zhangwei')
  // The clock is taken over before the first tap, so that timers set by the app from then on can
  // be stopped.
  await page.clock.install()
  const tapTwice = async (name: string, next: string) => {
    const button = page.getByRole('button', { name })
    // The place is measured before the first tap, because the second must fall on the same spot
    // when another page already lies there.
    const { x, y, width, height } = await tappable(button)
    const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2)
    // With time standing still, the second tap comes however slow the test is at no distance in
    // time from the first. The touchscreen is used since `click()` would wait until the button can
    // be reached.
    await stopTime(page)
    await tap()
    await expect(title(page)).toHaveText(next)
    await tap()
    await page.clock.resume()
    // Once the page takes taps again, it would show what the second tap did.
    await page.getByRole('button', { name: '返回' }).click({ trial: true })
    await expect(title(page)).toHaveText(next)
  }
  await tapTwice('作业票', '作业票')
  await page.goto('/#/pages/addressbook/level-address-book')
  await tapTwice('热电车间', '热电车间')
  // The way back is tapped twice as well: two steps would lead past the address book, one leaves
  // him there.
  await tapTwice('返回', '通讯录')
})

test('a finger that comes down while a sheet comes up chooses nothing there', async ({ as }) => {
  const page = await as('zhangwei', 'pages/common/helloWorld')
  const field = page.getByRole('textbox', { name: '类型' })
  const choice = page.getByRole('button', { name: '本周工作' })
  await expect(field).toHaveValue('日常记录')
  await page.clock.install()
  // `pauseAt` wants a moment that is still to come, hence the minute ahead. From here time moves
  // only by `runFor`.
  await page.clock.pauseAt(Date.now() + 60_000)
  await field.click()
  // 200 ms after the click the sheet is still on its way. The finger comes down then and is lifted
  // at 500 ms, when the sheet has had time to arrive under it.
  await page.clock.runFor(200)
  await choice.scrollIntoViewIfNeeded()

  const { x, y } = (await choice.boundingBox())!
  const touch = await fingersOn(page)
  await touch('touchStart', { x: x + 40, y: y + 20 })
  await page.clock.runFor(300)
  // The promise is wrapped in an object, as `evaluateHandle` would otherwise wait for it and the
  // finger would never be lifted. Listening on the window in the capture phase hears the click
  // before the page's own handlers do.
  const tapped = await page.evaluateHandle(() => ({
    click: new Promise((resolve) => addEventListener('click', resolve, { capture: true })),
  }))
  await touch('touchEnd')
  // Waiting for the click makes the check below mean something: the value is unchanged although a
  // click took place. The event itself is dropped, for nothing of it is needed.
  await tapped.evaluate(({ click }) => click.then(() => {}))
  await expect(field).toHaveValue('日常记录')
  // After another 100 ms an ordinary click must choose again, so the protection does not last.
  await page.clock.runFor(100)
  await choice.click()
  await expect(field).toHaveValue('本周工作')
})

test('a sheet takes the tap that comes just as a photo arrives in the form beneath', async ({
  as,
}) => {
  const page = await as('zhangwei', 'pages/common/helloWorld')
  // The upload gets no answer until `arrive()`, so the photo can be made to appear while the sheet
  // is open.
  const arrive = await holdBack(page, '**/sys/common/upload')
  await takePhoto(page, '照片1')
  const field = page.getByRole('textbox', { name: '类型' })
  await field.click()
  // The place is taken before the photo arrives, and the tap goes straight to it. Should the
  // arrival move the sheet or block taps for a moment, the choice would not be made.
  const { x, y } = await tappable(page.getByRole('button', { name: '本周工作' }))
  await stopTime(page)
  arrive()
  await page.getByLabel('照片1：重新拍照').locator('img').waitFor()
  await page.touchscreen.tap(x + 40, y + 20)
  await expect(field).toHaveValue('本周工作')
})

test('the way back closes a sheet before it leaves the page', async ({ as }) => {
  const page = await as('zhangwei')
  await page.goto('/#/pages/common/helloWorld')
  const choices = page.getByRole('button', { name: '本周工作' })
  await page.getByLabel('类型').click()
  await expect(choices).toBeVisible()
  // The first step back takes away the sheet and leaves the page; the second one leaves the page
  // too.
  await page.goBack()
  await expect(choices).toBeHidden()
  await expect(title(page)).toHaveText('helloWorld')
  await page.goBack()
  await expect(page.getByText('常用服务')).toBeVisible()

  // Where no page lies beneath, the phone asks the open layer itself, as the Escape key does.
  await page.getByRole('button', { name: '个人' }).click()
  await page.getByRole('button', { name: '扫码' }).click()
  await expect(page.getByRole('dialog', { name: '扫码' })).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(page.getByRole('dialog', { name: '扫码' })).toBeHidden()

  // Nor does it lie over a page that a link opens.
  await page.getByRole('button', { name: '扫码' }).click()
  await expect(page.getByRole('dialog', { name: '扫码' })).toBeVisible()
  // Setting the hash goes to another page as a link does, without loading the app again.
  await page.evaluate(() => (location.hash = '#/pages/common/helloWorld'))
  await expect(title(page)).toHaveText('helloWorld')
  await expect(page.getByRole('dialog', { name: '扫码' })).toBeHidden()
})

test('a sign-in that expires during a submit is told once, and the next person finds nothing', async ({
  as,
}) => {
  const page = await as('zhangwei')
  await page.getByRole('button', { name: '个人' }).click()
  await page.getByRole('button', { name: '设置' }).click()
  await page.getByRole('button', { name: '编辑' }).click()
  await expect(page.getByLabel('姓名')).toHaveValue('张伟')
  // The reload shows that the page can fetch its person again while the sign-in holds. After
  // `expire` the same session is refused.
  await page.reload()
  await expect(page.getByLabel('姓名')).toHaveValue('张伟')

  await expire(page)
  await page.getByRole('button', { name: '提交' }).click()
  // The refusal must give one message in all. The form's own 提交失败 would be a second report of the
  // same event.
  await expect(page.getByText('登录已过期')).toHaveCount(1)
  await expect(page.getByText('提交失败')).toHaveCount(0)
  await expect(page.getByLabel('账号')).toBeVisible()

  await signIn(page, 'sunli')
  await expect(page.getByLabel('我的信息')).toContainText('孙丽')
  // The steps forward lead into the history of the person before. The addresses may remain, but
  // the form must load 孙丽 and show nothing of 张伟.
  await page.goForward()
  await expect(title(page)).toHaveText('用户详情')
  await page.goForward()
  await expect(page.getByLabel('姓名')).toHaveValue('孙丽')
})

test('a form is still there when the phone loads the app again just as the sign-in ends', async ({
  as,
}) => {
  const page = await as('zhangwei', 'pages/user/useredit')
  await page.getByLabel('姓名').fill('张卫')
  // The reload below empties the memory, so the name can come back only from what was stored. It
  // has to be stored before the sign-in ends.
  await kept(page, '张卫')
  await expire(page)
  // A handler that does nothing leaves the request without an answer. The app is thus loaded again
  // while signing out is still under way.
  await page.route('**/sys/logout', () => {})
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('登录已过期')).toBeVisible()
  await page.reload()
  await signIn(page, 'zhangwei')
  await expect(page.getByLabel('姓名')).toHaveValue('张卫')
})

test('a half-filled form outlives an expired sign-in, but not for the next person', async ({
  as,
}) => {
  const page = await as('zhangwei')
  await page.getByRole('button', { name: '随手拍' }).click()
  await page.getByLabel('隐患详情').fill('管廊漏液')
  // The second page of departments is awaited so that this request is over before the sign-in
  // ends. Otherwise the expiry might already be met before the reload.
  const all = page.waitForResponse('**/getAllDeparts?*pageNo=2')
  await page.getByLabel('隐患部门').click()
  await all
  await expire(page)
  // The phone unloads the app and loads it again: the form still lies beneath.
  await page.reload()
  await expect(page.getByText('登录已过期')).toBeVisible()
  await expect(page.getByLabel('账号')).toBeVisible()
  await page.goBack()
  // A step back must not uncover pages that need a person: the sign-in page is still what he gets.
  await expect(page).toHaveTitle('登录')
  await page.reload()
  await signIn(page, 'zhangwei')
  // He returns to the department list, which was on top when the sign-in ended, and finds the
  // half-filled form one step beneath it.
  await expect(page).toHaveTitle('部门目录')
  // The browser's way forward leads to the sign-in page once more, which holds nobody who is signed in.
  await page.goForward()
  await expect(page).toHaveTitle('登录')
  await page.goBack()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByLabel('隐患详情')).toHaveValue('管廊漏液')

  await expire(page)
  await page.getByLabel('隐患部门').click()
  // This time somebody else signs in, and the form that was kept for 张伟 must be gone from the
  // document altogether.
  await signIn(page, 'sunli')
  await expect(page.getByLabel('我的信息')).toContainText('孙丽')
  await expect(page.getByLabel('隐患详情')).toHaveCount(0)
})

test('a person signs in and fills in a form while the server hands out another version', async ({
  page,
  baseURL,
}) => {
  // The old files answer 404, as they do when a server has replaced them. A call to `unroute` with
  // the same pattern ends this.
  const update = () => page.route('**/assets/**', (route) => route.fulfill({ status: 404 }))
  await page.goto('/')
  await expect(page.getByLabel('账号')).toBeVisible()
  // The sign-in page has to be on the screen first. The files missing then are those needed after
  // signing in.
  await update()
  await signIn(page, 'zhangwei')
  await expect(page.getByText('页面加载失败')).toBeVisible()
  // Safari and Firefox remember an import that has failed: the next try would fail as well.
  const askedInVainBy = await page.evaluate(() =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
      .filter(({ responseStatus }) => responseStatus === 404)
      .map(({ initiatorType }) => initiatorType),
  )
  // No file may have failed as a script import, so the app must have noticed the loss by another
  // kind of request before importing.
  expect(askedInVainBy).not.toContain('script')
  await page.unroute('**/assets/**')
  // The wait is set up before the reload, as the date wheels may be fetched early. They must be
  // there before `update()` cuts off the files again, so the picker opens without asking for more.
  const wheels = page.waitForResponse(
    (part) => /DateWheels.*js/.test(part.url()) && part.request().resourceType() === 'script',
  )
  await page.getByRole('button', { name: '重新加载' }).click()

  await page.getByRole('button', { name: '随手拍' }).click()
  await wheels
  await update()
  await page.getByLabel('整改期限').click()
  await expect(
    page
      .getByRole('dialog')
      .getByText(/^\d{4}年$/)
      .first(),
  ).toBeVisible()

  await page.getByRole('dialog').getByRole('button', { name: '关闭' }).click()
  await page.getByLabel('隐患详情').fill('管廊漏液')
  // The code of this page has not been fetched yet, so it fails while the half-filled form lies
  // beneath.
  await page.goto('/#/pages/tavix/kaoshizl')
  await expect(page.getByText('页面加载失败')).toBeVisible()
  await page.unroute('**/assets/**')
  // The start document is changed in its text, as that of a new version would be. `assets/./`
  // leads a browser to the same place as `assets/`, so the files themselves still arrive.
  await page.route(`${baseURL}/`, async (route) => {
    const response = await route.fetch()
    const body = (await response.text()).replaceAll('assets/', 'assets/./')
    await route.fulfill({ response, body })
  })
  // All that was entered comes back: there is nothing to ask.
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByRole('button', { name: '日常答题' })).toBeVisible()
  await page.goBack()
  await expect(page.getByLabel('隐患详情')).toHaveValue('管廊漏液')
})

test('a first page whose files did not arrive comes with the next try', async ({ as }) => {
  const page = await as('zhangwei', 'pages/nowhere')
  await page.route('**/home-*.js', (route) => route.abort())
  // Leaving the app first makes the next `goto` a full start, in which the blocked file is needed.
  await page.goto('about:blank')
  await page.goto('/')
  await expect(page.getByText('页面加载失败')).toBeVisible()
  // No page lies beneath, and this one is where the way back would lead.
  await expect(page.getByRole('button', { name: '返回' })).toHaveCount(0)
  await page.unroute('**/home-*.js')
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByText('常用服务')).toBeVisible()
})

test('a page whose code gets no answer comes with a fresh start', async ({ as }) => {
  const page = await as('zhangwei')
  await page.clock.install()
  // One request is left hanging, neither answered nor refused, so no error tells the app of it.
  // Its own time limit has to.
  await page.route(/DepartmentTreePage.*js/, () => {}, { times: 1 })
  const asked = page.waitForRequest(/DepartmentTreePage.*js/)
  await page.getByRole('button', { name: '通讯录' }).click()
  await asked
  // The request is awaited first so that the app is already waiting when the clock jumps. The 16
  // seconds pass at once and must be enough for the app to give up.
  await page.clock.fastForward(16_000)
  await page.getByRole('button', { name: '重新加载' }).click()
  await expect(page.getByText('企业通讯录')).toBeVisible()
})

test('without a network all that matters outdoors still opens', async ({ as }) => {
  const page = await as('zhaolei')
  const heading = page.getByRole('main').last().getByRole('heading', { level: 1 })
  // The code of the task page and whatever else is fetched ahead must have arrived before the
  // network goes. What is missing by then cannot be opened later.
  await page.waitForResponse((part) => /TaskPage.*js/.test(part.url()))
  await page.waitForLoadState('networkidle')
  await page.context().setOffline(true)
  await page.getByRole('button', { name: '应急管理' }).click()
  await page.getByRole('button', { name: '应急响应' }).click()
  // The page itself opens, and it is the question for its data that fails. This is different from
  // 页面加载失败 below, where the code is missing.
  await expect(page.getByText('请求失败，请重试')).toBeVisible()
  await page.goBack()
  await page.goBack()
  await page.goto('/#/pages/tavix/xunjianinfo')
  await expect(page.getByRole('button', { name: '提交并返回风险列表' })).toBeVisible()
  await page.goBack()

  await page.getByRole('button', { name: '危险源监控' }).click()
  await expect(page.getByRole('button', { name: '雷达液位' })).toBeVisible()
  await page.goBack()

  // The others at least say what was tapped.
  await page.getByRole('button', { name: '考试专栏' }).click()
  await expect(page.getByText('页面加载失败')).toBeVisible()
  await expect(heading).toHaveText('考试专栏')
  await page.goBack()

  // The next person on this phone must not act in his name.
  await page.getByRole('button', { name: '个人' }).click()
  // Signing out must reach the sign-in page although the server cannot be told.
  await page.getByRole('button', { name: '退出' }).click()
  await page.getByRole('button', { name: '退出 exit' }).click()
  await page.getByRole('button', { name: '返回登录' }).click()
  await expect(page.getByLabel('账号')).toBeVisible()
})

test('who signs in in one tab is signed in in all', async ({ as }) => {
  const page = await as('zhangwei')
  await expect(page.getByLabel('我的信息')).toContainText('张伟')
  // A page made in the same context shares `localStorage` with the first, as two tabs of a browser
  // do.
  const other = await page.context().newPage()
  await other.goto('/#/pages/common/exit')
  await other.getByRole('button', { name: '返回登录' }).click()
  await signIn(other, 'sunli')
  // The first tab is not touched after the change, so it must take over the new person by itself.
  for (const tab of [page, other]) await expect(tab.getByLabel('我的信息')).toContainText('孙丽')

  await expire(page)
  // The sign-in is ended through one tab, but both must ask for a new one when they are next used.
  for (const tab of [page, other]) {
    await tab.getByRole('button', { name: '通知公告' }).click()
    await expect(tab.getByLabel('账号')).toBeVisible()
  }
  await signIn(other, 'sunli')
  await expect(page.getByLabel('我的信息')).toContainText('孙丽')
})

test('a sign-in that expires is told also where an old sign-in page lies beneath', async ({
  as,
}) => {
  const page = await as('zhangwei', 'pages/login/login')
  await expect(page.getByLabel('账号')).toBeVisible()
  // A new hash adds an entry to the history and keeps the app running, so the sign-in page opened
  // at the start remains beneath.
  const follow = (link: string) => page.evaluate((hash) => (location.hash = hash), link)
  await follow('#/pages/tavix/yhzhili')
  await expect(page.getByRole('heading', { name: '隐患治理' })).toBeVisible()
  await expire(page)
  await follow('#/pages/tavix/zypdblist')
  await expect(page.getByRole('textbox', { name: '账号' })).toBeVisible()
})

test('a phone that wakes hears of what it has slept through', async ({ as, plant }) => {
  const page = await as('zhangwei')
  const badge = page.getByRole('button', { name: '通知公告' }).locator('.badge')
  await expect(badge).toBeVisible()
  const before = parseInt(await badge.innerText())
  const zhangwei = plant.person('zhangwei')!
  const asleep = plant.messages.find(({ userId }) => userId === zhangwei.id)!
  // The message is put straight into the data without `notify`, so nothing is announced. The badge
  // can rise only if the app asks again on waking.
  plant.messages.unshift({ ...asleep, id: 'new', anntId: 'new', readFlag: '0' })
  const wake = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  plant.counters.not_check_num = () => 41
  await wake()
  await expect(badge).toHaveText(new RegExp(`^${before + 1}\\b`))
  await expect(page.getByLabel('我的信息')).toContainText('待验收： 共 41 条')

  await page.getByRole('button', { name: '个人' }).click()
  // On this tab the badge is not at hand, yet waking must open a new connection. The notice sent
  // at the end tests that one.
  const connection = page.waitForEvent('websocket')
  await wake()
  await connection
  await page.getByRole('button', { name: '主页' }).click()
  await expect(badge).toBeVisible()
  plant.notify(zhangwei, '停车检修', '<p>明天停车</p>')
  // One message came during sleep and one after it, which makes two more than at the start.
  await expect(badge).toHaveText(new RegExp(`^${before + 2}\\b`))
})

test.describe('what the phone keeps', () => {
  test('may be rubbish', async ({ page }) => {
    // The script runs before those of the page, so the app meets these values at its very first
    // look. The last two are broken JSON, on which `JSON.parse` throws.
    await page.addInitScript(() => {
      localStorage.setItem('ACCESS_TOKEN', '"gone"')
      localStorage.setItem('USER_INFO', '{"id":')
      localStorage.setItem('userName', '[')
    })
    await page.goto('/')
    await expect(page.getByLabel('账号')).toHaveValue('')
  })

  test('may find no room', async ({ page }) => {
    await page.addInitScript(() => {
      // The prototype is shared by `localStorage` and `sessionStorage`, so writing fails in both.
      // Signing in must then work from memory alone.
      Storage.prototype.setItem = () => {
        throw new DOMException('full', 'QuotaExceededError')
      }
    })
    await page.goto('/')
    await signIn(page, 'zhangwei')
    await expect(page.getByLabel('我的信息')).toContainText('张伟')
  })
})

test('a damaged address, HTML in a name and a foreign page for a frame do no harm', async ({
  as,
  plant,
}) => {
  const name = '<img src=x onerror="document.title=1">'
  // The name is changed before he signs in, so the app receives it from the server. It must appear
  // letter by letter, and no element with an `onerror` may come of it.
  plant.person('zhangwei')!.realname = name
  const page = await as('zhangwei')
  await expect(page.getByLabel('我的信息')).toContainText(name)
  await expect(page.locator('[onerror]')).toHaveCount(0)

  // Two fields hold numbers where text would be expected, and the content holds an image with a
  // handler. The words must be shown and the handler must be gone.
  const item = '{"titile":7,"openPage":5,"msgContent":"停水<img src=x onerror=alert()>"}'
  await page.goto(`/#/pages/annotation/annotationDetail?item=${encodeURIComponent(item)}`)
  await expect(page.getByText('停水')).toBeVisible()
  await expect(page.locator('[onerror]')).toHaveCount(0)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByText('常用服务')).toBeVisible()

  // A page that breaks leaves a way back.
  const broken = 'export default { setup() { throw Error() } }'
  await page.route('**/LocationPage*.js', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: broken }),
  )
  await page.goto('/#/pages/user/location')
  await expect(page.getByText('页面无法显示')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByText('常用服务')).toBeVisible()

  await page.goto(`/#/pages/addressbook/address-detail?realname=${encodeURIComponent(name)}`)
  await expect(page.getByRole('heading', { name })).toBeVisible()
  await expect(page.locator('[onerror]')).toHaveCount(0)
  // The address of the view comes from the query and points to a foreign host. The page opens with
  // its title, but no frame may be given a source.
  await page.goto('/#/pages/tavix/zypzstlook?subUrl=https://example.com/')
  await expect(title(page)).toHaveText('视图详情')
  await expect(page.locator('iframe[src]')).toHaveCount(0)
})

/** Notes in `running` what the app listens to and repeats, until it ends that. */
function noteWhatRuns() {
  // Playwright sends this function to the browser as text, so it must not use anything declared
  // outside it. Entries are pairs of a name and either the listener or the id of the interval, by
  // which they are found again.
  const running: [what: string, listener: unknown][] = []
  const end = (what: string, listener: unknown) => {
    // One entry is removed for one ending. When nothing fits, the index is −1 and the list is left
    // alone, because `splice` would take −1 as the last entry.
    const place = running.findIndex((one) => one[0] === what && one[1] === listener)
    if (place >= 0) running.splice(place, 1)
  }
  for (const target of [window, document]) {
    // The originals are kept before they are replaced, and `apply` hands them the right target.
    // Without that the replacements would call themselves.
    const { addEventListener, removeEventListener } = target
    target.addEventListener = (...given: Parameters<typeof addEventListener>) => {
      // The third argument may be missing, a boolean or an object, and `Object()` makes `.once`
      // readable in all three cases. Listeners that run once are not noted, since they end by
      // themselves.
      if (!Object(given[2]).once) running.push([given[0], given[1]])
      addEventListener.apply(target, given)
    }
    target.removeEventListener = (...given: Parameters<typeof removeEventListener>) => {
      end(given[0], given[1])
      removeEventListener.apply(target, given)
    }
  }
  const { setInterval, clearInterval } = window
  const repeat = (...given: Parameters<typeof setInterval>) => {
    const id = setInterval(...given)
    running.push(['interval', id])
    return id
  }
  const stop = (id: number) => {
    end('interval', id)
    clearInterval(id)
  }
  // `running` is put on the window so that the test can read it from outside, together with the
  // replaced timer functions.
  Object.assign(window, { running, setInterval: repeat, clearInterval: stop })
}

test('a page that is left listens to nothing more, and repeats nothing', async ({ as }) => {
  const page = await as('zhangwei')
  // The script takes effect with the next load, hence the reload: listeners from the first start
  // would otherwise be missing from the list.
  await page.addInitScript(noteWhatRuns)
  await page.reload()
  const pages = page.locator('main')
  const visit = async (address: string) => {
    await expect(pages).toHaveCount(1)
    await page.goto(`/#/pages/${address}`)
    await expect(pages).toHaveCount(2)
    // A visible button shows that the page has been built, so what it begins has had its chance to
    // begin before he leaves.
    await expect(pages.last().getByRole('button').first()).toBeVisible()
    await page.goBack()
    await expect(pages).toHaveCount(1)
    // The names alone are returned, because listeners are functions and cannot be passed out of
    // the browser.
    return page.evaluate(() =>
      (window as unknown as { running: string[][] }).running.map(([what]) => what),
    )
  }
  for (const address of [
    'tavix/videoxigua?vidid=660&vidurl=x.mp4',
    'tavix/ldywlist',
    'home/home',
  ]) {
    // What the first visit begins may serve all that follow.
    await visit(address)
    // The second visit is compared with the third. A page that forgets one listener leaves one
    // more entry each time, so the two lists would differ in length.
    expect(await visit(address)).toEqual(await visit(address))
  }
})
