/*
 * Browser tests of what a user enters on a permit, and what is left of it after a stray tap, a
 * double tap or a refresh. Each test signs in through `as` and works mostly inside what `top`
 * returns for that page. Where a test needs a particular record, `stored` is called before the
 * form is opened, because it alters the answer from which the form is filled. Results are read
 * from the screen or from the requests the page sent.
 */
import type { Page } from '@playwright/test'
import { hotWork } from '../src/permits/kinds/hotWork.ts'
import { workAtHeight } from '../src/permits/kinds/workAtHeight.ts'
import { expect, test } from './app'
import { answer, openTask, pick, press, row, said, tasks, top } from './permitSteps'
import { changeAnswers, kept, posts, tappable } from './steps'

/** The server gives these values in place of what a record holds. */
const stored = (page: Page, values: object) =>
  changeAnswers<object>(page, '**/actBusiness/getForm?*', (record) => ({ ...record, ...values }))

/**
 * `place` counts from 1, as the label on the screen does, while `nth` further down counts from 0.
 */
const tick = (page: Page, place: number) =>
  top(page).getByRole('checkbox', { name: `确认第${place}项措施` })

test('only the tick confirms a measure, however long the name beside it', async ({ as }) => {
  const guardian = await as('li_ming', tasks)
  // Eleven letters eight times make 88 without a space, so the name offers no word break at which
  // it could wrap.
  const personname = 'Abdurrahman'.repeat(8)
  await stored(guardian, {
    safetyMeasures: JSON.stringify({ personid: 'a', personname, option: true }),
  })
  await press(guardian, /任务名称： ?属地监护人确认.*高处作业/)
  await expect(top(guardian)).toContainText('已确认 1/10')
  // The first measure is stored as ticked and the second is not, so these two taps would reveal an
  // unwanted toggle in either direction.
  await top(guardian).getByText('作业人员身体条件符合要求').click()
  await top(guardian).getByText('现场作业人员正确穿戴劳保用品').click()
  await expect(tick(guardian, 1)).toBeChecked()
  await expect(tick(guardian, 2)).not.toBeChecked()
  await tick(guardian, 1).click()
  await expect(top(guardian).getByRole('button', { name: '通过' })).toContainText('已确认 0/10')

  // Index 2 is the third button. Choosing a person puts the name into that measure, yet its
  // checkbox has to stay empty until it is tapped itself.
  await top(guardian).getByRole('button', { name: '点击选择监护人' }).nth(2).click()
  await press(guardian, '陈杰')
  const third = top(guardian).getByRole('listitem').filter({ hasText: '作业人员是否需要佩戴' })
  await expect(third).toContainText('陈杰')
  await expect(tick(guardian, 3)).not.toBeChecked()
})

test('to unlock a draft changes nothing, and a tap on a name takes nobody off', async ({ as }) => {
  const applicant = await as('li_ming', tasks)
  const workers = { workerPerson: 'wuxiaojun', workerPersonRealName: '吴小军' }
  // The height is a range, not a plain number, and has to come back unchanged. The worker list
  // starts with one user name and no comma; after two picks the request holds three names, each
  // followed by a comma.
  await stored(applicant, { height: '5-8', no: '', ...workers })
  await openTask(applicant, workAtHeight)
  const worker = top(applicant).getByText('吴小军', { exact: true })
  await worker.click()
  await press(applicant, '陈杰')
  const unlock = row(applicant, '是否编辑申请')
  // The position is taken before the tap, and `scroll: 'none'` keeps the click from moving the
  // page, so a shift in y comes from the page's own layout. `toBeCloseTo` with 0 digits allows
  // less than half a pixel.
  const { y } = await tappable(unlock)
  await unlock.click({ scroll: 'none' })
  await expect(row(applicant, '作业高度(单位:米)')).toHaveValue('5-8')
  // It stays beneath the finger, though the rows above it have grown.
  expect((await unlock.boundingBox())!.y).toBeCloseTo(y, 0)
  await worker.click()
  await press(applicant, '赵磊')

  // Listening begins before the press and is awaited after it, otherwise the request could be gone
  // before the wait starts.
  const saved = applicant.waitForRequest('**/actBusiness/editFormPhone')
  await press(applicant, '提交发起人视图审批表')
  const body = (await saved).postDataJSON() as Record<string, string>
  expect(body).toMatchObject({
    height: '5-8',
    no: '',
    workerPerson: 'wuxiaojun,chen_jie,zhaolei,',
  })
})

