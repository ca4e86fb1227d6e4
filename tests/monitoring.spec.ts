/*
 * Browser tests of the monitoring pages below `/pages/tavix/`, which show gauge levels, gas
 * readings, emissions and alarms. A table of made-up records is put in through intercepted
 * answers, and the cards, the red values and the charts are compared with the words expected for
 * them. The remaining tests walk through the screens and also compare the exact questions that the
 * page sent, which are gathered in `asked` while the page works. Two orders matter throughout: an
 * answer is replaced before the step that asks for it, and `asked` is read after the screen has
 * shown that the step is done.
 */
import type { Page } from '@playwright/test'
import { dateAgo } from '../plant/dates.ts'
import { expect, test } from './app'
import { changeAnswers, holdBack, questions } from './steps'

const folder = '/hss/qelvSqlserver/'
/**
 * The text is matched as a part of the card, so one name can match several cards. `:visible`
 * leaves out cards of pages that are still in the document but not on the screen.
 */
const card = (page: Page, text: string) => page.locator('.row.card:visible', { hasText: text })
const today = dateAgo(0)

/** The server answers these questions with these results. */
async function answers(page: Page, results: Record<string, unknown>) {
  // The route fits whatever parameters follow the question, so each page number and each period
  // gets the same result. A question that is not named in the record is not replaced.
  for (const [question, result] of Object.entries(results))
    await page.route(`**${folder}${question}?**`, (route) =>
      route.fulfill({ json: { success: true, result } }),
    )
}

/**
 * The plain fields and those ending in `_ZS` all have different numbers, so a value that lands on
 * the wrong line shows up. Cards are expected to give two decimals, 20.1 as 20.10, while the
 * charts keep 20.1.
 */
const emission = {
  ...{ RQSJ: '2026-03-07 08:05:10', O2: 20.1, NOX: 31.2, SO2: 12.3, DUST: 4.4 },
  ...{ NOX_ZS: 35.5, SO2_ZS: 16.6, DUST_ZS: 7.7 },
}
/**
 * Both the page of emission points and the overview are expected to give these lines. The "!"
 * marks a value in red, and the time at the end has none.
 */
const emissionWords = [
  ...['!氧气(%)：20.10', '!氮氧化物(mg/Nm3)：31.20', '!二氧化硫(mg/Nm3)：12.30'],
  ...['!烟尘(mg/Nm3)：4.40', '!氮氧化物折算(mg/Nm3)：35.50', '!二氧化硫折算(mg/Nm3)：16.60'],
  ...['!烟尘折算(mg/Nm3)：7.70', '更新时间：2026-03-07 08:05:10'],
]
/**
 * The day is fixed and only the time varies, so a card that takes its time from another record is
 * noticed.
 */
const at = (time: string) => ({ CreateDate: `2026-03-07 ${time}` })
/**
 * A level is rounded to whole millimetres on its card, 1020.6 to 1021, but its chart is expected
 * to keep 1020.6.
 */
const gauge = { LDYWJ_Id: 31, LDYWJ_Name: '东罐', NumericalValue: 1020.6, ...at('08:01:10') }
const detector = { DY_TESTId: 41, DYParamName: '西侧检测', DYParamValue: 0.126, ...at('08:02:10') }
/**
 * This has the same fields as `detector`. The name decides how the value reads: 北罐液位 gives a level
 * in mm without decimals and 西侧检测 gives PPM with two, while a copy of the detector named 水封温度 is
 * expected to show no value at all.
 */
const cs2Tank = { DY_TESTId: 51, DYParamName: '北罐液位', DYParamValue: 4300.4, ...at('08:03:10') }

/** What every place of every chart on the page tells. */
const drawn = (page: Page) =>
  page
    .locator('figure:visible')
    .evaluateAll((charts) =>
      Object.fromEntries(
        charts.map((chart) => [
          chart.querySelector('figcaption')!.textContent,
          [...chart.querySelectorAll('[role=img]')].map((place) =>
            place.getAttribute('aria-label'),
          ),
        ]),
      ),
    )

interface Shown {
  /**
   * The part of the address after `/pages/tavix/`, with its parameters. It is also the title of
   * the test, so no two records may have the same one.
   */
  page: string
  /**
   * The keys are the names of questions, and the values go into the `result` of a successful
   * answer. Some lists hold a null on purpose, for which no card is expected.
   */
  answers: Record<string, unknown>
  /** The lines of each card; "!" stands before those in red. */
  cards: string[][]
  /** What its charts show, by their titles. */
  charts?: Record<string, string[]>
}

