import { expect, test } from './app'
import { swipe } from './steps'

test('ten thousand readings scroll under the finger, which tells the value there', async ({
  as,
}) => {
  const page = await as('zhangwei', 'pages/tavix/echartdemo')
  const curve = page.locator('figure').filter({ hasText: '曲线图(单位:%)' })
  await expect(curve).toContainText('2026-01-01 00:00:00 至 2026-01-01 23:59:51，图中10000个读数')
  await expect(curve.getByRole('row', { name: '氧气' })).toContainText('21.4 % 00:44:55')

  const name = (time: string) => curve.getByText(time, { exact: true })
  await name('23:59:51').scrollIntoViewIfNeeded()
  const { x, y } = (await name('23:58:59').boundingBox())!
  const finger = { x: x + 8, y: y - 100 }
  // A busy machine may lose a finger.
  await expect(async () => {
    await swipe(page, finger, { x: 200 })
    await expect(curve.getByRole('status')).toHaveText(/^2026-01-01 23:58:59 氧气 20.88 %/, {
      timeout: 1000,
    })
  }).toPass()
  await expect(name('23:59:51')).not.toBeInViewport()

  await curve.locator('input').fill('0')
  await expect(name('00:00:00')).toBeInViewport()
  expect(await curve.locator('circle').count()).toBeLessThan(200)

  // A finger that goes up the page takes the page along; one that only stops a scroll does not.
  await expect(async () => {
    await swipe(page, finger, { y: -150 })
    await expect(name('00:00:00')).not.toBeInViewport({ timeout: 500 })
  }).toPass()
})
