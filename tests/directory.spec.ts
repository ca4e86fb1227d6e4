/*
 * Looks people up in two ways, through the tree of departments and through a list of contacts that
 * is searched and scrolled. Answers are held back, refused or sent with gaps to see that names
 * appear without waiting for details, that the latest search wins and that one odd entry does not
 * spoil the rest. Where the number of people matters, it is taken from plant or raised there
 * before the page opens.
 */
import { expect, test } from './app'
import { answerWith, holdBack } from './steps'

test('a colleague is found through his department', async ({ as }) => {
  const page = await as('zhangwei')
  await page.getByRole('button', { name: '通讯录' }).click()
  const trail = page.locator('.trail')
  await expect(trail).toHaveText('企业通讯录')

  // The positions are held back before the reload, so the page has to ask for them anew. The name
  // 何健 must show at once, and 车间主任 joins it when they arrive.
  const namePositions = await holdBack(page, '**/sys/position/list')
  await page.reload()
  await page.getByRole('button', { name: '粘胶车间' }).click()
  await expect(trail).toHaveText('粘胶车间')
  await expect(page.getByRole('button', { name: '何健' })).toBeVisible()
  namePositions()
  await expect(page.getByRole('button', { name: '何健 车间主任' })).toBeVisible()

  await page.getByRole('button', { name: '纺练工段' }).click()
  await expect(page.getByText('共1人')).toBeVisible()
  await page.getByRole('button', { name: '王芳 工段长' }).click()
  await expect(page.getByText('wangfang@lanze.example.com')).toBeVisible()
  await expect(page.getByRole('main').getByText('纺练工段')).toBeVisible()

  // From the card to the members, to the department, to the top, home.
  const back = page.getByRole('button', { name: '返回' })
  await back.click()
  await back.click()
  await expect(trail).toHaveText('粘胶车间')
  await back.click()
  await expect(trail).toHaveText('企业通讯录')
  await expect(page.getByRole('button', { name: '何健' })).toBeHidden()
  await back.click()
  await expect(page.getByText('常用服务')).toBeVisible()
})

test('a department shows all its people, though the server gives them ten by ten', async ({
  as,
  plant,
}) => {
  const wangfang = plant.person('wangfang')!
  // 24 copies of 王芳 and she herself make 25, which the server gives as 10, 10 and 5. 新24 is in the
  // last part, so seeing it proves that the page went on asking.
  for (let number = 1; number <= 24; number++)
    plant.people.push({
      ...wangfang,
      id: `n${number}`,
      username: `n${number}`,
      realname: `新${number}`,
    })
  const page = await as('zhangwei', 'pages/addressbook/member?title=纺练工段&orgCode=A03A02')
  await expect(page.getByText('共25人')).toBeVisible()
  await expect(page.getByRole('button', { name: '新24 工段长' })).toBeVisible()
})

test('a colleague is found by the first letter of his name', async ({ as }) => {
  const page = await as('zhangwei', 'pages/addressbook/address-book')
  await page.getByRole('button', { name: '王芳' }).click()
  await expect(page.getByText('wangfang@lanze.example.com')).toBeVisible()
  // Reached this way the card shows the department's code, where the way through the departments
  // shows 纺练工段.
  await expect(page.getByRole('main').getByText('A03A02')).toBeVisible()
})

test('a department whose people the server refuses says why', async ({ as }) => {
  const page = await as('zhangwei', 'pages/addressbook/level-address-book')
  await page.route('**/appQueryByDepartId?*', (route) =>
    route.fulfill({ json: { success: false, message: '没有查看该部门的权限' } }),
  )
  await page.getByRole('button', { name: '粘胶车间' }).click()
  await expect(page.getByText('没有查看该部门的权限')).toBeVisible()
})

test('the contacts are searched and scrolled to the end, past a page that failed', async ({
  as,
  plant,
}) => {
  const page = await as('zhangwei')
  await page.route(/getAllUsers.*pageNo=2/, (route) => route.abort(), { times: 1 })
  await page.goto('/#/pages/tavix/tongxunlu')
  const people = page.locator('.entry')
  await expect(page.getByText('请求失败，请重试')).toBeVisible()
  // The second page failed once. Scrolling up a little and down again makes the list ask once
  // more, and this is repeated until everybody is there.
  await expect(async () => {
    await page.mouse.wheel(0, -100)
    await page.mouse.wheel(0, 2000)
    await expect(people).toHaveCount(plant.people.length, { timeout: 500 })
  }).toPass()

  const search = page.getByRole('searchbox')
  await search.fill('李')
  await search.press('Enter')
  await expect(people).toHaveCount(1)
  await page.getByRole('button', { name: '清空' }).click()
  await expect(page.getByRole('button', { name: '张伟' })).toBeVisible()

  await page.getByRole('button', { name: '张伟' }).click()
  await expect(page.getByText('常用服务')).toBeVisible()
})

test('a late answer never replaces that of the latest search', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/tongxunlu')
  await expect(page.getByRole('button', { name: '张伟' })).toBeVisible()
  // The pattern is 李 as it stands encoded in the address, so the search for 王 passes freely and is
  // answered first.
  const answer = await holdBack(page, /realname=%E6%9D%8E/)
  const late = page.waitForResponse(/realname=%E6%9D%8E/)
  await page.getByRole('searchbox').fill('李')
  await page.getByRole('button', { name: '搜索' }).click()
  await page.getByRole('searchbox').fill('王')
  await page.getByRole('button', { name: '搜索' }).click()
  await expect(page.getByRole('button', { name: '王芳' })).toBeVisible()
  answer()
  // A check that something is hidden would pass at once. Waiting for the whole answer and then for
  // a frame gives the page the chance to draw 李明 wrongly before it is made.
  await (await late).finished()
  await page.evaluate(() => new Promise(requestAnimationFrame))
  await expect(page.getByRole('button', { name: '李明' })).toBeHidden()
  await expect(page.getByRole('button', { name: '王芳' })).toBeVisible()
})

test('a department without a name costs its own line', async ({ as }) => {
  const page = await as('zhangwei')
  await answerWith(page, '**/getAllDeparts?**', [
    null,
    { depId: '7' },
    { depId: '40', depName: '氨纶车间' },
  ])
  await page.goto('/#/pages/tavix/bumenlist')
  // A line begins with the first character of its name, then gives the name in full, hence 氨氨纶车间.
  // The entry without a name reads 暂无数据 in the same way, and the null gets no line.
  await expect(page.locator('.entry')).toHaveText(['暂暂无数据', '氨氨纶车间'])
})
