/*
 * Follows the two kinds of permit that need a gas analysis, from the application to the
 * acceptance. `fill` completes the form from the definition of the kind, so it asks for what the
 * definition marks as required. The application is first kept as a draft and then sent, after
 * which `handle` passes it from person to person in a fixed order. The analyst's readings are
 * typed into a form of their own and looked for again by the acceptor.
 */
import type { Page } from '@playwright/test'
import type { PermitKind } from '../src/permits/kind.ts'
import { confinedSpace } from '../src/permits/kinds/confinedSpace.ts'
import { hotWork } from '../src/permits/kinds/hotWork.ts'
import { expect, test } from './app'

/**
 * Pages beneath the open one can stay in the document, so the last `main` is the one in use.
 */
const top = (page: Page) => page.getByRole('main').last()
/**
 * Names match in part and the first hit is taken, so in a list this presses the topmost row that
 * fits.
 */
const press = (page: Page, name: string | RegExp) =>
  top(page).getByRole('button', { name }).first().click()
const pressInSheet = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).click()

/** A page that the server has taken leaves for the list beneath it. */
const backOn = (page: Page, list: string) =>
  expect(page.getByRole('heading', { name: list })).toBeVisible()

async function pick(page: Page, row: string, name: string) {
  await top(page).getByLabel(row, { exact: true }).click()
  await press(page, name)
}

/**
 * Keyed by the field of the form. A new required field for a person needs an entry here, or `pick`
 * gets no name.
 */
const people: Record<string, string> = {
  guardianPerson: '赵磊',
  safetyOfficerPerson: '孙丽',
  directorPerson: '刘洋',
  workerPerson: '陈杰',
  safetyDiscloserPerson: '马强',
}

/** Fills in every row of a new permit that has a red mark. */
async function fill(page: Page, kind: PermitKind) {
  const rows = kind.create.sheet.flatMap((section) => (section.type === 'card' ? section.rows : []))
  for (const { field: key, access, mark } of rows) {
    const field = kind.fields[key]!
    const { label } = field
    // Rows without a mark, rows that cannot be edited and fields that depend on a condition are
    // left alone.
    if (!mark || access !== 'edit' || field.when) continue
    const row = top(page).getByLabel(label, { exact: true })
    switch (field.input) {
      case 'text':
      case 'area':
        await row.fill(`${label}：按方案`)
        break
      case 'person':
        await pick(page, label, people[key]!)
        break
      case 'people':
        await pick(page, `添加${label}`, people[key]!)
        break
      case 'department':
        await pick(page, label, '粘胶车间')
        break
      case 'time':
        await row.click()
        await pressInSheet(page, '确定')
        break
      case 'choice':
      case 'hazards':
        await row.click()
        await pressInSheet(page, field.options[0]!.name)
        // Several hazards can be chosen, so that sheet stays open until confirmed; a plain choice
        // closes with the tap.
        if (field.input === 'hazards') await pressInSheet(page, '确定')
        break
    }
  }
}

/**
 * `leader` is the approver who differs between the kinds, and `substance` is set just where the
 * analysis asks for one from a list. The content of 0 must be accepted as a reading.
 */
const cases = [
  {
    kind: hotWork,
    leader: 'songhaibo',
    reading: { 分析点名称: '老成箱东侧', 物质含量: '0.2' },
    substance: '二硫化碳(mg/m³)',
  },
  {
    kind: confinedSpace,
    leader: 'hejian',
    reading: { '有毒（可燃）介质名称': '硫化氢', 介质含量: '0', 氧含量: '20.9', 分析部位: '罐底' },
  },
]

for (const { kind, leader, reading, substance } of cases) {
  test(`${kind.name}: from the application over the gas analysis to the acceptance`, async ({
    as,
  }) => {
    test.setTimeout(180_000)
    const applicant = await as('zhangwei', 'pages/tavix/zypmblist')
    await press(applicant, new RegExp(`模板名称.*${kind.name}`))
    await fill(applicant, kind)
    // The first press makes a draft, which the next lines find in the list of applications and
    // send from there.
    await press(applicant, '提交申请')
    await backOn(applicant, '作业票模板列表')
    await applicant.goto('/#/pages/tavix/zypsqlist')
    await press(applicant, new RegExp(`${kind.name}.*草稿`))
    await press(applicant, '提交申请')
    await backOn(applicant, '作业票申请列表')

    /** A person passes his newest task. */
    const handle = async (username: string, work?: (page: Page) => Promise<void>) => {
      const page = await as(username, 'pages/tavix/zypdblist')
      await press(page, new RegExp(`任务名称.*${kind.name}`))
      // `work` fills in what this person must add before the submit button is pressed; without it
      // the task is passed as it stands. The button is matched by its beginning, so wording after
      // 提交 does not matter.
      await press(page, '去处理')
      await work?.(page)
      await press(page, /^提交/)
      await backOn(page, '作业票待办列表')
      return page
    }

    await handle('zhaolei', async (page) => {
      await pick(page, '添加接受交底人', '陈杰')
      await pick(page, '工段班组长', '刘洋')
    })
    await handle('tianxiaoyu')
    await handle('linxiaoyan', async (page) => {
      await press(page, '添加分析数据')
      // While a reading is being entered, the permit itself cannot be submitted; 确定 closes the
      // entry and lets `handle` go on.
      await expect(top(page).getByRole('button', { name: /^提交/ })).toBeHidden()
      for (const [label, text] of Object.entries(reading)) await page.getByLabel(label).fill(text)
      if (substance) {
        await page.getByLabel('分析数据').click()
        await pressInSheet(page, substance)
      }
      await press(page, '确定')
    })
    // One after another, since each approver's task has to be there when he opens his list;
    // `leader` comes third.
    for (const approver of ['maqiang', 'sunli', leader, 'gaofeng', 'qinzhiyuan', 'fanyulan'])
      await handle(approver)

    const acceptor = await handle('wangfang', async (page) => {
      // The acceptor must see the readings and the name of the analyst, `linxiaoyan`, who entered
      // them above.
      for (const text of [...Object.values(reading), substance ?? '', '分析人：林晓燕'])
        await expect(top(page)).toContainText(text)
      await page.getByLabel('验收情况').fill('现场已清理，验收合格')
    })
    await acceptor.goto('/#/pages/tavix/zypyiblist')
    await press(acceptor, new RegExp(`任务名称.*${kind.name}`))
    await expect(top(acceptor)).toContainText('现场已清理，验收合格')
  })
}
