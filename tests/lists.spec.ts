import { expect, test } from './app'

test('the touched row counts, though others have come while the finger rested on it', async ({
  as,
  plant,
}) => {
  const page = await as('linxiaoyan')
  await expect(page.getByText('常用服务')).toBeVisible()
  await page.goto('/#/pages/tavix/zypdblist')
  const first = page.locator('main:not([inert]) .card').first()
  await expect(first).toContainText('受限空间')
  await first.click({ trial: true })
  await page.route('**/actTask/todoList?*', async (route) => {
    const response = await route.fetch()
    const json = (await response.json()) as { result: { records: object[] } }
    json.result.records.reverse()
    await route.fulfill({ response, json })
  })

  const { x, y } = (await first.boundingBox())!
  const touchPoints = [{ x: x + 40, y: y + 20 }]
  const finger = await page.context().newCDPSession(page)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints })
  const arrived = page.waitForResponse('**/actTask/todoList?*')
  plant.push(plant.person('linxiaoyan')!.id, 'user')
  await arrived
  await page.waitForTimeout(200)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await expect(page).toHaveURL(/zypdbsxhy$/)

  await page.goBack()
  await expect(first).toContainText('动火')
})
