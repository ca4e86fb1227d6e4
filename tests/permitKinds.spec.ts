/*
 * Takes one permit of each listed kind from the application to the acceptance, as one generated
 * test per case. The permit passes from hand to hand: applicant, guardian, an optional second
 * guardian, an optional analyst, the approvers and finally the acceptor. Each person gets a
 * session of their own, opened when their turn comes, because the task appears only after the
 * previous step is done. What was entered on the way is collected in the case and looked for again
 * on the finished permit.
 */
import type { Page } from '@playwright/test'
import type { PermitKind } from '../src/permits/kind.ts'
import { confinedSpace } from '../src/permits/kinds/confinedSpace.ts'
import { electricalConnection } from '../src/permits/kinds/electricalConnection.ts'
import { hazardousMedium } from '../src/permits/kinds/hazardousMedium.ts'
import { hoisting } from '../src/permits/kinds/hoisting.ts'
import { hotWork } from '../src/permits/kinds/hotWork.ts'
import { expect, test } from './app'
import { apply, fill, handle, pick, press, pressInSheet, said, tasks, top } from './permitSteps'
import { posts } from './steps'

/**
 * The keys of `texts` and `reading` are labels on the screen, those of `sends` are field names in
 * the request. A weight of 6800 therefore stands in both `texts` and `sends`, so a swapped field
 * name is noticed.
 */
interface Case {
  kind: PermitKind
  /** Texts of the new permit that must be read again in the end. */
  texts?: Record<string, string>
  /** The same as the server hears them; the practice plant would follow a mistake in the names. */
  sends?: Record<string, string>
  /** The guardian adds a safety measure of his own. */
  measure?: string
  /**
   * User name of the one who handles the task after the first guardian; without it that step is
   * skipped.
   */
  secondGuardian?: string
  reading?: Record<string, string>
  /**
   * Picked from a sheet, not typed, and used only together with `reading`.
   */
  substance?: string
  /**
   * User names in the order in which they decide; the loop handles one after the other.
   */
  approvers: string[]
}

/**
 * Some values are a plain 0, such as a content or a temperature, which has to count as filled in
 * and be shown again later.
 */
const cases: Case[] = [
  {
    kind: hotWork,
    secondGuardian: 'tianxiaoyu',
    reading: { 分析点名称: '老成箱东侧', 物质含量: '0.2' },
    substance: '二硫化碳(mg/m³)',
    approvers: ['maqiang', 'sunli', 'songhaibo', 'gaofeng', 'qinzhiyuan', 'fanyulan'],
  },
  {
    kind: confinedSpace,
    secondGuardian: 'tianxiaoyu',
    reading: { '有毒（可燃）介质名称': '硫化氢', 介质含量: '0', 氧含量: '20.9', 分析部位: '罐底' },
    approvers: ['maqiang', 'sunli', 'hejian', 'gaofeng', 'qinzhiyuan', 'fanyulan'],
  },
  {
    kind: hoisting,
    texts: { '起吊物重量（单位：kg）': '6800' },
    sends: { weight: '6800' },
    measure: '吊点下方拉设双层警戒带',
    approvers: ['maqiang', 'sunli', 'hejian', 'qinzhiyuan'],
  },
  {
    kind: electricalConnection,
    texts: { '工作电压(单位：V)': '380', '功率(单位：W)': '5500' },
    sends: { voltage: '380', power: '5500' },
    measure: '电缆架空两米以上',
    approvers: ['liuyang'],
  },
  {
    kind: hazardousMedium,
    texts: { '温度(单位：℃)': '0', '压力(单位：MPa)': '0.3' },
    sends: { temperature: '0', pressure: '0.3' },
    measure: '备好应急喷淋',
    secondGuardian: 'tianxiaoyu',
    approvers: ['maqiang', 'sunli', 'hejian', 'gaofeng'],
  },
]

async function addMeasure(page: Page, text: string) {
  await page.getByLabel('其他安全措施').fill(text)
  const measure = top(page).getByRole('listitem').filter({ hasText: text })
  await measure.getByRole('checkbox').click()
  // Ticking enters the name of the signed-in user. The expected name is that of the first
  // guardian, so this helper works only in his session.
  await expect(measure).toContainText('赵磊')
}

async function addReading(page: Page, reading: Record<string, string>, substance?: string) {
  await press(page, '添加分析数据')
  // While a reading is being entered, no button that starts with the word for submitting may be in
  // sight, so the task cannot be sent with a half-finished reading.
  await expect(top(page).getByRole('button', { name: /^提交/ })).toBeHidden()
  for (const [label, text] of Object.entries(reading)) await page.getByLabel(label).fill(text)
  if (substance) {
    await page.getByLabel('分析数据').click()
    await pressInSheet(page, substance)
  }
  // Going back with an unfinished reading asks first. After choosing to continue, the values must
  // still be there, since they are confirmed next and read again at the acceptance.
  await press(page, '返回')
  await page.getByRole('alertdialog').getByRole('button', { name: '继续填写' }).click()
  await press(page, '确定')
}

// The defaults let `fill` and the comparison with `sends` run for kinds that name no texts: an
// empty object matches any request body.
for (const {
  kind,
  texts = {},
  sends = {},
  measure,
  secondGuardian,
  reading,
  substance,
  approvers,
} of cases) {
  test(`${kind.name}: from the application to the acceptance`, async ({ as }) => {
    const opened = (username: string) => as(username, tasks)

    const applicant = await as('zhangwei', 'pages/tavix/zypmblist')
    // Recording starts before the first submit, so the body of `phoneAdd` can be compared after
    // the application.
    const sent = posts(applicant)
    await press(applicant, new RegExp(`模板名称.*${kind.name}`))
    // Submitting the untouched form first shows that the required fields are enforced, and the
    // same form is then filled in and sent.
    await press(applicant, '提交申请')
    await said(applicant, '必填项不可为空')
    await fill(applicant, kind, texts)
    await apply(applicant)
    expect(sent.phoneAdd).toMatchObject(sends)

    await handle(await opened('zhaolei'), kind, async (page) => {
      if (measure) await addMeasure(page, measure)
      // The same pattern as with the applicant: the submit is refused while the recipient of the
      // briefing is missing, then the people are picked.
      await press(page, '提交')
      await said(page, '接受交底人必填')
      await pick(page, '添加接受交底人', '陈杰')
      await pick(page, '工段班组长', '刘洋')
    })
    if (secondGuardian) await handle(await opened(secondGuardian), kind)
    if (reading) {
      await handle(await opened('linxiaoyan'), kind, (page) => addReading(page, reading, substance))
    }
    for (const approver of approvers) await handle(await opened(approver), kind)

    const acceptor = await opened('wangfang')
    await handle(acceptor, kind, async (page) => {
      await press(page, '提交')
      await said(page, '验收情况不可为空')
      if (reading) await expect(top(page)).toContainText('分析人：林晓燕')
      // The acceptor sees what the analyst entered, for confined spaces for example 20.9 for the
      // oxygen. Kinds without a reading skip the loop.
      for (const text of Object.values(reading ?? {})) await expect(top(page)).toContainText(text)
      await page.getByLabel('验收情况').fill('现场已清理，验收合格')
    })

    // The finished permit is opened afresh from another list, so the texts come from what was
    // saved and not from the form just filled in.
    await acceptor.goto('/#/pages/tavix/zypyiblist')
    await press(acceptor, new RegExp(`任务名称.*${kind.name}`))
    for (const text of [...Object.values(texts), measure ?? '', '现场已清理，验收合格'])
      await expect(top(acceptor)).toContainText(text)
  })
}
