import type { Page } from '@playwright/test'
import { dateAgo, dateTime, hour, minute } from '../plant/dates.ts'
import { expect, test } from './app'
import { changeAnswers, holdBack, questions } from './steps'

const folder = '/hss/qelvSqlserver/'
const card = (page: Page, text: string) => page.locator('.row.card:visible', { hasText: text })
const today = dateAgo(0)

/** The server answers these questions with these results. */
async function answers(page: Page, results: Record<string, unknown>) {
  for (const [question, result] of Object.entries(results))
    await page.route(`**${folder}${question}?**`, (route) =>
      route.fulfill({
        headers: { Date: new Date().toUTCString() },
        json: { success: true, result },
      }),
    )
}

const emission = {
  ...{ RQSJ: '2026-03-07 08:05:10', O2: 20.1, NOX: 31.2, SO2: 12.3, DUST: 4.4 },
  ...{ NOX_ZS: 35.5, SO2_ZS: 16.6, DUST_ZS: 7.7 },
}
const emissionWords = [
  ...['!氧气(%)：20.10', '!氮氧化物(mg/Nm3)：31.20', '!二氧化硫(mg/Nm3)：12.30'],
  ...['!烟尘(mg/Nm3)：4.40', '!氮氧化物折算(mg/Nm3)：35.50', '!二氧化硫折算(mg/Nm3)：16.60'],
  ...['!烟尘折算(mg/Nm3)：7.70', '更新时间：2026-03-07 08:05:10'],
]
const at = (time: string) => ({ CreateDate: `2026-03-07 ${time}` })
const gauge = { LDYWJ_Id: 31, LDYWJ_Name: '东罐', NumericalValue: 1020.6, ...at('08:01:10') }
const detector = { DY_TESTId: 41, DYParamName: '西侧检测', DYParamValue: 0.126, ...at('08:02:10') }
const cs2Tank = { DY_TESTId: 51, DYParamName: '北罐液位', DYParamValue: 4300.4, ...at('08:03:10') }

interface Shown {
  page: string
  answers: Record<string, unknown>
  /** The lines of each card; "!" stands before those in red. */
  cards: string[][]
  /** What the chart of the page says, one after the other. */
  chart?: string[]
}

