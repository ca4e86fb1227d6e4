/*
 * Two permits go a second round here: one that was withdrawn and is applied for again, and one
 * that was rejected and is sent again. In the first test the applicant's new application puts a
 * task before the guardian, and his pass puts one before the second guardian, so the sections must
 * run in this order. `as` gives each person a page of his own, and the shared steps act on
 * whichever page lies on top there.
 */
import { hotWork as kind } from '../src/permits/kinds/hotWork.ts'
import { expect, test } from './app'
import { answer, goDecide, openTask, pick, press, row, said, tasks, top } from './permitSteps'
import { loseAnswer, posts } from './steps'

test('what a guardian confirmed for a permit that was withdrawn, he confirms anew, but only once', async ({
  as,
}) => {
  const applicant = await as('zhangwei', 'pages/tavix/zypsqlist')
  // The time at the server counts, not that of a phone whose clock is wrong.
  await applicant.clock.setFixedTime('2020-01-01')
  await applicant.getByRole('searchbox').fill('已撤回')
  await press(applicant, '搜索')
  await press(applicant, /动火作业.*已撤回/)
  await row(applicant, '是否重新申请').click()
  await press(applicant, '提交申请')
  await said(applicant, '作业时间已过')
  await answer(applicant, '仍然提交')
  await said(applicant, '提交成功')

  const guardian = await as('zhaolei', tasks)
  // A locator is looked up anew at each use, so `first` still finds the checkbox after the task
  // was left and opened again further down.
  const first = top(guardian).getByRole('checkbox', { name: '确认第1项措施' })
  await openTask(guardian, kind)
  await expect(top(guardian)).toContainText('上一轮由赵磊确认')
  await expect(top(guardian)).toContainText('已确认 0/11')
  await first.click()
  await goDecide(guardian)
  await press(guardian, '提交')
  await said(guardian, '接受交底人必填')
  await pick(guardian, '添加接受交底人', '陈杰')
  await pick(guardian, '工段班组长', '刘洋')

  // The answer to the save gets lost, and he comes back to his task another way.
  const saves = await loseAnswer(guardian, '/actBusiness/editFormPhone')
  await press(guardian, '提交')
  await answer(guardian, '仍然提交')
  await said(guardian, '没有收到提交结果，请重试')
  await press(guardian, '返回')
  await answer(guardian, '放弃')
  await openTask(guardian, kind)
  await expect(first).toBeChecked()
  await goDecide(guardian)
  await press(guardian, '提交')
  await answer(guardian, '仍然提交')
  await said(guardian, '提交成功')
  // The first save had lost its answer. The second must carry the same content, or the repetition
  // would change what was confirmed.
  expect(saves[1]).toEqual(saves[0])

  const second = await as('tianxiaoyu', tasks)
  // One request is aborted, so the retry gets through and the message can go away.
  await second.route('**/historicFlow/**', (route) => route.abort(), { times: 1 })
  await openTask(second, kind)
  await said(second, '未取得流程历史')
  await press(second, '重试')
  await expect(top(second)).not.toContainText('未取得流程历史')
  await expect(top(second)).toContainText('已确认 1/11')
  await expect(top(second)).not.toContainText('上一轮')
})

test('a permit that came back is sent again under its own title', async ({ as }) => {
  const applicant = await as('zhangwei', 'pages/tavix/zypsqlist')
  const sent = posts(applicant)
  await press(applicant, /动火作业.*审批结果： ?驳回/)
  await press(applicant, '已驳回，到待办列表修改')
  await press(applicant, /任务名称： ?发起申请.*动火作业/)
  await press(applicant, '提交申请')
  await said(applicant, '提交成功')
  expect(sent.applyPhone).toMatchObject({ title: expect.stringMatching(/^动火作业：/) })
  // The view that called it rejected has gone.
  await press(applicant, '返回')
  await expect(top(applicant).getByRole('heading', { level: 1 })).toHaveText('作业票申请列表')
})
