import type { Page } from '@playwright/test'
import { confinedSpace } from '../src/permits/kinds/confinedSpace.ts'
import { hotWork } from '../src/permits/kinds/hotWork.ts'
import { workAtHeight } from '../src/permits/kinds/workAtHeight.ts'
import { dateAt } from '../src/ui/dateText.ts'
import { expect, test } from './app'
import { answer, goDecide, openTask, pick, press, row, said, tasks, top } from './permitSteps'
import { changeAnswers, kept, loseAnswer, posts } from './steps'

/** The server gives these values in place of what a record holds. */
const stored = (page: Page, values: object) =>
  changeAnswers<object>(page, '**/actBusiness/getForm?*', (record) => ({ ...record, ...values }))

const tick = (page: Page, place: number) =>
  top(page).getByRole('checkbox', { name: `确认第${place}项措施` })

test('only the tick confirms a measure, however long the name beside it', async ({ as }) => {
  const guardian = await as('li_ming', tasks)
  const personname = 'Abdurrahman'.repeat(8)
  await stored(guardian, {
    safetyMeasures: JSON.stringify({ personid: 'a', personname, option: true }),
  })
  await press(guardian, /任务名称： ?属地监护人确认.*高处作业/)
  await expect(top(guardian)).toContainText('已确认 1/10')
  await top(guardian).getByText('作业人员身体条件符合要求').click()
  await top(guardian).getByText('现场作业人员正确穿戴劳保用品').click()
  await expect(tick(guardian, 1)).toBeChecked()
  await expect(tick(guardian, 2)).not.toBeChecked()
  await tick(guardian, 1).click()
  await expect(top(guardian).getByRole('button', { name: '通过' })).toContainText('已确认 0/10')

  await top(guardian).getByRole('button', { name: '点击选择监护人' }).nth(2).click()
  await press(guardian, '陈杰')
  const third = top(guardian).getByRole('listitem').filter({ hasText: '作业人员是否需要佩戴' })
  await expect(third).toContainText('陈杰')
  await expect(tick(guardian, 3)).not.toBeChecked()
})

test('to unlock a draft changes nothing, and locked names stay', async ({ as }) => {
  const applicant = await as('li_ming', tasks)
  const workers = { workerPerson: 'wuxiaojun', workerPersonRealName: '吴小军' }
  await stored(applicant, { height: '5-8', no: '', ...workers })
  await openTask(applicant, workAtHeight)
  await top(applicant).getByText('吴小军', { exact: true }).click({ force: true })
  await row(applicant, '是否编辑申请').click()
  await expect(row(applicant, '作业高度(单位:米)')).toHaveValue('5-8')

  const saved = applicant.waitForRequest('**/actBusiness/editFormPhone')
  await press(applicant, '提交发起人视图审批表')
  const body = (await saved).postDataJSON() as Record<string, string>
  expect(body).toMatchObject({ height: '5-8', no: '', workerPerson: 'wuxiaojun,' })
})

test('nobody empties the workers by a slip, nor sends a permit without them', async ({ as }) => {
  const applicant = await as('zhangwei', 'pages/tavix/zypsqlist')
  const sent = posts(applicant)
  await press(applicant, /高处作业.*草稿/)
  await press(applicant, '清空作业人')
  await answer(applicant, '保留')
  await press(applicant, '提交申请')
  await said(applicant, '提交成功')
  expect(sent).not.toHaveProperty('editFormPhone')

  await applicant.getByRole('searchbox').fill('已撤回')
  await press(applicant, '搜索')
  await press(applicant, /动火作业.*已撤回/)
  await press(applicant, '清空动火人')
  await answer(applicant, '清空')
  await row(applicant, '是否重新申请').click()
  await press(applicant, '提交申请')
  await said(applicant, '必填项不可为空')
  await pick(applicant, '添加动火人', '李明')
  const { id } = sent.applyPhone as { id: string }
  await press(applicant, '提交发起人视图审批表')
  await said(applicant, '作业时间已过')
  await answer(applicant, '仍然提交')
  await said(applicant, '修改已保存，还需提交审批')
  expect(sent.editFormPhone).toMatchObject({ workerPerson: 'li_ming,' })
  const saved = top(applicant)
    .getByRole('button', { name: /作业标题/ })
    .first()
  await expect(saved).toContainText('已撤回')
  await expect(saved).toBeInViewport({ ratio: 1 })
  await expect(top(applicant).getByRole('button', { name: '提交审批' })).toBeInViewport()
  await loseAnswer(applicant, '/actBusiness/applyPhone')
  await press(applicant, '提交审批')
  // Whether it is still to be sent, nobody knows now.
  await said(applicant, '已保存，尚未收到提交结果')
  await press(applicant, '提交审批')
  await expect.poll(() => (sent.applyPhone as { id: string }).id).not.toBe(id)
  await expect(top(applicant).getByRole('button', { name: '提交审批' })).toBeHidden()
})