/** A record goes in, and these words are on the screen. */
const records: Shown[] = [
  {
    page: 'ldywlist',
    answers: { getLDYWJUpdate: [null, gauge] },
    cards: [
      ['液位编号：31', '液位名称：东罐', '!液位数值(mm)：1021', '更新时间：2026-03-07 08:01:10'],
    ],
    charts: { '雷达液位柱状图(单位:mm)': ['东罐 1020.6'] },
  },
  {
    page: 'ldywinfo?ldywid=0',
    answers: {
      getLDYWJHistory: [
        { name: '零号罐', NumericalValue: 806.4, TJ: 500.4, ...at('08:04:10') },
        { name: '零号罐', NumericalValue: 800, TJ: 500, ...at('07:49:10') },
      ],
    },
    cards: [
      ['液位编号：0', '液位名称：零号罐', '!液位数值(mm)：806', '更新时间：2026-03-07 08:04:10'],
      ['液位编号：0', '液位名称：零号罐', '液位数值(mm)：800', '更新时间：2026-03-07 07:49:10'],
    ],
    charts: { '雷达液位曲线图(单位:mm)': ['07:49 雷达液位 800', '08:04 雷达液位 806.4'] },
  },
  {
    page: 'elhtlist',
    answers: { getCS2Update: [detector, cs2Tank, { ...detector, DYParamName: '水封温度' }] },
    cards: [
      ['CS2编号：41', 'CS2名称：西侧检测', '!CS2数值(PPM)：0.13', '更新时间：2026-03-07 08:02:10'],
      ['CS2编号：51', 'CS2名称：北罐液位', '液位数值(mm)：4300', '更新时间：2026-03-07 08:03:10'],
      ['CS2编号：41', 'CS2名称：水封温度', '暂无数据：暂无数据', '更新时间：2026-03-07 08:02:10'],
    ],
    charts: {
      'CS2气体检测柱状图(单位:ppm)': ['西侧检测 0.13'],
      'CS2液位柱状图(单位:mm)': ['北罐液位 4300'],
    },
  },
  {
    page: 'elhtinfo?elhtid=51',
    answers: {
      getCS2History: [{ name: '北罐液位', NumericalValue: 1000.6, TJ: 3, ...at('08:05:10') }],
    },
    cards: [
      [
        '液位编号：51',
        '液位名称：北罐液位',
        '!液位数值(mm)：1001',
        '更新时间：2026-03-07 08:05:10',
      ],
    ],
    charts: { '雷达液位曲线图(单位:mm)': ['08:05 二硫化碳 1000.6'] },
  },
  {
    page: 'elhtinfo?elhtid=41',
    answers: {
      getCS2History: [{ name: '西侧检测', NumericalValue: 0.4, ...at('08:05:10') }],
    },
    cards: [
      ['液位编号：41', '液位名称：西侧检测', 'CS2数值(PPM)：0.40', '更新时间：2026-03-07 08:05:10'],
    ],
    charts: { '二硫化碳曲线图(单位:ppm)': ['08:05 二硫化碳 0.4'] },
  },
  {
    page: 'voclist',
    answers: { getBoilerUpdate: [emission] },
    cards: [['VOC名称：1#2#锅炉', ...emissionWords]],
    charts: {
      'VOC氧气曲线图(单位:%)': ['08:05 氧气 20.1'],
      'VOC氮氧化物折算曲线图(单位:mg/Nm3)': ['08:05 氮氧化物折算 35.5'],
      'VOC二氧化硫折算曲线图(单位:mg/Nm3)': ['08:05 二氧化硫折算 16.6'],
      '烟尘折算曲线图(单位:mg/Nm3)': ['08:05 烟尘折算 7.7'],
      'VOC氮氧化物等曲线图(单位:mg/Nm3)': ['08:05 氮氧化物 31.2 二氧化硫 12.3 烟尘 4.4'],
    },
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
      ['液位名称：西侧检测', 'CS2数值(PPM)：0.13', '更新时间：2026-03-07 08:02:10'],
      ['液位名称：北罐液位', '!液位数值(mm)：4300', '更新时间：2026-03-07 08:03:10'],
      ['液位名称：北罐液位', '液位数值(mm)：暂无数据', '更新时间：2026-03-07 08:03:10'],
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
    // The routes must be there before the page opens, because it asks for its records while
    // opening.
    await answers(page, shown.answers)
    await page.goto(`/#/pages/tavix/${shown.page}`)
    const cards = page.locator('.row.card')
    // The lines of all cards are compared as one list, so their number and order count as well.
    // For `[null, gauge]` exactly four lines may appear.
    await expect(cards.locator('.line')).toHaveText(
      shown.cards.flat().map((line) => line.replace('!', '')),
    )
    // Only the value is red, not its label: '!液位数值(mm)：1021' is cut at the full-width colon and
    // leaves '1021'. Lines without "!" add nothing to the list, so a red value too many fails the
    // test too.
    await expect(cards.locator('.red')).toHaveText(
      shown.cards.flat().flatMap((line) => (line.startsWith('!') ? [line.split('：')[1]!] : [])),
    )
    if (!shown.charts) return
    // The button has one of two names, depending on the page. The charts appear after the tap,
    // hence the poll.
    await page.getByRole('button', { name: /统计图表|历史曲线/ }).click()
    await expect.poll(() => drawn(page)).toEqual(shown.charts)
  })