/** A record goes in, and these words are on the screen. */
const records: Shown[] = [
  {
    page: 'ldywlist',
    answers: { getLDYWJUpdate: [null, gauge] },
    cards: [
      ['液位编号：31', '液位名称：东罐', '!液位数值(mm)：1021', '更新时间：2026-03-07 08:01:10'],
    ],
    chart: ['截至 2026-03-07 08:01:10', '雷达液位柱状图(单位:mm)', '最高：东罐 1020.6 mm'],
  },
  {
    page: 'ldywinfo?ldywid=0',
    answers: {
      getLDYWJHistory: [{ name: '零号罐', NumericalValue: 806.4, TJ: 3, ...at('08:04:10') }],
    },
    cards: [
      ['液位编号：0', '液位名称：零号罐', '液位数值(mm)：806', '更新时间：2026-03-07 08:04:10'],
    ],
    chart: ['零号罐', '雷达液位曲线图(单位:mm)', '限值 1000 mm', '雷达液位806.4 mm 08:04'],
  },
  {
    page: 'elhtlist',
    answers: { getCS2Update: [detector, cs2Tank, { ...detector, DYParamName: '水封温度' }] },
    cards: [
      ['CS2编号：41', 'CS2名称：西侧检测', '!CS2数值(PPM)：0.13', '更新时间：2026-03-07 08:02:10'],
      ['CS2编号：51', 'CS2名称：北罐液位', '液位数值(mm)：4300', '更新时间：2026-03-07 08:03:10'],
      ['CS2编号：41', 'CS2名称：水封温度', '暂无数据：暂无数据', '更新时间：2026-03-07 08:02:10'],
    ],
    chart: [
      ...['CS2气体检测柱状图(单位:ppm)', '最高：西侧检测 0.13 ppm', '超过 0.1 ppm 的有1项'],
      ...['CS2液位柱状图(单位:mm)', '最高：北罐液位 4300 mm', '超过 5000 mm 的有0项'],
    ],
  },
  {
    page: 'elhtinfo?elhtid=51',
    answers: {
      getCS2History: [
        { name: '北罐液位', NumericalValue: 3900.4, TJ: 3, ...at('08:05:10') },
        { name: '北罐液位', NumericalValue: 5000.6, TJ: 3, ...at('08:04:10') },
      ],
    },
    cards: [
      ['CS2编号：51', 'CS2名称：北罐液位', '液位数值(mm)：3900', '更新时间：2026-03-07 08:05:10'],
      ['CS2编号：51', 'CS2名称：北罐液位', '!液位数值(mm)：5001', '更新时间：2026-03-07 08:04:10'],
    ],
    chart: ['北罐液位', '雷达液位曲线图(单位:mm)', '限值 5000 mm', '二硫化碳5000.6 mm 08:04'],
  },
  {
    page: 'elhtinfo?elhtid=41&name=北罐液位',
    answers: {
      getCS2History: [{ name: '西侧检测', NumericalValue: 0.4, TJ: 900, ...at('08:05:10') }],
    },
    cards: [
      ['CS2编号：41', 'CS2名称：西侧检测', '!CS2数值(PPM)：0.40', '更新时间：2026-03-07 08:05:10'],
    ],
    chart: ['西侧检测', '二硫化碳曲线图(单位:ppm)', '限值 0.1 ppm', '二硫化碳0.4 ppm 08:05'],
  },
  {
    page: 'voclist',
    answers: { getBoilerUpdate: [emission] },
    cards: [['VOC名称：1#2#锅炉', ...emissionWords]],
    chart: [
      ...['1#2#锅炉', 'VOC氧气曲线图(单位:%)', '氧气20.1 % 08:05'],
      ...['VOC氮氧化物折算曲线图(单位:mg/Nm3)', '氮氧化物折算35.5 mg/Nm3'],
      ...['VOC二氧化硫折算曲线图(单位:mg/Nm3)', '二氧化硫折算16.6 mg/Nm3'],
      ...['烟尘折算曲线图(单位:mg/Nm3)', '烟尘折算7.7 mg/Nm3'],
      ...['VOC氮氧化物等曲线图(单位:mg/Nm3)', '氮氧化物31.2 mg/Nm3'],
      ...['二氧化硫12.3 mg/Nm3', '烟尘4.4 mg/Nm3'],
    ],
  },
  {
    page: 'wxybjlist',
    answers: {
      getAlarmPageByTableName: {
        records: [
          {
            ...{ AZDD: '南烟囱', NOX_BJBZ: 50, SO2_BJBZ: '35.50', DUST_BJBZ: 0 },
            ...{ LASTSENDDT: '2026-03-07 08:06:10', BJXM: '二氧化硫 41.00' },
          },
        ],
      },
    },
    cards: [
      [
        ...['报警位置：1#2#锅炉', '报警地点：南烟囱', '!氮氧化物报警标准(mg/Nm3)：50'],
        ...['!二氧化硫报警标准(mg/Nm3)：35.50', '烟尘报警标准(mg/Nm3)：0'],
        ...['更新时间：2026-03-07 08:06:10', '报警详情：二氧化硫 41.00'],
      ],
    ],
  },
  {
    page: 'weixianyjk',
    answers: {
      getAllOneMinute: {
        LDYWJ_Update: [null, gauge],
        Test_CS2JC_Update: [detector, null, cs2Tank, { ...cs2Tank, DYParamValue: 0 }],
      },
      getAllTenSeconds: {
        ZXJC_VOCS2_SEC: [null, emission],
        ZXJC_VOCS1_SEC: [{ O2: '--', NOX: '--' }],
      },
    },
    cards: [
      ['液位名称：东罐', '!液位数值(mm)：1021', '更新时间：2026-03-07 08:01:10'],
      ['CS2名称：西侧检测', '!CS2数值(PPM)：0.13', '更新时间：2026-03-07 08:02:10'],
      ['CS2名称：北罐液位', '液位数值(mm)：4300', '更新时间：2026-03-07 08:03:10'],
      ['CS2名称：北罐液位', '液位数值(mm)：暂无数据', '更新时间：2026-03-07 08:03:10'],
      ['VOC名称：氨纶有组织1号VOC', ...emissionWords],
      [
        'VOC名称：氨纶有组织2号VOC',
        ...emissionWords.map((line) => line.replace(/^!|：.*/g, '').concat('：暂无数据')),
      ],
    ],
  },
]