test('the second tap on a new reading deletes none, and its analyst stays for the next', async ({
  as,
}) => {
  const analyst = await as('linxiaoyan', tasks)
  const reading = '"name":"旧读数","timet":"2100-01-01 08:00:00"'
  await stored(analyst, { analysis: `{"id":1,${reading}}^{"id":2,${reading}}` })
  await openTask(analyst, hotWork)
  await goDecide(analyst)
  await press(analyst, '添加分析数据')
  await pick(analyst, '分析人', '陈杰')
  await row(analyst, '分析点名称').fill('地沟')
  await press(analyst, '收起')
  await press(analyst, '展开')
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
  await expect(top(analyst).getByRole('button', { name: '分析序号' })).toHaveCount(2)
  await expect(top(analyst)).not.toContainText('分析序号：1')
})

test('a reading is of now, one of more than two hours ago is called old, and a reject keeps both', async ({
  as,
}) => {
  const analyst = await as('linxiaoyan', tasks)
  const at = (hours: number) => dateAt(Date.now() - hours * 3_600_000)
  const old = { id: 1, timet: at(2.1), name: '硫化氢', position: '罐底', media: '0', o2: '20.9' }
  await stored(analyst, {
    analysis: [old, { ...old, id: 2, timet: at(1.9) }].map((row) => JSON.stringify(row)).join('^'),
  })
  await openTask(analyst, confinedSpace)
  const readings = top(analyst).getByRole('button', { name: '分析序号' })
  await expect(readings.filter({ hasText: '已超过2小时' })).toHaveText(/分析序号：1/)
  await press(analyst, '添加分析数据')
  await expect(row(analyst, '分析时间')).toHaveValue(new RegExp(`^${at(0).slice(0, 10)}`))
  await row(analyst, '氧含量').fill('14.5')
  await press(analyst, '确定')

  const sent = posts(analyst)
  await goDecide(analyst)
  await press(analyst, '提交')
  await said(analyst, '序号 3 缺少有毒(可燃)介质名称、分析部位、介质含量')
  await answer(analyst, '添加分析数据')
  await press(analyst, '驳回')
  await press(analyst, '提交驳回意见')
  await said(analyst, '作业票待办列表')
  expect(sent.editFormPhone).toMatchObject({ analysis: expect.stringContaining('"o2":"14.5"') })
})

test('an analyst who passes without a reading is asked whether that is meant', async ({ as }) => {
  const analyst = await as('linxiaoyan', tasks)
  await stored(analyst, { analysis: '' })
  await openTask(analyst, hotWork)
  await goDecide(analyst)
  const sent = posts(analyst)
  await press(analyst, '提交')
  await answer(analyst, '添加分析数据')
  expect(sent).toEqual({})
  await press(analyst, '提交')
  await answer(analyst, '仍然提交')
  await said(analyst, '提交成功')
})

test('the unit of a confined space is picked, or typed when the plant has none like it', async ({
  as,
}) => {
  const applicant = await as('zhangwei', 'pages/tavix/zypmblist')
  await press(applicant, /模板名称.*受限空间作业/)
  await pick(applicant, '受限空间所在单位', '粘胶车间')
  await press(applicant, '手动输入受限空间所在单位')
  await applicant.keyboard.type('外协')
  await expect(row(applicant, '受限空间所在单位')).toHaveValue('粘胶车间外协')
})

test('a reading that is being entered outlives a refresh, and a reject too', async ({ as }) => {
  const analyst = await as('linxiaoyan', tasks)
  await openTask(analyst, hotWork)
  await goDecide(analyst)
  await press(analyst, '添加分析数据')
  await row(analyst, '分析点名称').fill('地沟')
  await kept(analyst, '地沟')
  await analyst.reload()
  await expect(row(analyst, '分析点名称')).toHaveValue('地沟')
  await press(analyst, '取消')
  await press(analyst, '驳回')
  await row(analyst, '审批驳回意见').fill('仪器故障')
  await kept(analyst, '仪器故障')
  await analyst.reload()
  await goDecide(analyst)
  await expect(row(analyst, '审批驳回意见')).toHaveValue('仪器故障')
})
