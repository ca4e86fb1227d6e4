import type { Page } from '@playwright/test'
import { expect, test } from './app'
import { codePicture } from './codes'
import {
  choosePicture,
  expire,
  holdBack,
  kept,
  loseAnswer,
  posts,
  settleChanges,
  signIn,
  takePhoto,
} from './steps'

const shower = '酸站加药间洗眼器'
const task = (page: Page, name: string) => page.getByRole('button', { name }).first()
const measure = (page: Page, number: number) => page.getByRole('button', { name: `第${number}项` })
const send = (page: Page) => page.getByRole('button', { name: '提交巡检数据' })

test('a round keeps what was found through a report, refreshes and an expired sign-in, and is sent once', async ({
  as,
}) => {
  const page = await as('tianxiaoyu')
  page.on('dialog', (dialog) => dialog.accept())
  await page.getByRole('button', { name: '风险管控' }).click()
  await task(page, shower).click()
  // A double tap with gloves takes nothing back.
  await measure(page, 1).dblclick()
  await page.getByRole('button', { name: '标识清楚，指示灯亮' }).click()
  await expect(page.getByRole('heading', { name: '巡检详情' })).toBeVisible()

  const reported = posts(page)
  await page.getByLabel('一般事故隐患').check()
  await page.getByLabel('隐患详情').fill('指示灯不亮')
  await kept(page, '指示灯不亮')
  // A weak phone takes a photo and starts the page again.
  await page.reload()
  await takePhoto(page, '隐患视图一')
  await page.getByRole('button', { name: '提交并返回风险列表' }).click()
  await expect(measure(page, 1)).toHaveAccessibleName('第1项：已检查无隐患')
  await expect(measure(page, 2)).toHaveAccessibleName('第2项：一般事故隐患')
  expect(reported.addOneLog).toMatchObject({
    fengxianid: 'FX1017',
    fxczid: 1,
    fxczreason: '标识不清',
    xjjgindex: 2,
    xjjgvalue: '一般事故隐患',
  })
  expect(reported.addOneLog).not.toHaveProperty('idfxczinfo')

  await page.getByLabel('巡检情况').fill('已通知电工')
  await takePhoto(page, '巡检视图一')
  await kept(page, '已通知电工')
  await kept(page, 'upload/')
  await page.reload()
  await expect(page.getByLabel('巡检情况')).toHaveValue('已通知电工')
  await expire(page)
  await send(page).click()
  await signIn(page, 'tianxiaoyu')
  await expect(measure(page, 2)).toHaveAccessibleName('第2项：一般事故隐患')

  const rounds = await loseAnswer(page, '/dpRiskPatrolLog/addOneLog')
  await send(page).click()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  await page.reload()
  await send(page).click()
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(page.getByRole('heading', { name: '风险管控' })).toBeVisible()
  expect(rounds).toHaveLength(1)

  await page.getByRole('tab', { name: '已巡检' }).click()
  await task(page, shower).click()
  for (const text of ['一般事故隐患', '已通知电工', '田小雨'])
    await expect(page.getByRole('main').getByText(text, { exact: true })).toBeVisible()
  // The form has given way: from any number of rounds it is one tap home.
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByRole('heading', { name: '风险管控' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByRole('button', { name: '主页' })).toBeVisible()
})

test('what is seen after a try that arrived goes into a round of its own', async ({ as }) => {
  const page = await as('tianxiaoyu', 'pages/tavix/fengxiangk')
  await task(page, shower).click()
  await takePhoto(page, '巡检视图一')
  await page.getByLabel('巡检情况').fill('正常')
  const rounds = await loseAnswer(page, '/dpRiskPatrolLog/addOneLog')
  await send(page).click()
  await page.getByRole('button', { name: '仍然提交' }).click()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  await page.getByLabel('巡检情况').fill('又冒烟')
  await send(page).click()
  await settleChanges(page, '巡检情况：又冒烟', '另记一次巡检')
  await expect(page.getByText('提交成功')).toBeVisible()
  expect(rounds).toEqual([
    expect.objectContaining({ xjqingk: '正常', taskid: expect.any(String) }),
    expect.objectContaining({ xjqingk: '又冒烟' }),
  ])
  expect(rounds[1]).not.toHaveProperty('taskid')
})

test('a code that is no risk point offers another scan; measures left out are asked about', async ({
  as,
  plant,
}) => {
  const page = await as('shentao')
  const scan = async (text: string) =>
    choosePicture(page, '拍照或从相册选择', await codePicture(text))
  await page.getByRole('button', { name: '扫一扫' }).click()
  await scan('https://example.com/?id=FX1016')
  await expect(page.getByText('风险点不存在')).toBeVisible()
  await expect(send(page)).toBeHidden()
  await page.getByRole('button', { name: '重新扫码' }).click()
  await scan('FX1016')

  const sent = posts(page)
  await send(page).click()
  await expect(page.getByText('巡检视图一不可为空')).toBeVisible()
  await takePhoto(page, '巡检视图一')
  await send(page).click()
  await expect(page.getByText('还有 2 项没有检查')).toBeVisible()
  await page.getByRole('button', { name: '继续检查' }).click()
  expect(sent).not.toHaveProperty('addOneLog')
  await measure(page, 1).click()
  await send(page).click()
  await expect(page.getByText('还有 1 项没有检查')).toBeVisible()
  await page.getByRole('button', { name: '仍然提交' }).click()
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(page.getByRole('heading', { name: '风险管控' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByText('扫描风险点的二维码，开始巡检')).toBeVisible()
  const stored = [...plant.files.keys()].at(-1)
  expect(sent.addOneLog).toEqual({
    userId: plant.person('shentao')!.id,
    id: 'FX1016',
    taskid: 'scan',
    xjreslist: [
      {
        id: 0,
        number: 1,
        fxgkcsid: 'FX1016-1',
        info: '设施完好，前方一米内没有杂物',
        reason: '紧急时不能使用',
        fxradio: true,
        xjresult: 0,
      },
      {
        id: 1,
        number: 2,
        fxgkcsid: 'FX1016-2',
        info: '标识清楚，指示灯亮',
        reason: '标识不清',
        fxradio: false,
        xjresult: 0,
      },
    ],
    yhnum: { hasyhnum: 0, noyhnum: 2 },
    xjqingk: '',
    yjstimgaa: stored,
    yjstimgbb: '',
    yjstimgcc: '',
    signimgaa: '',
    signimgbb: '',
    signimgcc: '',
  })
})

test('whoever ticks does not scroll, and a double tap ticks once', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/xunjianryxc?fengxianid=FX1001')
  await page.setViewportSize({ width: 320, height: 568 })
  await page.clock.install()
  for (const number of [1, 2, 3, 4, 5, 6]) {
    await expect(measure(page, number)).toBeInViewport({ ratio: 1 })
    await expect(page.getByText(`未检查${7 - number} 项`)).toBeVisible()
    await measure(page, number).dblclick()
    // What has just moved takes no taps.
    await page.clock.runFor(600)
  }
  await expect(page.getByRole('button', { name: '巡检视图一：拍照' })).toBeInViewport({ ratio: 1 })
  await expect(page.getByRole('button', { name: '点此签名' })).toBeInViewport({ ratio: 1 })
})

test('nothing is sent for a risk point that has not loaded', async ({ as }) => {
  const page = await as('shentao', 'pages/tavix/fengxiangk')
  await page.route('**/queryRiskById?**', (route) => route.fulfill({ status: 502 }), { times: 1 })
  await task(page, '成品库二层安全出口').click()
  await expect(page.getByText('请求失败，请重试')).toBeVisible()
  await takePhoto(page, '巡检视图一')
  await send(page).click()
  await expect(page.getByText('风险信息还没有加载')).toBeVisible()
  await page.getByRole('button', { name: '重试' }).click()
  await expect(measure(page, 1)).toBeVisible()
})

test('a manager goes from the risks of a level to the rounds at one of them', async ({ as }) => {
  const page = await as('qinzhiyuan', 'pages/tavix/fengxiangk')
  await page.getByRole('button', { name: '风险分级管控' }).click()
  const major = page.getByRole('button', { name: '重大风险' })
  await expect(major).toContainText('2处')
  const release = await holdBack(page, '**/getDepartTaskByUserId?**riskLevel=2&**')
  await page.getByRole('button', { name: '较大风险' }).click()
  await major.click()
  await expect(page.getByRole('button', { name: '负责人' })).toHaveCount(2)
  // The answer to what was asked before comes too late.
  const late = page.waitForResponse('**/getDepartTaskByUserId?**riskLevel=2&**')
  release()
  await late
  await expect(page.getByRole('button', { name: '负责人' })).toHaveCount(2)

  await page.getByLabel('名称/部门/负责人').fill('储罐')
  await page.getByRole('button', { name: '查询' }).click()
  await page.getByRole('button', { name: '负责人' }).click()
  await expect(page.getByText('每天一次')).toBeVisible()
  await expect(page.getByRole('tab', { name: '已巡检 10' })).toBeVisible()
  await page.getByText('巡检起始时间').last().scrollIntoViewIfNeeded()
  await expect(page.getByRole('tab', { name: '已巡检 20' })).toBeVisible()
  await page.getByRole('tab', { name: '待巡检 1' }).click()
  await expect(page.getByText('巡检起始时间')).toHaveCount(1)
})

test('a risk map opens full screen', async ({ as }) => {
  const page = await as('zhangwei')
  await page.getByRole('button', { name: '四色图' }).click()
  await page.getByRole('button', { name: '新区四色图' }).click()
  await page.getByRole('button', { name: '新区四色图：放大' }).click()
  await expect(page.locator('.van-image-preview img')).toHaveAttribute(
    'src',
    /static\/four_color_graph\/new\.jpg$/,
  )
})
