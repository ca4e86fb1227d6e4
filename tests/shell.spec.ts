import { expect, test } from './app'

test('a person signs in and sees his day', async ({ page }) => {
  await page.goto('/')
  await page.getByRole('button', { name: '登录' }).click()
  await expect(page.getByText('请填写用户名')).toBeVisible()

  await page.getByLabel('账号').fill('zhangwei')
  await page.getByLabel('密码:').fill('wrong')
  await page.getByRole('button', { name: '登录' }).click()
  await expect(page.getByRole('status').filter({ hasText: '密码' })).toBeVisible()
  await expect(page.getByLabel('账号')).toHaveValue('zhangwei')

  await page.getByLabel('密码:').fill('123456')
  await page.getByRole('button', { name: '登录' }).click()
  await expect(page.getByText('登录成功!')).toBeVisible()
  await expect(page.getByText('常用服务')).toBeVisible()
  await expect(page.getByLabel('我的信息')).toContainText('张伟')
})

test('the badge follows notices at once', async ({ as, plant }) => {
  const page = await as('zhangwei')
  const badge = page.getByRole('button', { name: '通知公告' }).locator('.badge')
  await expect(badge).toBeVisible()
  const before = parseInt(await badge.innerText())
  const zhangwei = plant.plant.person('zhangwei')!
  plant.plant.notify(zhangwei, '停车检修', '<p>明天停车</p>')
  await expect(badge).toHaveText(new RegExp(`^${before + 1}\\b`))
})

test('back, forward and refresh keep page and query', async ({ as }) => {
  const page = await as('zhangwei')
  await page.getByRole('button', { name: '四色图' }).click()
  await expect(page.locator('header h1:visible')).toHaveText('四色图')
  await page.reload()
  await expect(page.locator('header h1:visible')).toHaveText('四色图')

  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByText('常用服务')).toBeVisible()
  await page.goForward()
  await expect(page.locator('header h1:visible')).toHaveText('四色图')
  await page.goBack()
  await expect(page.getByText('常用服务')).toBeVisible()
})

test('any registered page opens by its address', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/xjdoneinfo?logId=7')
  await expect(page.getByText('此页面尚未开放')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByText('常用服务')).toBeVisible()

  await page.goto('/#/pages/nowhere/at-all?x=%E0%A4%A')
  await expect(page.getByText('页面不存在')).toBeVisible()
})

test('an expired sign-in is told once and leads to the sign-in page', async ({ as }) => {
  const page = await as('zhangwei')
  await expect(page.getByText('常用服务')).toBeVisible()
  await page.evaluate(() => {
    const token = JSON.parse(localStorage.getItem('ACCESS_TOKEN')!) as string
    return fetch('/sys/logout', { method: 'POST', headers: { 'X-Access-Token': token } })
  })
  await page.getByRole('button', { name: '个人' }).click()
  await expect(page.getByText('登录已过期')).toHaveCount(1)
  await expect(page.getByLabel('账号')).toBeVisible()
})
