/*
 * Walks through an emergency drill and an emergency response, from the list to the record of what
 * was done. The drill is read and sent over a network that fails at chosen moments, so the test
 * follows the text through a lost answer and a reload. The response is opened by an address built
 * from the ids of a listed one. Both end by checking that the item has left the list of those
 * still to be done.
 */
import { expect, test } from './app'
import { kept, loseAnswer } from './steps'

test('a drill is read, written up and marked as carried out, over a bad network', async ({
  as,
}) => {
  const page = await as('tianxiaoyu')
  await page.getByRole('button', { name: '应急管理' }).click()
  // The wait is set up before the click, as the request could otherwise be gone before anyone
  // listens.
  const asked = page.waitForRequest('**/getDrillPlanLogList?*')
  await page.getByRole('button', { name: '应急演练' }).click()
  expect((await asked).url()).toMatch(/\?userId=1005&type=1&pageNo=1$/)

  // Just the first request fails, so the retry below gets through.
  await page.route('**/getDrillPlan?*', (route) => route.abort(), { times: 1 })
  await page.getByRole('button', { name: '二硫化碳储罐泄漏' }).click()
  await page.getByRole('button', { name: '查看演练详细步骤' }).click()
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.getByText('连续两次低于10mg/m³')).toBeVisible()

  const words = page.getByLabel('演练描述')
  await words.fill('出料阀已关')
  const sent = await loseAnswer(page, '/emerDrillPlanLog/edit')
  const send = page.getByRole('button', { name: '提交演练数据' })
  await send.dblclick()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  await kept(page, '出料阀已关')
  // Leaving with unsent text may raise a browser dialog, which would stop the reload if it were
  // not accepted.
  page.on('dialog', (dialog) => dialog.accept())
  await page.reload()
  await expect(words).toHaveValue('出料阀已关')
  await words.fill('出料阀已关，无人受伤')
  await send.click()
  await expect(page.getByText('提交成功')).toBeVisible()
  // Two entries prove that the double click sent one request, not two, and that the second sending
  // carried the changed text.
  expect(sent).toEqual([
    { id: '3011005', result: 2, comment: '出料阀已关' },
    { id: '3011005', result: 2, comment: '出料阀已关，无人受伤' },
  ])

  await expect(page.getByRole('button', { name: '二硫化碳储罐泄漏' })).toHaveCount(0)
  await page.getByRole('tab', { name: '已执行' }).click()
  await page.getByRole('button', { name: '二硫化碳储罐泄漏' }).click()
  await expect(page.getByRole('listitem').last()).toHaveText(
    /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d【田小雨已执行】出料阀已关，无人受伤$/,
  )
})

test('a response that an address names is shown, and marked at one tap', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/yjxiangy')
  const plan = page.getByRole('button', { name: '硫化氢浓度报警' })
  await plan.click()
  await expect(page.getByText('响应时间')).toBeVisible()
  // The ids come from the state of the opened page, so the address below names a response that
  // exists.
  const { yjxyid, sgid } = await page.evaluate(
    () => (history.state as { query: Record<string, string> }).query,
  )
  await page.goBack()
  await page.goto(`/#/pages/tavix/yjxynodo?yjxyid=${yjxyid}&sgid=${sgid}&yjxyname=报警`)
  // The name shown is the shortened one of the address, not the 硫化氢浓度报警 of the list.
  await expect(page.getByText('响应名称报警')).toBeVisible()
  await page.getByRole('button', { name: '提交响应数据' }).click()
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(page.getByRole('tab', { name: '未执行' })).toBeVisible()
  await expect(plan).toHaveCount(0)
})