test('from the list of gauges to the history of one, and back to a search', async ({ as }) => {
  const page = await as('zhangwei')
  const asked = questions(page, folder)
  await page.getByRole('button', { name: '危险源监控' }).click()
  await page.getByRole('button', { name: '雷达液位' }).click()
  await card(page, '3#浓硫酸储罐').click()
  // The history has several cards with the name of the same gauge, so the first one is enough.
  await expect(card(page, '3#浓硫酸储罐').first()).toBeVisible()
  // Only the first two questions are compared, since further pages of the history may be asked for
  // after them. The period is the whole of today, from the first second to the last.
  expect(asked.slice(0, 2)).toEqual([
    'getLDYWJUpdate?pageNo=1',
    `getLDYWJHistory?id=3&startTime=${today} 00:00:00&endTime=${today} 23:59:59&interval=90&pageNo=1`,
  ])

  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('searchbox').fill('7')
  await page.getByRole('button', { name: '搜索' }).click()
  await expect(card(page, '1#液碱储罐')).toBeVisible()
  await expect(card(page, '2#液碱储罐')).toHaveCount(0)
  expect(asked.at(-1)).toBe('getLDYWJUpdateByLDYWJ_Id?id=7&pageSize=10&pageNo=1')
  // Clearing the field brings the whole list back by itself. The search after it is a different
  // matter: it asks with an empty `id`, and 2#液碱储罐 goes away again.
  await page.getByRole('button', { name: '清空' }).click()
  await expect(card(page, '2#液碱储罐')).toBeVisible()
  await page.getByRole('button', { name: '搜索' }).click()
  await expect(card(page, '2#液碱储罐')).toHaveCount(0)
  expect(asked.at(-1)).toBe('getLDYWJUpdateByLDYWJ_Id?id=&pageSize=10&pageNo=1')
  await page.getByRole('button', { name: '统计图表' }).click()
  await expect(page.locator('figure').getByRole('img')).toHaveCount(24)
})

test('a long history shows every 180th reading', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/elhtlist')
  const asked = questions(page, folder)
  // 361 is the smallest number of readings that gives three cards at every 180th: 0, 180 and 360.
  // Each value equals its position, so the cards tell which readings were taken.
  const history = Array.from({ length: 361 }, (_, index) => ({ NumericalValue: index }))
  await answers(page, { getCS2History: history })
  await card(page, 'CS2一号储罐液位').click()
  // The value is the third line of a card. A reading of 0 counts as a value here and is shown as
  // 0.
  await expect(card(page, '液位编号：201').locator('.line:nth-of-type(3)')).toHaveText([
    '液位数值(mm)：0',
    '液位数值(mm)：180',
    '液位数值(mm)：360',
  ])
  // The history is asked for once and without a page number. The thinning therefore happens in the
  // page, after all 361 readings have come.
  expect(asked.filter((question) => question.startsWith('getCS2History'))).toEqual([
    `getCS2History?id=201&startTime=${today} 00:00:00&endTime=${today} 23:59:59`,
  ])
})

test('a chart page draws what its address brings', async ({ as }) => {
  const page = await as('zhangwei')
  // The two lists in the address are paired by position. `820,` splits into 820 and an empty text,
  // so 西罐 keeps its place and says that it has no data.
  await page.goto('/#/pages/tavix/wxyzztecha?wxyname=雷达液位&xxxrray=东罐,西罐&yyyarray=820,')
  await expect
    .poll(() => drawn(page))
    .toEqual({ '雷达液位柱状图(单位:mm)': ['东罐 820', '西罐 暂无数据'] })
  await page.goto(
    '/#/pages/tavix/vocqxecha?vocname=东厂界&voctimearray=08:00,09:00&voco2array=20.1,21',
  )
  // Only the part after `#` has changed, so the document is not loaded again. The heading shows
  // that the new page has taken over before its first chart is read.
  await expect(page.getByRole('heading', { name: '东厂界' })).toBeVisible()
  await expect(page.locator('figure:visible').first().getByRole('img')).toHaveText([
    '08:00',
    '09:00',
  ])
})