test('nobody empties the workers by a slip', async ({ as }) => {
  const applicant = await as('zhangwei', 'pages/tavix/zypsqlist')
  const sent = posts(applicant)
  await press(applicant, /高处作业.*草稿/)
  await press(applicant, '清空作业人')
  await answer(applicant, '保留')
  await press(applicant, '提交申请')
  await said(applicant, '提交成功')
  // The question was answered with keeping the workers, so the draft goes out as it stands and no
  // edit is posted along the way.
  expect(sent).not.toHaveProperty('editFormPhone')
})

test('the second tap on a new reading deletes none, and its analyst stays for the next', async ({
  as,
}) => {
  const analyst = await as('linxiaoyan', tasks)
  const reading = '"name":"旧读数","timet":"2100-01-01 08:00:00"'
  // Both readings have the same name and time and differ only in id, so a deletion that went by
  // content would hit the wrong number of them.
  await stored(analyst, { analysis: `{"id":1,${reading}}^{"id":2,${reading}}` })
  await openTask(analyst, hotWork)
  await press(analyst, '添加分析数据')
  await pick(analyst, '分析人', '陈杰')
  await row(analyst, '分析点名称').fill('地沟')
  await press(analyst, '收起')
  await press(analyst, '展开')
  // The first click confirms the reading; the second lands on whatever has taken the button's
  // place. Had it hit the finished reading, the question about deleting would be open as an
  // alertdialog.
  await top(analyst).getByRole('button', { name: '确定' }).dblclick()
  await expect(top(analyst)).toContainText('分析点名称：地沟')
  await expect(analyst.getByRole('alertdialog')).toBeHidden()

  await press(analyst, '驳回')
  await press(analyst, '通过')
  await press(analyst, '添加分析数据')
  await expect(row(analyst, '分析人')).toHaveValue('陈杰')
  await press(analyst, '取消')
  await press(analyst, /分析序号： ?1/)
  await answer(analyst, '确定')
  // Two stored readings and one new make three; one was deleted, so two remain.
  await expect(top(analyst).getByRole('button', { name: '分析序号' })).toHaveCount(2)
  await expect(top(analyst)).not.toContainText('分析序号：1')
})

test('a time is chosen with its day, also on a phone that is held sideways', async ({ as }) => {
  const page = await as('li_ming', 'pages/tavix/zypdbgcfqr')
  await page.setViewportSize({ width: 640, height: 336 })
  await page.getByLabel('预计作业开始时间').click()
  const wheels = page.getByRole('dialog').locator('.van-picker-column')
  await expect(wheels).toHaveCount(6)
  // `all()` does not wait for elements, so the count of six has to be asserted first, or the loop
  // could run over too few wheels and still pass.
  for (const wheel of await wheels.all()) await expect(wheel).toBeInViewport({ ratio: 0.9 })
})

test('the unit of a confined space is picked, or typed when the plant has none like it', async ({
  as,
}) => {
  const applicant = await as('zhangwei', 'pages/tavix/zypmblist')
  await press(applicant, /模板名称.*受限空间作业/)
  await pick(applicant, '受限空间所在单位', '粘胶车间')
  await press(applicant, '手动输入受限空间所在单位')
  // The keys go to whatever has the focus. The result proves that the press before put the caret
  // into the field, behind the picked text, and did not clear it.
  await applicant.keyboard.type('外协')
  await expect(row(applicant, '受限空间所在单位')).toHaveValue('粘胶车间外协')
})

test('a reading that is being entered outlives a refresh, and a reject too', async ({ as }) => {
  const analyst = await as('linxiaoyan', tasks)
  await openTask(analyst, hotWork)
  await press(analyst, '添加分析数据')
  await row(analyst, '分析点名称').fill('地沟')
  // This wait belongs before the reload, since the text is then looked for on a freshly loaded
  // page.
  await kept(analyst, '地沟')
  await analyst.reload()
  await expect(row(analyst, '分析点名称')).toHaveValue('地沟')
  await press(analyst, '取消')
  await press(analyst, '驳回')
  await row(analyst, '审批驳回意见').fill('仪器故障')
  await kept(analyst, '仪器故障')
  await analyst.reload()
  await expect(row(analyst, '审批驳回意见')).toHaveValue('仪器故障')
})
