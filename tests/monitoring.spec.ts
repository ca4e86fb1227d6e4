import type { Page } from '@playwright/test'
import { dateAgo } from '../plant/dates.ts'
import { expect, test } from './app'
import { changeAnswers, holdBack, questions } from './steps'

const folder = '/hss/qelvSqlserver/'
const card = (page: Page, text: string) => page.locator('.row.card:visible', { hasText: text })
const today = dateAgo(0)

test('the shift leader sees what is out of bounds, and since when', async ({ as }) => {
  const page = await as('zhangwei')
  const asked = questions(page, folder)
  await page.getByRole('button', { name: '危险源监控' }).click()
  await page.getByRole('button', { name: '雷达液位' }).click()
  await expect(page.getByRole('heading', { name: '2个超限' })).toBeVisible()
  await expect(page.getByText('1个无读数：3#液碱储罐')).toBeVisible()
  await page.getByRole('button', { name: /^3#浓硫酸储罐 1\d{3} mm/ }).click()

  await expect(page.getByText('起超限')).toBeVisible()
  await page.getByRole('button', { name: '历史曲线' }).click()
  await expect(page.getByRole('heading', { name: '雷达液位曲线图(单位:mm)' })).toBeVisible()
  await expect(page.getByRole('heading', { name: '3#浓硫酸储罐' })).toBeVisible()
  await expect(page.getByText('红色虚线为限值 1000 mm')).toBeVisible()
  expect(asked.slice(0, 2)).toEqual([
    'getLDYWJUpdate?pageNo=1',
    `getLDYWJHistory?id=3&startTime=${today} 00:00:00&endTime=${today} 23:59:59&interval=90&pageNo=1`,
  ])

  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('searchbox').fill('7')
  await page.getByRole('button', { name: '搜索' }).click()
  await expect(card(page, '1#液碱储罐')).toBeVisible()
  await expect(card(page, '2#液碱储罐')).toHaveCount(0)
  expect(asked.at(-1)).toBe('getLDYWJUpdateByLDYWJ_Id?id=7&pageSize=10&pageNo=1')
  await page.getByRole('button', { name: '统计图表' }).click()
  await expect(page.getByText('共24项，超过 1000 mm 的有2项')).toBeVisible()
  await expect(page.getByRole('heading', { name: `截至 ${today}` })).toBeVisible()
})

test('the history of a gas detector is thinned, and reads in ppm', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/elhtlist')
  const asked = questions(page, folder)
  await page.route('**/getCS2History?**', (route) => {
    const result = Array.from({ length: 500 }, (_, index) => ({
      CreateDate: `${today} 08:${String(Math.floor(index / 10)).padStart(2, '0')}:00`,
      name: '卸车台气体检测',
      NumericalValue: index === 180 ? 0.4 : 0.04,
      TJ: 900,
    }))
    return route.fulfill({ json: { success: true, result } })
  })
  await card(page, 'CS2卸车台气体检测').click()
  await expect(card(page, 'CS2数值(PPM)：')).toHaveCount(3)
  await expect(card(page, '0.40').locator('.red')).toHaveText('0.40')
  await page.evaluate(() => document.querySelector('main:last-of-type')!.scrollTo(0, 9999))
  await page.getByRole('button', { name: '历史曲线' }).click()
  await expect(page.getByRole('heading', { name: '二硫化碳曲线图(单位:ppm)' })).toBeVisible()
  await expect(page.getByText('共3个读数')).toBeVisible()
  expect(asked.filter((question) => question.startsWith('getCS2History'))).toEqual([
    `getCS2History?id=103&startTime=${today} 00:00:00&endTime=${today} 23:59:59`,
  ])
})

test('a detector that sends nothing is not called in bounds', async ({ as }) => {
  const page = await as('zhangwei')
  const silent = { DY_TESTId: 103, DYParamName: '卸车台气体检测', DYParamValue: null }
  await page.route('**/getCS2Update?**', (route) =>
    route.fulfill({ json: { success: true, result: [silent] } }),
  )
  await page.goto('/#/pages/tavix/elhtlist')
  await expect(page.getByRole('heading', { name: '没有读数' })).toBeVisible()
  await expect(page.getByText('1个无读数：卸车台气体检测')).toBeVisible()
})

test('each emission point shows its own readings, now and in a period', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/voclist')
  const asked = questions(page, folder)
  await expect(card(page, '1#2#锅炉').first()).toBeVisible()

  // The answer about one point comes after another one has been chosen.
  const answer = await holdBack(page, '**/getBoilerUpdate?*VOCS2_SEC*')
  const late = page.waitForResponse('**/getBoilerUpdate?*VOCS2_SEC*')
  await page.getByRole('tab', { name: '氨纶有组织1号' }).click()
  await page.getByRole('tab', { name: '氨纶有组织2号' }).click()
  await expect(card(page, '氨纶有组织2号').first()).toBeVisible()
  answer()
  await late
  await expect(card(page, '氨纶有组织1号')).toHaveCount(0)

  await page.getByRole('button', { name: '结束时间' }).click()
  await page.getByRole('button', { name: '22时' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByRole('button', { name: '查询' }).click()
  await expect(card(page, '氨纶有组织2号').first()).toBeVisible()
  const period = `startTime=${today} 00:00:00&endTime=${today} 22:59:59`
  for (const question of [
    'getBoilerUpdate?interval=180&tableName=ZXJC_VOCS2_SEC&pageNo=1',
    'getBoilerUpdate?interval=180&tableName=ZXJC_VOCS1_SEC&pageNo=1',
    `getBoilerHistoryPage?tableName=ZXJC_VOCS1_SEC_HISTORY&${period}&interval=90&pageSize=10&pageNo=1`,
  ])
    expect(asked).toContain(question)

  await page.getByRole('button', { name: '统计图表' }).click()
  const charts = page.locator('figure')
  await expect(charts).toHaveCount(5)
  await expect(charts.last().getByRole('row')).toHaveCount(4)
})

test('alarms are there for each point; a refusal tells its reason', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/wxybjlist')
  await expect(card(page, '热电厂1#2#锅炉烟囱').first()).toContainText('超过报警标准')
  const refusal = { success: false, message: '数据库维护中' }
  await page.route('**/getAlarmPageByTableName?**', (route) => route.fulfill({ json: refusal }), {
    times: 1,
  })
  await page.getByRole('tab', { name: '二动锅炉东' }).click()
  await expect(page.getByRole('alert')).toContainText('数据库维护中')
  await page.getByRole('button', { name: '重试' }).click()
  await expect(card(page, '二动锅炉东').first()).toContainText('二动力锅炉房东烟道')
  await page.getByRole('tab', { name: '4#锅炉' }).click()
  await expect(page.getByText('暂无数据')).toBeVisible()
})

test('the overview shows what has arrived', async ({ as }) => {
  const page = await as('zhangwei')
  await page.route('**/getAllOneMinute?**', (route) => route.abort(), { times: 1 })
  await changeAnswers<object>(page, '**/getAllTenSeconds?**', (tables) => ({
    ...tables,
    ZXJC_GLXQ34_SEC: [],
  }))
  await page.goto('/#/pages/tavix/weixianyjk')
  await expect(card(page, '4#锅炉')).toHaveCount(1)
  await expect(card(page, '东厂界VOC')).toHaveCount(1)
  await expect(card(page, '3#锅炉')).toHaveCount(0)
  await page.getByRole('button', { name: '重试' }).first().click()
  await expect(card(page, '1#浓硫酸储罐')).toBeVisible()
  await page.getByRole('button', { name: '收起' }).first().click()
  await expect(card(page, '1#浓硫酸储罐')).toBeHidden()
})