test('each emission point shows its own readings, now and in a period', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/voclist')
  const asked = questions(page, folder)
  await expect(card(page, '1#2#锅炉').first()).toBeVisible()

  // The answer about one point comes after another one has been chosen.
  const answer = await holdBack(page, '**/getBoilerUpdate?*VOCS2_SEC*')
  // The wait begins before the answer is let go, or the response could pass unnoticed. It is
  // awaited only after `answer()`, since until then it could not end.
  const late = page.waitForResponse('**/getBoilerUpdate?*VOCS2_SEC*')
  await page.getByRole('tab', { name: '氨纶有组织1号' }).click()
  await page.getByRole('tab', { name: '氨纶有组织2号' }).click()
  await expect(card(page, '氨纶有组织2号').first()).toBeVisible()
  answer()
  await late
  await expect(card(page, '氨纶有组织1号')).toHaveCount(0)

  // This only chooses the hour. 查询 has to be tapped before the chosen end goes into a question.
  const endAt = async (time: string) => {
    await page.getByRole('button', { name: '结束时间' }).click()
    await page.getByRole('button', { name: time }).click()
    await page.getByRole('button', { name: '确定' }).click()
  }
  await endAt('22时')
  await page.getByRole('button', { name: '查询' }).click()
  await expect(card(page, '氨纶有组织2号').first()).toBeVisible()
  // The chosen hour is included to its end, so 22时 becomes 22:59:59.
  const period = `startTime=${today} 00:00:00&endTime=${today} 22:59:59`
  for (const question of [
    'getBoilerUpdate?interval=180&tableName=ZXJC_VOCS2_SEC&pageNo=1',
    'getBoilerUpdate?interval=180&tableName=ZXJC_VOCS1_SEC&pageNo=1',
    `getBoilerHistoryPage?tableName=ZXJC_VOCS1_SEC_HISTORY&${period}&interval=90&pageSize=10&pageNo=1`,
  ])
    expect(asked).toContain(question)

  // What is chosen and not asked for does not mix into the readings that follow.
  await endAt('21时')
  // Scrolling to the last card makes the page ask for more. That second page must still end at
  // 22:59:59, although 21时 has been chosen in the meantime.
  await card(page, '氨纶有组织2号').last().scrollIntoViewIfNeeded()
  await expect.poll(() => asked.at(-1)).toContain('pageNo=2')
  expect(asked.at(-1)).toContain(period)

  await page.getByRole('tab', { name: '东厂界' }).click()
  await expect(card(page, '东厂界').first()).toBeVisible()
  // A change of the point starts a new list, and this one does take up the end chosen last,
  // 21:59:59, without a tap on 查询.
  expect(asked.at(-1)).toContain(
    `ZXJC_VOCSDCJ_SEC_HISTORY&startTime=${today} 00:00:00&endTime=${today} 21:59:59`,
  )
})

test('alarms are there for each point; a refusal tells its reason', async ({ as }) => {
  const page = await as('zhangwei')
  const asked = questions(page, folder)
  await page.goto('/#/pages/tavix/wxybjlist')
  await expect(card(page, '热电厂1#2#锅炉烟囱').first()).toContainText('超过报警标准')
  expect(asked[0]).toBe('getAlarmPageByTableName?interval=180&tableName=ZXJC_GLXQ_SEC&pageNo=1')
  const refusal = { success: false, message: '数据库维护中' }
  // The refusal is given once. The retry is no longer caught by this route, so the same tab can
  // then show its alarms.
  await page.route('**/getAlarmPageByTableName?**', (route) => route.fulfill({ json: refusal }), {
    times: 1,
  })
  await page.getByRole('tab', { name: '二动锅炉东' }).click()
  await expect(page.getByRole('alert')).toContainText('数据库维护中')
  await page.getByRole('button', { name: '重试' }).click()
  await expect(card(page, '二动锅炉东').first()).toContainText('二动力锅炉房东烟道')
  await page.getByRole('tab', { name: '4#锅炉' }).click()
  await expect(page.getByText('暂无数据')).toBeVisible()

  // Two that read alike are two.
  await page.route('**/getAlarmPageByTableName?**', (route) => {
    // The page number serves as the ID: pages 1 and 2 bring one alarm each, and page 3 is empty
    // and ends the list. The two alarms differ in nothing but the ID, and both must stay.
    const ID = Number(new URL(route.request().url()).searchParams.get('pageNo'))
    return route.fulfill({ json: { success: true, result: ID < 3 ? [{ ID, BJXM: '超标' }] : [] } })
  })
  await page.getByRole('tab', { name: '5#锅炉' }).click()
  await expect(page.getByText('没有更多了')).toBeVisible()
  await expect(page.getByText('超标')).toHaveCount(2)
})

test('the overview shows what has arrived', async ({ as }) => {
  const page = await as('zhangwei')
  // Only the first question for the minute values fails. The cards from the other question must
  // appear all the same, with a retry for the part that is missing.
  await page.route('**/getAllOneMinute?**', (route) => route.abort(), { times: 1 })
  // One table is emptied and the others stay as they came. 3#锅炉 then has no card, while 4#锅炉 and
  // 东厂界VOC keep theirs.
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
