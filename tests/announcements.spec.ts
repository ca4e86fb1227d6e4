/*
 * Covers the announcement list from unread badge to deletion, above all when answers are late,
 * refused or lost. Rows are pulled open by a swipe, which uncovers the delete button, and each
 * deletion is followed by a renewal of the list that tests can hold back to act in between. Routes
 * that fail once let the next attempt reach the plant, so one row can go through several failures
 * before it is gone.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './app'
import { holdBack, loseAnswer, swipe, tappable } from './steps'

const rows = (page: Page) => page.locator('main:not([inert]) .row')
/**
 * Begins 40 pixels below the upper edge of the row and drags 140 to the left.
 */
const pull = async (page: Page, title: string) => {
  const { y } = await tappable(rows(page).filter({ hasText: title }))
  await swipe(page, { x: 300, y: y + 40 }, { x: -140 })
}
/** Only the one in sight can be reached. */
const remove = (page: Page) =>
  page.getByRole('button', { name: '删除' }).and(page.locator(':not([inert])'))
const path = '**/sysAnnouncementSend/delete?**'
/**
 * The HTTP status is a success; only the body says no, so a check of the status alone would miss
 * it.
 */
const refusal = { json: { success: false, message: '公告已归档' } }

test('a deletion that is refused is told, also where another one follows at once', async ({
  as,
  plant,
}) => {
  for (const title of ['二号通告', '一号通告'])
    plant.notify(plant.person('zhangwei')!, title, '', { msgCategory: '1' })
  const page = await as('zhangwei', 'pages/annotation/annotationList')
  await page.route(path, (route) => route.fulfill(refusal), { times: 1 })
  await pull(page, '一号通告')
  // The list cannot renew yet, so the second deletion starts before the outcome of the first has
  // been shown.
  const renew = await holdBack(page, '**/getMyAnnouncementSend?**')
  await remove(page).click()
  await expect(remove(page)).toHaveCount(0)
  await pull(page, '二号通告')
  await remove(page).click()
  renew()
  await expect(page.getByText('公告已归档')).toBeVisible()
  // A list with one pattern demands exactly one row: the refused announcement is still there, the
  // other is gone.
  await expect(rows(page).filter({ hasText: '号通告' })).toHaveText([/一号通告/])
})

test('who clears announcements quickly deletes the one that he has pulled open', async ({
  as,
  plant,
}) => {
  const me = plant.person('zhangwei')!
  for (const title of ['一号通告', '二号通告', '三号通告'])
    plant.notify(me, title, '', { msgCategory: '1' })
  const page = await as('zhangwei', 'pages/annotation/annotationList')
  await pull(page, '三号通告')
  const renew = await holdBack(page, '**/getMyAnnouncementSend?**')
  await remove(page).click()
  await expect(remove(page)).toHaveCount(0)
  await pull(page, '二号通告')
  // Measured before the renewal and clicked afterwards by position, as a finger already on its way
  // would. If the rows moved meanwhile, the tap would hit something else: a wrong deletion or an
  // opened announcement, which the address check would reveal.
  const { x, y } = await tappable(remove(page))
  // Listening begins before the answer is let go, so it cannot be missed.
  const renewed = page.waitForResponse('**/getMyAnnouncementSend?**')
  renew()
  await renewed
  await expect(page.locator('main:not([inert]) .rows')).toHaveAttribute('aria-busy', 'false')
  await page.mouse.click(x + 20, y + 20)
  await expect(rows(page).filter({ hasText: '号通告' })).toHaveCount(1)
  await expect(page).toHaveURL(/annotationList/)
})

test('announcements are read and deleted, and the badge follows', async ({ as, plant }) => {
  const zhangwei = plant.person('zhangwei')!
  const attack =
    '<img src="x" onerror="document.title=1"><a href="https://example.com">全文</a>' +
    '<svg><a xlink:href="https://example.com"><text y="20">图纸</text></a></svg>' +
    '<map><area href="https://example.com"></map>'
  plant.notify(zhangwei, '停车检修', `<p>明天停车</p>${attack}`, { msgCategory: '1' })
  const page = await as('zhangwei')
  const badge = page.getByRole('button', { name: '通知公告' }).locator('.badge')
  await expect(badge).toBeVisible()
  // The badge may hold more than the number, hence parseInt. At the end the pattern's word
  // boundary keeps an expected 2 from matching 20.
  const unread = parseInt(await badge.innerText())
  await page.getByRole('button', { name: '通知公告' }).click()
  const row = page.getByRole('button', { name: '停车检修' })
  await expect(row.getByRole('img', { name: '未读' })).toBeVisible()
  const arrive = await holdBack(page, '**/editByAnntIdAndUserId')
  await row.click()
  await expect(page.getByText('明天停车')).toBeVisible()
  const links = page.locator('article :is(a, area)')
  // One plain link, one inside the drawing and one area of the map: all three survive the cleaning
  // and must open outside the app.
  await expect(links).toHaveCount(3)
  for (const link of await links.all()) await expect(link).toHaveAttribute('target', '_blank')
  await expect(page.locator('[onerror]')).toHaveCount(0)

  await page.getByRole('button', { name: '返回' }).click()
  await expect(row).toBeVisible()
  // The mark is released only once he is back at the list, so the row has to change while it is in
  // view.
  arrive()
  await expect(row.getByRole('img', { name: '未读' })).toBeHidden()

  await pull(page, '停车检修')
  await page.route(path, (route) => route.abort(), { times: 1 })
  await remove(page).click()
  await expect(page.getByText('删除失败，请重试')).toBeVisible()
  await pull(page, '停车检修')
  await page.route(path, (route) => route.fulfill(refusal), { times: 1 })
  await remove(page).click()
  await expect(page.getByText('公告已归档')).toBeVisible()
  await pull(page, '停车检修')
  // Nobody knows whether it is gone.
  const list = '**/getMyAnnouncementSend?**'
  for (const lost of [path, list]) await page.route(lost, (route) => route.abort(), { times: 1 })
  await remove(page).click()
  await expect(page.getByText('请求失败，请重试')).toBeVisible()
  await pull(page, '停车检修')
  const sent = await loseAnswer(page, '/sysAnnouncementSend/delete?**')
  // Two quick clicks may send only one request. Its answer is lost, yet the row must go without a
  // failure message.
  await remove(page).dblclick()
  await expect(row).toBeHidden()
  await expect(page.getByText('删除失败')).toBeHidden()
  expect(sent).toHaveLength(1)

  // The next page begins one row earlier now: none is skipped.
  const left = plant.messages.filter(
    ({ userId, msgCategory }) => userId === zhangwei.id && msgCategory === '1',
  )
  await page.mouse.move(200, 500)
  // Every try scrolls again and then waits only half a second, since further rows load as the end
  // comes near.
  await expect(async () => {
    await page.mouse.wheel(0, 2000)
    await expect(page.locator('.row')).toHaveCount(left.length, { timeout: 500 })
  }).toPass()

  await page.getByRole('tab', { name: '系统消息' }).click()
  await expect(page.getByRole('button', { name: '关于更换门禁卡的通知' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(badge).toBeHidden()
  await page.getByRole('button', { name: '个人' }).click()
  await page.getByRole('button', { name: '主页' }).click()
  await expect(badge).toHaveText(new RegExp(`^${unread - 1}\\b`))
})
