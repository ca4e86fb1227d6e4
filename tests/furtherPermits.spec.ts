/*
 * Takes permits of three kinds from the application through guardians and approvers to the
 * acceptance, each person signing in as himself. A table gives what differs between the kinds, and
 * one test is made for each entry. Each `handle` must finish before the next begins, because the
 * permit moves from hand to hand. What was typed on the way is looked for at the end in the
 * acceptor's finished task.
 */
import { electricalConnection } from '../src/permits/kinds/electricalConnection.ts'
import { hazardousMedium } from '../src/permits/kinds/hazardousMedium.ts'
import { hoisting } from '../src/permits/kinds/hoisting.ts'
import { expect, test } from './app'
import { apply, fill, goDecide, handle, pick, press, top } from './permitSteps'

/**
 * `approvers` stand in the order in which they act. The zeros are deliberate: a required 0 has to
 * count as filled in and still be shown at the end.
 */
const cases = [
  {
    kind: hoisting,
    texts: { '起吊物重量（单位：kg）': '6800' },
    approvers: ['maqiang', 'sunli', 'hejian', 'qinzhiyuan'],
  },
  { kind: electricalConnection, texts: { '功率(单位：W)': '5500' }, approvers: ['liuyang'] },
  {
    kind: hazardousMedium,
    texts: { '温度(单位：℃)': '0', '压力(单位：MPa)': '0' },
    secondGuardian: 'tianxiaoyu',
    approvers: ['maqiang', 'sunli', 'hejian', 'gaofeng'],
  },
]

for (const { kind, texts, secondGuardian, approvers } of cases) {
  test(`${kind.name}: from the application to the acceptance`, async ({ as }) => {
    test.setTimeout(120_000)
    const tasks = (username: string) => as(username, 'pages/tavix/zypdblist')
    const more = '吊点下方拉设双层警戒带'

    const applicant = await as('zhangwei', 'pages/tavix/zypmblist')
    await press(applicant, new RegExp(`模板名称.*${kind.name}`))
    // Sent while still empty, to see that the required rows hold it back.
    await press(applicant, '提交申请')
    await expect(applicant.getByText('必填项不可为空')).toBeVisible()
    await fill(applicant, kind, texts)
    await apply(applicant, kind)

    await handle(await tasks('zhaolei'), kind, async (page) => {
      await page.getByLabel('其他安全措施').fill(more)
      // The measure typed by hand is ticked like the printed ones and then bears the name of the
      // guardian who ticked it.
      const ownMeasure = top(page).getByRole('listitem').filter({ hasText: more })
      await ownMeasure.getByRole('checkbox').click()
      await expect(ownMeasure).toContainText('赵磊')
      await goDecide(page)
      // A first try without the required person must be refused; the two picks then complete the
      // form for `handle`.
      await press(page, '提交')
      await expect(page.getByText('接受交底人必填')).toBeVisible()
      await pick(page, '添加接受交底人', '陈杰')
      await pick(page, '工段班组长', '刘洋')
    })
    if (secondGuardian)
      await handle(await tasks(secondGuardian), kind, async (page) => {
        await pick(page, '属地部门', '粘胶车间')
      })
    for (const approver of approvers) await handle(await tasks(approver), kind)

    const acceptor = await tasks('wangfang')
    await handle(acceptor, kind, async (page) => {
      await goDecide(page)
      await press(page, '提交')
      await expect(page.getByText('验收情况不可为空')).toBeVisible()
      await page.getByLabel('验收情况').fill('现场已清理，验收合格')
    })

    await acceptor.goto('/#/pages/tavix/zypyiblist')
    await press(acceptor, new RegExp(`任务名称.*${kind.name}`))
    for (const text of [...Object.values(texts), more, '现场已清理，验收合格'])
      await expect(top(acceptor)).toContainText(text)
  })
}
