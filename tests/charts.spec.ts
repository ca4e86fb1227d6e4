/*
 * Tries the charts of one page under a finger: scrolling a curve, tapping a value on it and
 * turning the phone. The points to touch are worked out from a time label on the curve, so that
 * label has to be reachable first.
 */
import { expect, test } from './app'
import { swipe, tappable } from './steps'

test('a curve opens at its end, scrolls under the finger, and tells the value that was tapped', async ({
  as,
}) => {
  const page = await as('zhangwei', 'pages/tavix/echartdemo')
  const curve = page.locator('figure').filter({ hasText: '曲线图(单位:%)' })
  const name = (time: string) => curve.getByText(time, { exact: true })
  await name('23:57').scrollIntoViewIfNeeded()
  await expect(name('23:57')).toBeInViewport()
  const { x, y } = await tappable(name('23:31'))
  // The point lies 100 pixels above the label 23:31, over the curve itself, and the status has to
  // name that same time.
  await page.touchscreen.tap(x + 8, y - 100)
  await expect(curve.getByRole('status')).toHaveText(/^23:31 氧气 20.\d+ 烟尘 20.\d+$/)

  // A busy machine may lose a finger.
  await expect(async () => {
    await swipe(page, { x, y: y - 100 }, { x: 200 })
    await expect(name('23:57')).not.toBeInViewport({ timeout: 500 })
  }).toPass()
  // A finger that goes up the page takes the page along.
  await expect(async () => {
    await swipe(page, { x, y: y - 100 }, { y: -150 })
    await expect(curve.getByRole('status')).not.toBeInViewport({ timeout: 500 })
  }).toPass()
})

test('a phone on its side gives a chart its whole width, and the chart keeps its place', async ({
  as,
}) => {
  const page = await as('zhangwei', 'pages/tavix/echartdemo')
  const chart = page.locator('figure').first()
  const last = chart.getByText('25#酸碱储罐液位')
  await last.scrollIntoViewIfNeeded()
  await expect(last).toBeInViewport()
  await page.setViewportSize({ width: 844, height: 390 })
  // A ratio of 1 asks for the whole label, not just an edge of it.
  await expect(last).toBeInViewport({ ratio: 1 })
  expect((await chart.boundingBox())!.width).toBeGreaterThan(800)
})
