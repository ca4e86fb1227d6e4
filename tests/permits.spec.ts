/*
 * One work-at-height permit is followed from an empty form to its printed view, and a second test
 * sends a rejected hot-work permit again. The first test is a single chain: each step needs the
 * state in which the one before left the permit, and the next person finds his task after the
 * previous one has passed his. What people see is checked on their pages, and what the app sends
 * is checked in the bodies that `posts` collects for a page. The permit is recognised throughout
 * by its content, 更换百叶窗.
 */
import { workAtHeight as kind } from '../src/permits/kinds/workAtHeight.ts'
import { expect, test } from './app'
import {
  answer,
  fill,
  handle,
  openTask,
  pick,
  press,
  pressInSheet,
  row,
  said,
  tasks,
  top,
} from './permitSteps'
import { changeAnswers, posts } from './steps'

/** The card of this permit, once its state is the one that is named. */
const card = (state: string) => new RegExp(`更换百叶窗.*审批状态： ?${state}`)

test('work at height goes from the application to the acceptance', async ({ as }) => {
  const applicant = await as('zhangwei')
  // `sent` is filled while the test goes on and is read by the last part of the path, such as
  // `sent.phoneAdd`. It has to be set up before the first submit.
  const sent = posts(applicant)
  const permit = {
    procDefId: 'work_high:8:47506',
    procDeTitle: '高处作业',
    tableName: 'act_biz_work_high',
  }

  await test.step('a new permit asks for everything that is marked', async () => {
    await press(applicant, '作业票')
    await press(applicant, '新增作业票')
    await press(applicant, /模板名称.*高处作业/)
    await press(applicant, '提交申请')
    await said(applicant, '必填项不可为空')
    // The ratio of 1 asks for the whole row on the screen: the refused submit must have scrolled
    // to a missing value, since the button was pressed without anything filled in.
    await expect(row(applicant, '预计作业开始时间')).toBeInViewport({ ratio: 1 })
    await fill(applicant, kind, { '作业高度(单位:米)': '5-8', 作业内容: '更换百叶窗' })
    await expect(row(applicant, '作业高度(单位:米)')).toHaveValue('5-8')
    // The level follows from the height: 16 lies between 15 and 30 metres, so the saved permit has
    // type 3. The 31 entered later lies above 30 and gives type 4.
    await row(applicant, '作业高度(单位:米)').fill('16')
    await said(applicant, '三级(15至30米)登高作业')
    // Work across areas makes one more row compulsory. `fill` has passed it over because rows with
    // a `when` condition are skipped there, so it is picked by hand after the refusal.
    await row(applicant, '是否跨区作业').click()
    await press(applicant, '提交申请')
    await said(applicant, '属地监护人不可为空')
    await pick(applicant, '添加属地监护人(跨区域作业)', '李明')
    await press(applicant, '提交申请')
    await expect(top(applicant).getByRole('button', { name: card('草稿') })).toBeVisible()

    const written = {
      filedNames:
        'newPlant,depart,applicantPerson,no,startTime,endTime,address,content,crossRegion,height,type,workerPerson,guardianPerson,safetyOfficerPerson,riskIdentify,safetyDiscloserPerson,territorialGuardianPerson',
      newPlant: 1,
      depart: '61',
      applicantPerson: 'zhangwei',
      no: 'ROZ-JL-11',
      startTime: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
      address: '作业地点：按方案',
      content: '更换百叶窗',
      crossRegion: 1,
      height: '16',
      type: 3,
      workerPerson: 'chen_jie,',
      guardianPerson: 'zhaolei',
      safetyOfficerPerson: 'sunli',
      riskIdentify: '1,',
      safetyDiscloserPerson: 'maqiang,',
      territorialGuardianPerson: 'li_ming,',
    }
    // Both times are confirmed just as the sheet proposes them, so the end must equal the start.
    // The value depends on the clock and is therefore taken from the body itself, after its form
    // was matched above.
    const { startTime: endTime } = sent.phoneAdd as { startTime: string }
    // The comparison is with the full body, so a field too many fails as well as one that is
    // missing. People in rows that take several are sent with a comma after each, as in
    // `chen_jie,`.
    expect(sent.phoneAdd).toEqual({ ...permit, ...written, endTime })
  })

  await test.step('the draft is sent as it stands on the screen, to the last of the first hands', async () => {
    // Another user is put in front of those the server names. With a single candidate the test
    // could not tell the first from the last; now `assignees` must still be zhaolei.
    await changeAnswers<{ users: object[] }>(applicant, '**/getFirstNode?**', ({ users }) => ({
      users: [{ username: 'li_ming', realname: '李明' }, ...users],
    }))
    await press(applicant, card('草稿'))
    // The switch is turned on for the change and off again before the submit. The new height must
    // survive that, which the 31 in the body of `editFormPhone` shows.
    await row(applicant, '是否编辑申请').click()
    await expect(row(applicant, '是否编辑申请')).toBeInViewport({ ratio: 1 })
    await row(applicant, '作业高度(单位:米)').fill('31')
    await row(applicant, '是否编辑申请').click()
    await press(applicant, '提交申请')
    await press(applicant, card('处理中'))
    await said(applicant, '特级(30米以上)登高作业')
    expect(sent.editFormPhone).toMatchObject({ ...permit, height: '31', type: 4 })
    expect(sent.applyPhone).toEqual({
      procDefId: permit.procDefId,
      id: expect.stringMatching(/^\d+$/),
      title: '高处作业：更换百叶窗',
      assignees: 'zhaolei',
      firstGateway: false,
    })
  })

  await test.step('he withdraws it and applies again', async () => {
    await row(applicant, '是否撤回申请').click()
    await applicant.getByRole('button', { name: '确定' }).click()
    await row(applicant, '撤回理由').fill('改期')
    await press(applicant, '提交撤回申请')
    await press(applicant, card('已撤回'))
    // The withdrawal must name the same permit that was sent before, so its `id` is compared with
    // that of the application. This has to happen before he applies again, which sends a new body.
    expect(sent.cancelPhone).toEqual({
      procInstId: expect.stringMatching(/^\d+$/),
      id: (sent.applyPhone as { id: string }).id,
      reason: '改期',
    })
    await said(applicant, '流程审批进度历史')
    await row(applicant, '是否重新申请').click()
    await press(applicant, '提交申请')
    await expect(top(applicant).getByRole('button', { name: card('处理中') })).toBeVisible()
  })

  const guardian = await as('zhaolei', tasks)
  const guardianSent = posts(guardian)
  await test.step('the guardian confirms the measures and names who was briefed', async () => {
    await openTask(guardian, kind)
    await said(guardian, '当前流程')
    await press(guardian, /^提交$/)
    await said(guardian, '接受交底人必填')
    await top(guardian).getByRole('checkbox', { name: '确认第1项措施' }).click()
    // One person is picked, the row is emptied, and another is picked. The body below must name
    // chen_jie alone, so nothing of the first choice may remain.
    await pick(guardian, '添加接受交底人', '李明')
    await press(guardian, '清空接受交底人')
    await answer(guardian, '清空')
    await pick(guardian, '添加接受交底人', '陈杰')
    await pick(guardian, '工段班组长', '刘洋')
    await press(guardian, /^提交$/)
    await said(guardian, '作业票待办列表')

    // The measures travel as one text, a JSON object for each, joined by underscores. One
    // confirmed and nine open ones make ten, and the open ones keep the placeholder name and an
    // empty id.
    const open = '{"personid":"","personname":"点击选择监护人","option":false}'
    expect(guardianSent.editFormPhone).toEqual({
      ...permit,
      tableId: expect.stringMatching(/^\d+$/),
      filedNames: 'safetyMeasures,discloserPerson,sectionLeaderPerson',
      safetyMeasures: `{"personid":"zhaolei","personname":"赵磊","option":true}${`_${open}`.repeat(9)}`,
      discloserPerson: 'chen_jie,',
      sectionLeaderPerson: 'liuyang',
    })
  })

  const territorial = await as('li_ming', tasks)
  await test.step('the second guardian sends it back, and gets it again with all that was entered', async () => {
    await press(territorial, /任务名称： ?属地监护人确认.*高处作业/)
    await press(territorial, '驳回')
    await row(territorial, '审批驳回意见').fill('措施2未落实')
    await row(territorial, '驳回至').click()
    await pressInSheet(territorial, '监护人确认')
    await press(territorial, '提交驳回意见')
    await said(territorial, '作业票待办列表')

    // His page still shows the list from before the rejection, so it is loaded again. The first
    // tick must come back with the task, and only the second measure is ticked now.
    await guardian.reload()
    await openTask(guardian, kind)
    await said(guardian, '李明 已驳回')
    await said(guardian, '措施2未落实')
    await expect(top(guardian).getByRole('checkbox', { name: '确认第1项措施' })).toBeChecked()
    await top(guardian).getByRole('checkbox', { name: '确认第2项措施' }).click()
    await press(guardian, /^提交$/)
    await said(guardian, '作业票待办列表')

    await territorial.reload()
    await handle(territorial, kind, async (page) => {
      await expect(top(page).getByRole('checkbox', { name: '确认第2项措施' })).toBeChecked()
      await pick(page, '属地部门', '粘胶车间')
    })
  })

  await test.step('an opinion that got lost is written at the next try, the pass is not repeated', async () => {
    const approver = await as('maqiang', tasks)
    const passes: string[] = []
    // Requests are counted when they leave, whether or not an answer comes, so a pass that is sent
    // twice cannot go unnoticed.
    approver.on('request', (request) => {
      if (request.url().includes('/actTask/passPhone')) passes.push(request.url())
    })
    // The pass and the opinion are two requests. The second kind fails once, which leaves the
    // permit passed and the opinion unwritten: the state from which the next try has to go on.
    await approver.route('**/actTask/updateOpinion', (route) => route.abort(), { times: 1 })
    await openTask(approver, kind)
    await row(approver, '审批通过意见').fill('')
    await press(approver, '提交通过意见')
    await said(approver, '审批通过意见必填')
    await row(approver, '审批通过意见').fill('已到现场查看，同意')
    await press(approver, '提交通过意见')
    await said(approver, '没有收到提交结果，请重试')
    // After the reload the opinion is not typed again. It must come from what was kept, and the
    // last person reads it in the history later on.
    await approver.reload()
    await press(approver, '提交通过意见')
    await said(approver, '作业票待办列表')
    expect(passes).toHaveLength(1)
  })

  await test.step('the others approve, and the work is accepted', async () => {
    // `handle` returns once the list is back on the screen, so a pass has been taken before the
    // next person signs in and looks for his task.
    for (const name of ['sunli', 'hejian', 'gaofeng', 'qinzhiyuan', 'fanyulan']) {
      await handle(await as(name, tasks), kind)
    }
    await handle(await as('wangfang', tasks), kind, async (page) => {
      await said(page, '已到现场查看，同意')
      await row(page, '验收情况').fill('场地已清理')
    })
  })

  await test.step('everybody finds the permit, and its printed form', async () => {
    await applicant.reload()
    await expect(top(applicant).getByRole('button', { name: card('已结束') })).toBeVisible()
    // The list of finished tasks labels its rows with 任务名称 too, so `openTask` serves here as it
    // does for open ones.
    await guardian.goto('/#/pages/tavix/zypyiblist')
    await openTask(guardian, kind)
    await said(guardian, '场地已清理')
    await press(guardian, '视图详情')
    const printed = guardian.frameLocator('iframe')
    await expect(printed.getByText('场地已清理')).toBeVisible()
  })
})

test('a permit that came back is found among the tasks, and sent again from there', async ({
  as,
}) => {
  const applicant = await as('zhangwei', 'pages/tavix/zypsqlist')
  const sent = posts(applicant)
  await press(applicant, /动火作业.*审批结果： ?驳回/)
  await press(applicant, '已驳回，到待办列表修改')
  await press(applicant, /任务名称： ?发起申请.*动火作业/)
  // Turned on, the switch lets him change the content; turned off again, it leaves the submit to
  // send what was changed.
  await row(applicant, '是否编辑申请').click()
  await row(applicant, '检修内容').fill('更换法兰垫片')
  await row(applicant, '是否编辑申请').click()
  await press(applicant, '提交申请')
  await said(applicant, '提交成功')
  expect(sent.editFormPhone).toMatchObject({ content: '更换法兰垫片' })
  expect(sent.applyPhone).toMatchObject({ title: '发起申请' })
  // The view that called it rejected has gone.
  await press(applicant, '返回')
  await expect(top(applicant).getByRole('heading', { level: 1 })).toHaveText('作业票申请列表')
})
