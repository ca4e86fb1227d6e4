import type { Page } from '@playwright/test'
import { rowsOf, type PermitKind } from '../src/permits/kind.ts'
import { expect } from './app'

/** The page on top of the stack. */
export const top = (page: Page) => page.getByRole('main').last()
export const press = (page: Page, name: string | RegExp) =>
  top(page).getByRole('button', { name }).first().click()
export const pressInSheet = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).click()

export const row = (page: Page, label: string) => top(page).getByLabel(label, { exact: true })
export const said = (page: Page, text: string) => expect(page.getByText(text).first()).toBeVisible()

export async function pick(page: Page, label: string, name: string) {
  await row(page, label).click()
  await press(page, name)
}

const people: Record<string, string> = {
  guardianPerson: '赵磊',
  hoistingGuardianPerson: '陈杰',
  safetyOfficerPerson: '孙丽',
  directorPerson: '刘洋',
  workerPerson: '陈杰',
  safetyDiscloserPerson: '马强',
}

/** Fills in every row of a new permit that has a red mark; `texts` by label where a text matters. */
export async function fill(page: Page, kind: PermitKind, texts: Record<string, string> = {}) {
  for (const { field: key, access, mark } of rowsOf(kind.create.sheet)) {
    const field = kind.fields[key]!
    const { label } = field
    if (!mark || access !== 'edit' || field.when) continue
    switch (field.input) {
      case 'text':
      case 'area':
        await row(page, label).fill(texts[label] ?? `${label}：按方案`)
        break
      case 'person':
        await pick(page, label, people[key]!)
        break
      case 'people':
        await pick(page, `添加${label}`, people[key]!)
        break
      case 'department':
      case 'unit':
        await pick(page, label, '粘胶车间')
        break
      case 'time':
        await row(page, label).click()
        await pressInSheet(page, '确定')
        break
      case 'choice':
        await row(page, label).click()
        await pressInSheet(page, field.options[0]!.name)
        break
      case 'hazards':
        await row(page, label).click()
        await page.getByRole('dialog').getByLabel(field.options[0]!.name).check()
        await pressInSheet(page, '确定')
        break
    }
  }
}

export const answer = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name }).click()

/** A submit that the server took leads back to the list. */
async function submit(page: Page, name: string | RegExp) {
  await press(page, name)
  await expect(top(page).getByRole('heading', { level: 1, name: /列表$/ })).toBeVisible()
}

/** Sends the filled permit, which becomes a draft, and then the draft. */
export async function apply(page: Page) {
  await submit(page, '提交申请')
  await press(page, /作业标题.*草稿/)
  await submit(page, '提交申请')
}

/** Where everybody finds his tasks. */
export const tasks = 'pages/tavix/zypdblist'

/** The rows of one of the user's own lists, as the server gives them. */
export const listed = (page: Page, path: string) =>
  page.evaluate(async (path) => {
    const token = JSON.parse(localStorage.getItem('ACCESS_TOKEN')!) as string
    const answer = await fetch(path, { headers: { 'X-Access-Token': token } })
    const { result } = (await answer.json()) as { result: { records: Record<string, string>[] } }
    return result.records
  }, path)

/** Opens the newest task of a kind. */
export const openTask = (page: Page, kind: PermitKind) =>
  press(page, new RegExp(`任务名称.*${kind.name}`))

/** A person opens his newest task of a kind, does his part and passes it. */
export async function handle(page: Page, kind: PermitKind, work?: (page: Page) => Promise<void>) {
  await openTask(page, kind)
  await work?.(page)
  await submit(page, /^提交/)
}