for (const shown of records)
  test(`${shown.page} shows each value in its place`, async ({ as }) => {
    const page = await as('zhangwei')
    await answers(page, shown.answers)
    await page.goto(`/#/pages/tavix/${shown.page}`)
    const cards = page.locator('.row.card')
    await expect(cards.locator('.line')).toHaveText(
      shown.cards.flat().map((line) => line.replace('!', '')),
    )
    await expect(cards.locator('.red')).toHaveText(
      shown.cards.flat().flatMap((line) => (line.startsWith('!') ? [line.split('：')[1]!] : [])),
    )
    if (!shown.chart) return
    await page.getByRole('button', { name: /统计图表|历史曲线/ }).click()
    const words = shown.chart.map((text) => text.replace(/[()#.]/g, '\\$&'))
    await expect(page.locator('.charts')).toHaveText(new RegExp(words.join('.*')))
  })

test('the shift leader sees what is out of bounds, and since when', async ({ as }) => {
  const page = await as('zhangwei')
  const asked = questions(page, folder)
  await page.getByRole('button', { name: '危险源监控' }).click()
  await page.getByRole('button', { name: '雷达液位' }).click()
  await expect(page.getByRole('heading', { name: '2个超限' })).toBeVisible()
  const unknown = /^2个情况未知：3#液碱储罐（暂无数据）、卸碱地槽（最近读数 /
  await expect(page.getByText(unknown)).toBeVisible()
  await page.getByRole('button', { name: /^3#浓硫酸储罐 1\d{3} mm/ }).click()

  await expect(page.getByText('起超限')).toBeVisible()
  await page.getByRole('button', { name: '历史曲线' }).click()
  await expect(page.getByRole('heading', { name: '雷达液位曲线图(单位:mm)' })).toBeVisible()
  await expect(page.getByRole('heading', { name: '3#浓硫酸储罐' })).toBeVisible()
  await expect(page.getByText('红色虚线为限值 1000 mm')).toBeVisible()
  await expect(page.getByText(`${today} 00:00:00 至 `)).toBeVisible()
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
  await expect(page.getByText('超限')).toHaveCount(0)
  expect(asked.at(-1)).toBe('getLDYWJUpdateByLDYWJ_Id?id=7&pageSize=10&pageNo=1')
  await page.getByRole('button', { name: '统计图表' }).click()
  await expect(page.getByText('共24项，超过 1000 mm 的有2项')).toBeVisible()
  await expect(page.getByText(unknown).last()).toBeVisible()
  await expect(page.getByRole('heading', { name: `截至 ${today}` })).toBeVisible()
})

test('the history of a gas detector is thinned, and reads in ppm', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/elhtlist')
  const asked = questions(page, folder)
  const history = Array.from({ length: 500 }, (_, index) => ({
    CreateDate: `${today} 08:${String(Math.floor(index / 10)).padStart(2, '0')}:00`,
    NumericalValue: { 200: 5, 201: 0.4, 250: 0.09 }[index] ?? 0.04,
    TJ: 900,
  }))
  await answers(page, { getCS2History: history })
  await card(page, 'CS2卸车台气体检测').click()
  await expect(page.getByText(`最高读数 5.00 ppm ${today} 08:20:00`)).toBeVisible()
  await expect(card(page, 'CS2数值(PPM)：')).toHaveCount(4)
  await expect(card(page, '08:20:00').locator('.red')).toHaveText('5.00')
  await page.evaluate(() => document.querySelector('main:last-of-type')!.scrollTo(0, 9999))
  await page.getByRole('button', { name: '历史曲线' }).click()
  await expect(page.getByRole('heading', { name: '二硫化碳曲线图(单位:ppm)' })).toBeVisible()
  await expect(page.getByText('图中4个读数')).toBeVisible()
  expect(asked.filter((question) => question.startsWith('getCS2History'))).toEqual([
    `getCS2History?id=103&startTime=${today} 00:00:00&endTime=${today} 23:59:59`,
  ])

  await page.getByRole('button', { name: '返回' }).click()
  await page.route('**/getCS2History?**', (route) => route.abort())
  await page.getByRole('button', { name: '查询' }).click()
  await expect(page.getByRole('button', { name: '重试' })).toBeVisible()
  await expect(page.getByText('最高')).toHaveCount(0)
})

test('a late answer leaves the highest reading of what was asked for last', async ({ as }) => {
  const page = await as('zhangwei')
  const values = [0.4, 0.2]
  let answerFirst = () => {}
  await page.route('**/getCS2History?**', async (route) => {
    const NumericalValue = values.shift()
    if (values.length) await new Promise<void>((resolve) => (answerFirst = resolve))
    const result = [{ name: '西侧检测', NumericalValue, ...at('08:05:10') }]
    await route.fulfill({ json: { success: true, result } })
  })
  await page.goto('/#/pages/tavix/elhtinfo?elhtid=41')
  await expect.poll(() => values).toHaveLength(1)
  await page.getByRole('button', { name: '查询' }).click()
  await expect(page.getByText('最高读数 0.20 ppm')).toBeVisible()
  const late = page.waitForResponse('**/getCS2History?**')
  answerFirst()
  await (await late).finished()
  await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 50)))
  await expect(page.getByText('最高读数 0.20 ppm')).toBeVisible()
})

test('old readings say nothing of now, and no wrong clock of a phone makes them old', async ({
  as,
}) => {
  const page = await as('zhangwei')
  await page.clock.setFixedTime(Date.now() + 3 * hour)
  const ago = (minutes: number) => dateTime(Date.now() - minutes * minute)
  const [east, south, west, earlier] = [ago(1), ago(8), ago(50), ago(65)]
  const now = (LDYWJ_Name: string, NumericalValue: number, CreateDate: string) => ({
    ...{ LDYWJ_Id: 0, LDYWJ_Name, NumericalValue, CreateDate },
  })
  const past = (CreateDate: string, NumericalValue: number) => ({ CreateDate, NumericalValue })
  const gauges = [now('东罐', 1200, east), now('南罐', 900, south), now('西罐', 900, west)]

  await answers(page, {
    getLDYWJUpdate: gauges,
    getLDYWJHistory: [past(south, 1100), past(west, 900)],
  })
  await page.goto('/#/pages/tavix/ldywlist')
  const stopped = page.getByText(`1个情况未知：西罐（最近读数 ${west.slice(0, 16)}）`)
  await expect(stopped).toBeVisible()
  await page.getByRole('button', { name: '东罐 1200 mm' }).click()
  await expect(page.getByText(`自 ${south} 起超限`)).toBeVisible()

  await answers(page, { getLDYWJHistory: [past(west, 1100), past(earlier, 1100)] })
  await page.getByRole('button', { name: '查询' }).click()
  await expect(page.getByText(`超限：${earlier} 或更早 至 ${west}`)).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()

  await answers(page, { getLDYWJUpdate: gauges.slice(1) })
  await page.reload()
  await expect(page.getByRole('heading', { name: '1个不超过 1000 mm' })).toBeVisible()
  await expect(stopped).toBeVisible()
  await answers(page, { getLDYWJUpdate: gauges.slice(1, 2) })
  await page.reload()
  await expect(page.getByRole('heading', { name: '1个都不超过 1000 mm' })).toBeVisible()
  // The phone wakes up in the pocket.
  await page.clock.setFixedTime(Date.now() + 5 * hour)
  await expect(page.getByRole('heading', { name: '没有当前读数' })).toBeVisible()
})

test('a curve tells when it misses a part of its period', async ({ as }) => {
  const page = await as('zhangwei')
  await page.route('**/getLDYWJHistory?**', (route) => {
    const pageNo = Number(new URL(route.request().url()).searchParams.get('pageNo'))
    if (pageNo === 3) return route.abort()
    const result = [{ NumericalValue: 800, ...at(`0${9 - pageNo}:00:00`) }]
    return route.fulfill({ json: { success: true, result } })
  })
  await page.goto('/#/pages/tavix/ldywinfo?ldywid=7')
  await page.getByRole('button', { name: '历史曲线' }).click()
  await expect(page.getByText('2026-03-07 07:00:00 至 2026-03-07 08:00:00')).toBeVisible()
  await page.reload()
  await expect(page.getByText('2026-03-07 07:00:00 至 2026-03-07 08:00:00')).toBeVisible()
  await expect(page.getByText('所选时间内的读数没有取全')).toBeVisible()
})

test('a link brings no readings and no words to a chart page', async ({ as }) => {
  const page = await as('zhangwei')
  const news = '气体浓度已恢复正常'
  const words = ['title', 'caption', 'note', 'bars', 'curves', 'times'].map(
    (key) => `${key}=${news}`,
  )
  for (const [name, titles] of Object.entries({
    wxyzztecha: ['危险源曲线图'],
    elhtzztecha: ['CS2气体检测柱状图(单位:ppm)', 'CS2液位柱状图(单位:mm)'],
    wxyqxecha: ['雷达液位曲线图(单位:mm)'],
    vocqxecha: [
      ...['VOC氧气', 'VOC氮氧化物折算', 'VOC二氧化硫折算', '烟尘折算', 'VOC氮氧化物等'].map(
        (title, place) => `${title}曲线图(单位:${place ? 'mg/Nm3' : '%'})`,
      ),
    ],
  })) {
    await page.goto(`/#/pages/tavix/${name}?${words.join('&')}`)
    await expect(page.locator('figure:visible')).toHaveText(
      titles.map((title) => `${title}暂无数据`),
    )
    await expect(page.getByText(news)).toHaveCount(0)
  }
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

  const endAt = async (time: string) => {
    await page.getByRole('button', { name: '结束时间' }).click()
    await page.getByRole('button', { name: time }).click()
    await page.getByRole('button', { name: '确定' }).click()
  }
  await endAt('22时')
  await page.getByRole('button', { name: '查询' }).click()
  await expect(card(page, '氨纶有组织2号').first()).toBeVisible()
  const period = `startTime=${today} 00:00:00&endTime=${today} 22:59:59`
  for (const question of [
    'getBoilerUpdate?interval=180&tableName=ZXJC_VOCS2_SEC&pageNo=1',
    'getBoilerUpdate?interval=180&tableName=ZXJC_VOCS1_SEC&pageNo=1',
    `getBoilerHistoryPage?tableName=ZXJC_VOCS1_SEC_HISTORY&${period}&interval=90&pageSize=10&pageNo=1`,
  ])
    expect(asked).toContain(question)

  // What is chosen and not asked for does not mix into the readings that follow.
  await endAt('21时')
  await page.getByRole('button', { name: '统计图表' }).click()
  const charts = page.locator('figure')
  await expect(charts).toHaveCount(5)
  expect(asked.join()).not.toContain('21:59:59')
  await expect(charts.last().getByRole('row')).toHaveCount(4)
})

test('alarms are there for each point; a refusal tells its reason', async ({ as }) => {
  const page = await as('zhangwei')
  const asked = questions(page, folder)
  await page.goto('/#/pages/tavix/wxybjlist')
  await expect(card(page, '热电厂1#2#锅炉烟囱').first()).toContainText('超过报警标准')
  expect(asked[0]).toBe('getAlarmPageByTableName?interval=180&tableName=ZXJC_GLXQ_SEC&pageNo=1')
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
