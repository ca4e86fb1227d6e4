/*
 * Tests how lists behave while they are refreshed, pulled, scrolled, searched and covered by
 * another page. Many answers of the server are replaced or changed on their way, so that a list
 * has a known order, length or failure. Where a refresh must come without the user, `plant.push`
 * sets it off while the page is open. One test measures the browser's own work with a trace, for
 * which the tracing of the whole file is turned off.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './app'
import { top } from './permitSteps'
import { answerWith, changeAnswers, fingersOn, swipe, takePhoto, tappable } from './steps'

// Playwright's own trace looks at every element, and so would the browser.
test.use({ trace: 'off' })

interface Task {
  id: string
  processName: string
}
/**
 * Replaces just the records and leaves the other parts of the answer as the server sent them.
 */
const changeTasks = (page: Page, change: (tasks: Task[]) => Task[]) =>
  changeAnswers<{ records: Task[] }>(page, '**/actTask/todoList?*', (list) => ({
    ...list,
    records: change(list.records),
  }))

const isConfined = ({ processName }: Task) => processName === '受限空间作业'
/**
 * Puts the confined space tasks in front and keeps the order within both groups, so the first row
 * is known.
 */
const confinedFirst = (tasks: Task[]) => [
  ...tasks.filter(isConfined),
  ...tasks.filter((task) => !isConfined(task)),
]

test('the touched row counts, though others have come while the finger rested on it', async ({
  as,
  plant,
}) => {
  const page = await as('linxiaoyan')
  await changeTasks(page, confinedFirst)
  await page.goto('/#/pages/tavix/zypdblist')
  const first = page.locator('main:not([inert]) .card').first()
  await expect(first).toContainText('受限空间')
  const { x, y } = await tappable(first)
  // Reversed, the confined space tasks come last, so a refresh puts another task under the finger.
  await changeTasks(page, (tasks) => confinedFirst(tasks).reverse())

  const touch = await fingersOn(page)
  await touch('touchStart', { x: x + 40, y: y + 20 })
  // Listens before the push, as the refresh may follow at once.
  const arrived = page.waitForResponse('**/actTask/todoList?*')
  plant.push(plant.person('linxiaoyan')!.id, 'user')
  await arrived
  // The refresh has ended, yet the finger is still down. Lifting it must open the confined space
  // task that it touched, not the row that has come in its place.
  await expect(page.locator('main:not([inert]) .rows')).toHaveAttribute('aria-busy', 'false')
  await touch('touchEnd')
  await expect(page).toHaveURL(/zypdbsxhy$/)

  await page.goBack()
  // With the finger gone, the new order is shown.
  await expect(first).toContainText('动火')
})

test('a finger that has scrolled a list holds nothing back', async ({ as, plant }) => {
  const page = await as('linxiaoyan', 'pages/tavix/zypdblist')
  const rows = page.locator('main:not([inert]) .rows')
  await expect(rows).toContainText('任务名称')
  // The next refresh brings a single task under a new name, which shows plainly whether it was let
  // through.
  await changeTasks(page, ([task]) => [{ ...task!, processName: '新来的作业' }])
  // An iPhone tells nothing more of a touch that has become a scroll.
  await rows.dispatchEvent('pointerdown')
  // The cancel is the last event sent, without a `pointerup`; it alone must free the list for the
  // refresh.
  await rows.dispatchEvent('pointercancel')
  plant.push(plant.person('linxiaoyan')!.id, 'user')
  await expect(rows).toContainText('新来的作业')
})

test('a refresh that failed leaves the rows, and says so to who has asked for it', async ({
  as,
  plant,
}) => {
  const page = await as('linxiaoyan', 'pages/tavix/zypdblist')
  const first = page.locator('main:not([inert]) .card').first()
  await tappable(first)
  // Two failures: the pushed refresh uses up the first and the pull the second, so a later pull
  // succeeds.
  await page.route('**/actTask/todoList?*', (route) => route.fulfill({ status: 502 }), { times: 2 })
  const failed = page.waitForResponse('**/actTask/todoList?*')
  plant.push(plant.person('linxiaoyan')!.id, 'user')
  await failed
  await expect(page.locator('main:not([inert]) .rows')).toHaveAttribute('aria-busy', 'false')
  // A notice goes by itself.
  expect(await page.getByText('请求失败，请重试').count()).toBe(0)
  const pull = () => swipe(page, { x: 200, y: 200 }, { y: 300 })
  await pull()
  await expect(page.getByText('请求失败，请重试')).toBeVisible()
  await expect(page.getByText('已刷新')).toHaveCount(0)
  await expect(page.getByText('受限空间').first()).toBeVisible()
  // The list glides back from the first pull.
  await expect(async () => {
    await pull()
    await expect(page.getByText('已刷新')).toBeVisible({ timeout: 1000 })
  }).toPass()
})

test('a pull that hangs ends with another tab, which can be pulled itself', async ({
  as,
  plant,
}) => {
  // Made before the page opens, so that the list has a row to wait for and pull.
  plant.notify(plant.person('zhangwei')!, '停车检修', '', { msgCategory: '1' })
  const page = await as('zhangwei', 'pages/annotation/annotationList')
  const first = page.locator('main:not([inert]) .row').first()
  const pull = async () => {
    await tappable(first)
    await swipe(page, { x: 200, y: 200 }, { y: 300 })
  }
  await expect(first).toBeVisible()
  // A handler that does nothing leaves the request open for ever; with `times: 1` this befalls the
  // first pull alone.
  await page.route('**/getMyAnnouncementSend?*', () => {}, { times: 1 })
  await pull()
  await page.getByRole('tab', { name: '系统消息' }).click()
  await expect(first).toBeVisible()
  // The spinner of the hanging pull must not stay behind on the new tab.
  await expect(page.locator('.van-pull-refresh__loading')).toHaveCount(0)
  await pull()
  await expect(page.getByText('已刷新')).toBeVisible()
})

