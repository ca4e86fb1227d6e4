import { expect, test } from './app'
import { questions } from './steps'

test("a contractor's job is found by who looks after it and read with all its papers", async ({
  as,
}) => {
  const page = await as('zhangwei')
  const asked = questions(page, '/rpm/rpmOrgJob/getAllRps')
  await page.getByRole('button', { name: '相关方管理' }).click()
  await page.getByRole('button', { name: '近一月' }).click()
  await page.getByRole('button', { name: '选择操作人' }).click()
  await page.getByRole('searchbox').fill('阿依')
  await page.getByRole('button', { name: '阿依古丽' }).click()
  const jobs = page.getByRole('button', { name: '作业项目' })
  await expect(jobs).toHaveCount(1)
  await page.getByRole('button', { name: '收起' }).click()
  await page.getByRole('button', { name: '选择部门' }).click()
  await page.getByRole('button', { name: '氨纶车间' }).click()
  await expect(jobs).toHaveCount(0)
  await page.getByRole('button', { name: '取消查询部门' }).click()
  const all = '?userId=1001&caozuoID=&departId=&riqiquj='
  const hers = '?userId=1001&caozuoID=ayiguli&departId='
  for (const question of [`${all}1`, `${all}3`, `${hers}&riqiquj=3`, `${hers}40&riqiquj=3`])
    expect(asked).toContain(`${question}&pageNo=1`)

  await page.route('**/rpmOrgJob/getData?*', (route) => route.abort(), { times: 1 })
  await jobs.click()
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.getByRole('main').getByText('阿依古丽·买买提艾力')).toBeVisible()
  await expect(page.getByText('脚手架作业要求')).toBeVisible()
  await page.getByRole('button', { name: '相关资质附件三' }).click()
  const paper = page.locator('.van-image-preview img')
  await expect(paper).toHaveAttribute('src', /paper3\.svg$/)
  await page.goBack()
  await page.getByRole('button', { name: '还有2个附件' }).click()
  await expect(paper.first()).toHaveAttribute('src', /paper4\.svg$/)
  await expect(page.getByText('1 / 2')).toBeVisible()
})

test('a paper that is gone, and a job that nothing is known of, leave their places', async ({
  as,
}) => {
  const page = await as('zhangwei')
  await page.route('**/party-*', (route) => route.fulfill({ status: 404 }))
  await page.getByRole('button', { name: '相关方管理' }).click()
  const lifting = page.getByRole('button', { name: '3号黄化机' })
  await expect(lifting.locator('img')).toHaveAttribute('src', /^data:image/)
  await page.getByRole('button', { name: '零星维修' }).click()
  await page.getByRole('button', { name: '作业方案附件三' }).click()
  await expect(page.locator('.van-image-preview img')).toHaveAttribute('src', /noimgss/)
})
