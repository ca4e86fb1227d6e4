import type { Page } from '@playwright/test'
import { expect, test } from './app'
import { changeAnswers, kept, loseAnswer, settleChanges } from './steps'

const list = 'pages/tavix/yjxiangy'

test('a drill is read, written up and marked as carried out once, over a bad network', async ({
  as,
}) => {
  const page = await as('tianxiaoyu')
  await page.getByRole('button', { name: '应急管理' }).click()
  const asked = page.waitForRequest('**/getDrillPlanLogList?*')
  await page.getByRole('button', { name: '应急演练' }).click()
  expect((await asked).url()).toMatch(/\?userId=1005&type=1&pageNo=1$/)

  await page.route('**/getDrillPlan?*', (route) => route.abort(), { times: 1 })
  await page.getByRole('button', { name: '二硫化碳储罐泄漏' }).click()
  await page.getByRole('button', { name: '重试' }).click()
  const words = page.getByLabel('演练描述')
  await words.fill('出料阀已关')
  await page.getByText('连续两次低于10mg/m³').scrollIntoViewIfNeeded()
  await expect(words).toBeInViewport()

  const sent = await loseAnswer(page, '/emerDrillPlanLog/edit')
  const send = page.getByRole('button', { name: '提交演练数据' })
  await send.dblclick()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  await kept(page, '出料阀已关')
  page.on('dialog', (dialog) => dialog.accept())
  await page.reload()
  await expect(words).toHaveValue('出料阀已关')
  await send.click()
  await expect(page.getByText('提交成功')).toBeVisible()
  expect(sent).toEqual([{ id: '3011005', result: 2, comment: '出料阀已关' }])

  await expect(page.getByRole('button', { name: '二硫化碳储罐泄漏' })).toHaveCount(0)
  await page.getByRole('tab', { name: '已执行' }).click()
  await page.getByRole('button', { name: '二硫化碳储罐泄漏' }).click()
  await expect(page.getByRole('listitem').last()).toHaveText(
    /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d【田小雨已执行】出料阀已关$/,
  )
})

test('words that the server never got are not passed off as sent', async ({ as }) => {
  const page = await as('zhangwei', list)
  await page.getByRole('button', { name: '硫化氢浓度报警' }).click()
  await loseAnswer(page, '/emerAccidentPlanLog/edit')
  const words = page.getByLabel('响应描述')
  const send = page.getByRole('button', { name: '提交响应数据' })
  await words.fill('已撤离')
  await send.click()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  await words.fill('已撤离，少一人')
  await send.click()
  await settleChanges(page, '该响应已执行', '留在本页')
  await expect(words).toHaveValue('已撤离，少一人')
  await send.click()
  await settleChanges(page, '响应描述：已撤离，少一人', '放弃这些内容')
  await expect(page.getByText('寒潮大风')).toBeVisible()
  await expect(page.getByText('硫化氢浓度报警')).toHaveCount(0)
  await page.getByRole('tab', { name: '已执行' }).click()
  await page.getByRole('button', { name: '硫化氢浓度报警' }).click()
  await expect(page.getByRole('listitem').last()).toContainText('【张伟已执行】已撤离')
})

test('a response that was executed from another phone keeps the words of this one', async ({
  as,
}) => {
  const [page, other] = [await as('zhangwei', list), await as('zhangwei', list)]
  const words = page.getByLabel('响应描述')
  const send = page.getByRole('button', { name: '提交响应数据' })
  const plan = (on: Page, name: string) => on.getByRole('button', { name })

  // One touch does not end a response.
  async function endElsewhere(name: string) {
    await plan(other, name).click()
    await other.getByRole('button', { name: '提交响应数据' }).click()
    await other.getByRole('button', { name: '继续填写' }).click()
    await expect(other.getByLabel('响应描述')).toBeFocused()
    await other.getByRole('button', { name: '提交响应数据' }).click()
    await other.getByRole('button', { name: '仍然提交' }).click()
    await expect(plan(other, name)).toHaveCount(0)
  }

  await plan(page, '硫化氢浓度报警').click()
  await words.fill('少一人')
  await page.route('**/emerAccidentPlanLog/edit', (route) => route.abort(), { times: 1 })
  await send.click()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  await endElsewhere('硫化氢浓度报警')
  // A colleague's words are not his.
  await changeAnswers<object[]>(page, '**/getAccidentLog?*', (log) => [
    ...log,
    { nodeType: '王芳已执行', subNodeInfo: '少一人' },
  ])
  await send.click()
  await settleChanges(page, '响应描述：少一人', '留在本页')
  await expect(words).toHaveValue('少一人')
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '放弃' }).click()

  await plan(page, '寒潮大风').click()
  await words.fill('伴热正常')
  await endElsewhere('寒潮大风')
  await send.click()
  await expect(page.getByText('该预案已经执行')).toBeVisible()
  await expect(words).toHaveValue('伴热正常')
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '放弃' }).click()
  await expect(plan(page, '寒潮大风')).toHaveCount(0)
})

test('a link opens a plan wherever it stands in the list, and cannot pass it off as another', async ({
  as,
}) => {
  const page = await as('zhangwei')
  // A server that gives its list one by one.
  await page.route('**/getDrillPlanLogList?*', async (route) => {
    const place = Number(new URL(route.request().url()).searchParams.get('pageNo'))
    const response = await route.fetch({
      url: route
        .request()
        .url()
        .replace(/pageNo=\d+/, ''),
    })
    const answer = (await response.json()) as { result: unknown[] }
    const result = answer.result.slice(place - 1, place)
    await route.fulfill({ response, json: { ...answer, result } })
  })
  await page.goto('/#/pages/tavix/yjylnodo?yjylid=3021001&sgid=301&yjylname=火灾')
  await expect(page.getByText('黄化机受限空间中毒窒息救援演练')).toBeVisible()
  await expect(page.getByText('任何人不得直接进罐救人')).toBeVisible()

  // Once executed it is on the list no more; what was written stays until the user lets it go.
  const send = page.getByRole('button', { name: '提交演练数据' })
  await page.getByLabel('演练描述').fill('两人已救出')
  await loseAnswer(page, '/emerDrillPlanLog/edit')
  await send.click()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  page.on('dialog', (dialog) => dialog.accept())
  await page.reload()
  await page.getByRole('button', { name: '留下' }).click()
  await send.click()
  await expect(page.getByText('提交成功')).toBeVisible()

  await page.goto('/#/pages/tavix/yjylnodo?sgid=301&yjylname=火灾')
  await expect(page.getByText('暂无数据')).toHaveCount(3)
  await expect(send).toHaveCount(0)
  await page.goto('/#/pages/tavix/yjylnodo?yjylid=3011005&sgid=301&yjylname=火灾')
  await expect(page.getByText('该预案不在您的未执行列表中')).toBeVisible()
  await expect(page.getByRole('heading', { name: '应急演练', exact: true })).toBeVisible()
})