test('a list that starts anew beneath a page starts at its top', async ({ as }) => {
  const page = await as('zhangwei')
  const dangers = Array.from({ length: 36 }, (_, id) => ({ id, riskName: `泵${id}号` }))
  await page.route('**/getDangerList?*', async (route) => {
    // Ten rows a page: page 4 gives `slice(30, 40)`, which holds just the six rows 30 to 35 and so
    // ends the list.
    const last = 10 * Number(new URL(route.request().url()).searchParams.get('pageNo'))
    await route.fulfill({ json: { success: true, result: dangers.slice(last - 10, last) } })
  })
  // Stands in for both the details of a danger and the sending of its repair.
  await answerWith(page, /rectifyHiddenDanger|dpDangerList\/queryById/, { danger: {} })
  await page.getByRole('button', { name: '隐患治理' }).click()
  // Bringing the last row of a page into view loads the next page, so all 36 rows are there before
  // one is opened.
  for (const last of ['泵9号', '泵19号', '泵29号', '泵35号'])
    await page.getByRole('button', { name: last }).scrollIntoViewIfNeeded()
  await page.getByRole('button', { name: '泵35号' }).click()
  await page.getByLabel('整改详情').fill('换阀')
  await takePhoto(page, '整改视图一')
  await page.getByRole('button', { name: '提交整改数据' }).click()
  await expect(page.getByRole('button', { name: '泵0号' })).toBeInViewport()
  // Row 10 belongs to the second page. Its absence shows that the list has started again with the
  // first page and was not kept long or loaded on.
  await expect(page.getByRole('button', { name: '泵10号' })).toHaveCount(0)
})

test('a page opens above a thousand rows as above ten: the browser leaves them alone', async ({
  as,
  browser,
}) => {
  const page = await as('linxiaoyan')
  await changeTasks(page, (tasks) =>
    Array.from({ length: tasks.length && 1000 }, (_, number) => ({
      ...confinedFirst(tasks)[number % tasks.length]!,
      id: String(number),
    })),
  )
  await page.goto('/#/pages/tavix/zypdblist')
  const first = page.locator('main:not([inert]) .card').first()
  // A trial click waits until the row can be clicked but does not click it, so the drawing of the
  // list is over before the trace begins.
  await first.click({ trial: true })
  await browser.startTracing(page, { categories: ['devtools.timeline'] })
  await first.click()
  await expect(page).toHaveURL(/zypdbsxhy$/)
  // The opened page must have its content before the trace stops, or its share would be missing.
  await expect(page.getByRole('group', { name: '审批' })).toBeAttached()
  const trace = JSON.parse(String(await browser.stopTracing())) as {
    traceEvents: { name: string; args: { elementCount?: number } }[]
  }
  // Adds up how many elements the browser restyled between the click and the finished page.
  const styled = trace.traceEvents
    .filter(({ name }) => name === 'UpdateLayoutTree')
    .reduce((sum, { args }) => sum + (args.elementCount ?? 0), 0)
  // The lower bound shows that the trace did count something. The upper one would be reached if a
  // thousand rows of five elements were each restyled once.
  expect(styled).toBeGreaterThan(100)
  expect(styled).toBeLessThan(5000)
})

test('a search that has no journey of its own reaches the server', async ({ as }) => {
  const page = await as('zhangwei')
  // Each address is paired with the request that its search must send; where a pattern names other
  // parameters, these must stay beside the word typed.
  for (const [address, question] of [
    ['addressbook/address-book', /appQueryUser\?keyword=7/],
    ['tavix/bumenlist', /getAllDeparts\?departName=7&pageNo=1/],
    ['tavix/fxfjgkinfo?fengxianid=FX1', /queryByRiskId\?riskId=FX1&officer=7&pageNo=1/],
    ['tavix/elhtlist', /getCS2UpdateByCS2_Id\?id=7&pageSize=10&pageNo=1/],
    ['tavix/zypdblist', /todoList\?.*&name=7&/],
    ['tavix/zypyiblist', /doneList\?.*&name=7&/],
  ] as const) {
    await page.goto(`/#/pages/${address}`)
    await top(page).getByRole('searchbox').fill('7')
    // The wait begins after the typing and before Enter, so it is met by a request made from then
    // on.
    const asked = page.waitForRequest((request) => question.test(request.url()))
    await top(page).getByRole('searchbox').press('Enter')
    await asked
  }
})

test('a long list of choices is searched, and whole again at the next choice', async ({ as }) => {
  const page = await as('zhangwei')
  // The names run from 大类0 to 大类11, and just one of them holds a 7.
  const entries = Array.from({ length: 12 }, (_, id) => ({ id, name: `大类${id}` }))
  await answerWith(page, '**/getMainClass', entries)
  await page.getByRole('button', { name: '随手拍' }).click()
  const field = page.getByRole('textbox', { name: '隐患大类' })
  const choices = page.getByRole('dialog').getByRole('button', { name: '大类' })
  await field.click()
  await page.getByRole('searchbox').fill('7')
  await expect(choices).toHaveCount(1)
  await choices.click()
  await expect(field).toHaveValue('大类7')
  await field.click()
  // The word searched for must not outlast the choice, or the second opening would again offer a
  // single entry.
  await expect(choices).toHaveCount(12)
})
