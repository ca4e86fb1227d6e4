import { expect, test } from './app'

test('a colleague is found through his department', async ({ as }) => {
  const page = await as('zhangwei')
  await page.getByRole('button', { name: '通讯录' }).click()
  const trail = page.getByRole('navigation', { name: '部门层级' })
  await expect(trail).toHaveText('企业通讯录')

  await page.getByRole('button', { name: '粘胶车间' }).click()
  await expect(trail).toHaveText('粘胶车间')
  await expect(page.getByRole('button', { name: '何健 车间主任' })).toBeVisible()

  await page.getByRole('button', { name: '纺练工段' }).click()
  await expect(page.getByText('共1人')).toBeVisible()
  await page.getByRole('button', { name: '王芳 工段长' }).click()
  await expect(page.getByText('wangfang@lanze.example.com')).toBeVisible()
  await expect(page.getByRole('main').getByText('纺练工段')).toBeVisible()

  // The phone's own back: from the card to the members, to the department, to the top, home.
  await page.goBack()
  await page.goBack()
  await expect(trail).toHaveText('粘胶车间')
  await page.goBack()
  await expect(trail).toHaveText('企业通讯录')
  await expect(page.getByRole('button', { name: '何健' })).toBeHidden()
  await page.goBack()
  await expect(page.getByText('常用服务')).toBeVisible()
})

test('the contacts are searched and scrolled to the end', async ({ as, plant }) => {
  const page = await as('zhangwei', 'pages/tavix/tongxunlu')
  const people = page.locator('.entry')
  await expect(people.first()).toBeVisible()
  await expect(async () => {
    await people.last().scrollIntoViewIfNeeded()
    await expect(people).toHaveCount(plant.people.length, { timeout: 200 })
  }).toPass()

  const search = page.getByRole('searchbox')
  await search.fill('李')
  await search.press('Enter')
  await expect(people).toHaveCount(1)
  await page.getByRole('button', { name: '清空' }).click()
  await expect(page.getByRole('button', { name: '张伟' })).toBeVisible()

  await page.getByRole('button', { name: '张伟' }).click()
  await expect(page.getByText('常用服务')).toBeVisible()
})

test('a late answer never replaces that of the latest search', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/tongxunlu')
  await expect(page.getByRole('button', { name: '张伟' })).toBeVisible()
  await page.route(/realname=%E6%9D%8E/, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 800))
    await route.continue()
  })
  const late = page.waitForResponse(/realname=%E6%9D%8E/)
  await page.getByRole('searchbox').fill('李')
  await page.getByRole('button', { name: '搜索' }).click()
  await page.getByRole('searchbox').fill('王')
  await page.getByRole('button', { name: '搜索' }).click()
  await expect(page.getByRole('button', { name: '王芳' })).toBeVisible()
  await late
  await expect(page.getByRole('button', { name: '李明' })).toBeHidden()
  await expect(page.getByRole('button', { name: '王芳' })).toBeVisible()
})

test('announcements are read and deleted, and the badge follows', async ({ as, plant }) => {
  const zhangwei = plant.person('zhangwei')!
  const attack = '<img src="x" onerror="document.title=1"><a href="https://example.com">全文</a>'
  plant.notify(zhangwei, '停车检修', `<p>明天停车</p>${attack}`, { msgCategory: '1' })
  const page = await as('zhangwei')
  const badge = page.getByRole('button', { name: '通知公告' }).locator('.badge')
  await expect(badge).toBeVisible()
  const unread = parseInt(await badge.innerText())

  await page.getByRole('button', { name: '通知公告' }).click()
  const row = page.getByRole('button', { name: '停车检修' })
  await expect(row.getByRole('img', { name: '未读' })).toBeVisible()
  await row.click()
  await expect(page.getByText('明天停车')).toBeVisible()
  await expect(page.getByRole('link', { name: '全文' })).toHaveAttribute('target', '_blank')
  await expect(page.locator('[onerror]')).toHaveCount(0)

  await page.getByRole('button', { name: '返回' }).click()
  await expect(row).toBeVisible()
  await expect(row.getByRole('img', { name: '未读' })).toBeHidden()

  const box = (await row.boundingBox())!
  const client = await page.context().newCDPSession(page)
  const touch = (type: string, x: number) =>
    client.send('Input.dispatchTouchEvent', {
      type: type as 'touchStart',
      touchPoints: type === 'touchEnd' ? [] : [{ x, y: box.y + 40 }],
    })
  await touch('touchStart', 300)
  for (const x of [280, 240, 200, 160]) await touch('touchMove', x)
  await touch('touchEnd', 160)
  await page.getByRole('button', { name: '删除' }).first().click()
  await expect(row).toBeHidden()

  await page.getByRole('tab', { name: '系统消息' }).click()
  await expect(page.getByRole('button', { name: '关于更换门禁卡的通知' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(badge).toHaveText(new RegExp(`^${unread - 1}\\b`))
})
