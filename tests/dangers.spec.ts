/*
 * Plays dangers through the screens of the people concerned: li_ming reports, zhangwei mends,
 * wangfang accepts, and what they post is compared with what the lists and cards show. The fixture
 * as opens a page for a user, and plant gives access to the people, messages and dangers behind
 * it. Much here is about bad timing: a route is set up first, then a button is pressed, then the
 * answer is dropped, held or let go. The recurring rule is that one intention leaves one record
 * and that words on the screen are neither lost nor mixed up.
 */
import type { Page } from '@playwright/test'
import { dateAgo } from '../plant/dates.ts'
import { expect, test } from './app'
import {
  answerWith,
  choosePicture,
  drawSignature,
  expire,
  holdBack,
  kept,
  loseAnswer,
  nameEach,
  posts,
  sendWithSlowSignature,
  questions,
  settleChanges,
  showPictures,
  signIn,
  takePhoto,
} from './steps'

/** The path under which the server keeps a picture that was sent. */
const stored: unknown = expect.stringMatching(/^upload\/.+\.(png|jpg)$/)

/**
 * Waits until the field shows the choice, so the next step does not run into a picker that is
 * still open. It serves departments as well as people.
 */
async function pickPerson(page: Page, label: string, name: string) {
  await page.getByLabel(label).click()
  await page.getByRole('button', { name }).click()
  await expect(page.getByLabel(label)).toHaveValue(name)
}

/**
 * Does not wait for the picture to reach the server. A caller that reloads next has to wait with
 * kept, as mend does.
 */
async function sign(page: Page, label: string) {
  await page.getByRole('button', { name: `${label}：点此签名` }).click()
  await drawSignature(page)
}

test('a danger is reported once, with its photo, over a bad network', async ({ as, plant }) => {
  const page = await as('li_ming')
  await page.getByRole('button', { name: '随手拍' }).click()
  const send = page.getByRole('button', { name: '提交隐患' })
  const reports = await loseAnswer(page, '/dpDangerList/addOneLog')
  await send.click()
  await expect(page.getByText('隐患视图一不可为空')).toBeVisible()
  await expect(page.locator('.photo-slots .missing')).toContainText('隐患视图一')

  await page.getByLabel('疑似重大事故隐患').check()
  await page.getByRole('button', { name: '主页' }).click()
  await page.getByRole('button', { name: '继续填写' }).click()

  // With times at 1 only the first upload fails. The first photo is left with a retry button while
  // the third goes through. The second slot stays empty and must be sent as an empty text.
  await page.route('**/sys/common/upload', (route) => route.abort(), { times: 1 })
  await takePhoto(page, '隐患视图一')
  const retry = page.getByRole('button', { name: '点此重试' })
  await expect(retry).toBeVisible()
  await takePhoto(page, '隐患视图三')
  // A tap on a photo takes another one in its place, and all of it shows.
  const photo = page.getByRole('button', { name: '隐患视图三：重新拍照' })
  const tall = '<svg xmlns="http://www.w3.org/2000/svg" width="90" height="180" />'
  await choosePicture(page, '隐患视图三：重新拍照', {
    ...{ name: 'tall.svg', mimeType: 'image/svg+xml' },
    buffer: Buffer.from(tall),
  })
  // An img gives the size at which it is drawn, so 90 by 180 must come out as 0.5 at any scale.
  // Squeezed into a square it would give 1.
  const proportions = (img: HTMLImageElement) => img.width / img.height
  await expect.poll(() => photo.locator('img').evaluate(proportions)).toBeCloseTo(0.5)
  await pickPerson(page, '隐患部门', '氨纶车间')
  await page.getByLabel('整改期限').click()
  // The tap comes before the wheel stands still.
  const year = await page.getByRole('button', { name: '2031年' }).elementHandle()
  const done = page.getByRole('button', { name: '确定' })
  // A trial click waits until the button could be pressed but does not press it. The real presses
  // then run in one evaluate, with no round trip between them, so 确定 is hit while the wheel still
  // turns. The report must carry 2031 all the same.
  await done.click({ trial: true })
  await done.evaluate((button: HTMLElement, wheel) => {
    ;(wheel as HTMLElement).click()
    button.click()
  }, year)
  await page.getByLabel('整改要求').fill('更换垫片')
  await page.getByLabel('隐患详情').fill('酸管法兰滴漏')
  await pickPerson(page, '整改人', '张伟')
  await pickPerson(page, '验收人', '王芳')
  await page.getByLabel('隐患后果').click()
  await page.getByLabel('灼烫').check()
  await page.getByRole('button', { name: '确定' }).click()
  // The second visit adds to the first: 灼烫 stays chosen, and the report carries 灼烫,触电, with a
  // comma after the last one too.
  await page.getByRole('textbox', { name: '隐患后果' }).click()
  await page.getByLabel('触电').check()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByLabel('隐患大类').click()
  await page.getByRole('button', { name: '消防安全' }).click()
  await expect(page.getByLabel('隐患小类')).toHaveValue('通道堵塞')

  // The report waits for a photo that is on its way.
  const upload = await holdBack(page, '**/sys/common/upload')
  await retry.click()
  await send.click()
  await expect(page.getByText('提交中')).toBeVisible()
  // Nothing may be posted while the photo is held back, or the report would leave without its
  // path. Calling upload lets the photo through, and the post follows.
  expect(reports).toHaveLength(0)
  upload()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  await expect(page.getByLabel('隐患详情')).toHaveValue('酸管法兰滴漏')
  // The server has the report although its answer was lost. Two quick presses must end in success
  // with one entry in the list and still one post in reports.
  await send.dblclick()

  await expect(page.getByText('提交成功')).toBeVisible()
  const reported = page.getByRole('button', { name: '酸管法兰滴漏' })
  await expect(reported).toHaveCount(1)
  await expect(reported).toContainText('疑似重大事故隐患')
  expect(reports).toHaveLength(1)
  // The whole body is compared, so an extra or missing field fails as well. userId is the id of
  // the person, while zgrnameid and csrnameid carry the names used to sign in.
  expect(reports[0]).toEqual({
    userId: plant.person('li_ming')!.id,
    yhwzinfo: '',
    yhbmname: '氨纶车间',
    yhbmnameid: '40',
    fengxianid: '333',
    fxczid: '0',
    fxczreason: '',
    xjjgindex: 3,
    xjjgvalue: '疑似重大事故隐患',
    yhstimgaa: stored,
    yhstimgbb: '',
    yhstimgcc: stored,
    yhxqinfo: '酸管法兰滴漏',
    yhhgId: '',
    yhhgname: '灼烫,触电,',
    zglxId: expect.any(String),
    zglxname: '限期整改',
    yhdlId: expect.any(String),
    yhdlname: '消防安全',
    yhxlId: expect.any(String),
    yhxlname: '通道堵塞',
    zgqxdate: expect.stringMatching(/^2031-\d\d-\d\d$/),
    zgyqinfo: '更换垫片',
    zgrnameid: 'zhangwei',
    csrnameid: 'wangfang',
  })
  expect(plant.messages[0]?.userId).toBe(plant.person('zhangwei')?.id)
  const rectifier = await as('zhangwei', 'pages/tavix/yhzhili')
  await rectifier.getByRole('button', { name: '酸管法兰滴漏' }).click()
  await expect(rectifier.locator('.info-row', { hasText: '整改要求更换垫片' })).toBeVisible()

  // What was sent stands there until the tab is left, for the next report as well.
  await page.getByRole('button', { name: '返回' }).click()
  for (const [label, said] of Object.entries({
    隐患部门: '氨纶车间',
    隐患详情: '酸管法兰滴漏',
    隐患后果: '灼烫、触电',
    隐患小类: '通道堵塞',
    整改人: '张伟',
  }))
    await expect(page.getByRole('textbox', { name: label })).toHaveValue(said)
  await page.getByLabel('整改要求').fill('更换法兰')
  await send.click()
  await expect(reported).toHaveCount(2)
  // Object returns the same object, typed any, which lets it be spread. Apart from the one changed
  // field the reports must be equal, so the form has kept the ids behind the names as well as the
  // words.
  expect(reports[1]).toEqual({ ...Object(reports[0]), zgyqinfo: '更换法兰' })
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '主页' }).click()
  await page.getByRole('button', { name: '随手拍' }).click()
  await expect(page.getByLabel('隐患部门')).toHaveValue('')
  await expect(page.getByLabel('整改期限')).toHaveValue(dateAgo(0))
})

test('a report outlives a refresh, until it is sent or given up', async ({ as }) => {
  const page = await as('li_ming', 'pages/index/index?cur=camerass')
  // Once a listener is attached, Playwright leaves dialogs to it, and the page stands still until
  // they are answered.
  page.on('dialog', (dialog) => dialog.accept())
  await pickPerson(page, '验收人', '王芳')
  await page.getByLabel('隐患大类').click()
  await page.getByRole('button', { name: '消防安全' }).click()
  await page.getByLabel('隐患详情').fill('酸管法兰滴漏')
  await kept(page, '酸管法兰滴漏')
  await page.reload()
  await expect(page.getByLabel('隐患详情')).toHaveValue('酸管法兰滴漏')
  await expect(page.getByLabel('验收人')).toHaveValue('王芳')
  await expect(page.getByLabel('隐患小类')).toHaveValue('通道堵塞')

  await takePhoto(page, '隐患视图一')
  // This time a reload lies between the lost answer and the next press. The page must still know
  // that a report is in doubt, so there is one post and one entry in the end.
  const reports = await loseAnswer(page, '/dpDangerList/addOneLog')
  await page.getByRole('button', { name: '提交隐患' }).click()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  await page.route('**/sys/common/static/**', (route) => route.fulfill({ status: 502 }))
  await page.reload()
  // A photo that does not come is seen to be there.
  const photo = page.getByRole('button', { name: '隐患视图一：重新拍照' })
  await expect(photo.locator('img')).toBeVisible()
  await page.getByRole('button', { name: '提交隐患' }).click()
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(page.getByRole('button', { name: '酸管法兰滴漏' })).toHaveCount(1)
  expect(reports).toHaveLength(1)
  // A sent form keeps its words as long as the page lives. After a reload they must be gone, or a
  // refresh would offer a report that is already in the list.
  await page.reload()
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page.getByLabel('隐患详情')).toHaveValue('')

  await page.getByLabel('隐患详情').fill('护栏松动')
  await kept(page, '护栏松动')
  await page.reload()
  await expect(page.getByLabel('隐患详情')).toHaveValue('护栏松动')
  // Giving up has to remove the kept copy too. The form is opened again and reloaded, because
  // words left behind would come back at that point.
  await page.getByRole('button', { name: '主页' }).click()
  await page.getByRole('button', { name: '放弃' }).click()
  await page.getByRole('button', { name: '随手拍' }).click()
  await page.reload()
  await expect(page.getByLabel('隐患详情')).toHaveValue('')
})

test('a report is sent again only when the user says so', async ({ as }) => {
  const page = await as('li_ming', 'pages/index/index?cur=camerass')
  page.on('dialog', (dialog) => dialog.accept())
  const send = page.getByRole('button', { name: '提交隐患' })
  const question = page.getByRole('alertdialog', { name: '没有收到上次提交的结果' })
  const reports: unknown[] = []
  // Posts and lookups under this path alike get a 502, so the page can neither send nor find out
  // whether the first report arrived. That doubt is what raises the question. Only posts are
  // counted.
  await page.route('**/dpDangerList/*', (route) => {
    if (route.request().method() === 'POST') reports.push(route.request().postDataJSON())
    return route.fulfill({ status: 502, body: '<html>Bad Gateway</html>' })
  })
  await takePhoto(page, '隐患视图一')
  await page.getByLabel('隐患详情').fill('酸管滴漏')
  await send.click()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  await page.getByLabel('隐患详情').fill('酸管法兰滴漏')
  await send.click()
  await expect(question).toBeVisible()
  expect(reports).toHaveLength(1)

  // Lookups work again from here. The server takes the next report and just its answer is lost, so
  // the page can tell that it has arrived.
  await page.unroute('**/dpDangerList/*')
  const answered = await loseAnswer(page, '/dpDangerList/addOneLog')
  await question.getByRole('button', { name: '再次提交' }).click()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  await page.getByLabel('疑似重大事故隐患').check()
  await page.getByLabel('整改要求').fill('更换垫片')
  await send.click()
  await expect(page.getByRole('alertdialog')).toBeVisible()
  await page.reload()
  await send.click()
  await settleChanges(page, '上次的提交已经生效', '另报一条隐患')
  const reported = page.getByRole('button', { name: '酸管法兰滴漏' })
  // One entry comes from 再次提交, the other from 另报一条隐患. The tick was set after the first had gone,
  // so just one of them is marked as major.
  await expect(reported).toHaveCount(2)
  await expect(reported.filter({ hasText: '疑似重大事故隐患' })).toHaveCount(1)
  expect(answered).toHaveLength(2)

  // What is there already does not pass for a report with the same words that got lost.
  await page.getByRole('button', { name: '返回' }).click()
  await page.getByLabel('整改要求').fill('更换法兰')
  // Unlike with a lost answer, the server never sees this report. The route set last is asked
  // first, so this one goes ahead of that from loseAnswer.
  await page.route('**/dpDangerList/addOneLog', (route) => route.abort(), { times: 1 })
  await send.click()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  await send.click()
  await expect(question).toBeVisible()
})

test('a danger is mended, sent back, mended again and accepted', async ({ as, plant }) => {
  const rectifier = await as('zhangwei')
  rectifier.on('dialog', (dialog) => dialog.accept())
  const acceptor = await as('wangfang')
  const where = '原液车间碱液输送泵P-203'
  const card = (page: Page) => page.getByRole('button', { name: where })

  // One round for the rectifier, from opening the card to its leaving his list. The argument after
  // is the acceptor's reason for refusing the round before, which must be on the page; the first
  // round has none.
  async function mend(words: string, after?: string) {
    await card(rectifier).click()
    if (after) await expect(rectifier.getByText(after)).toBeVisible()
    await rectifier.getByLabel('整改详情').fill(words)
    await sign(rectifier, '整改人签字')
    // The signature's path has to be kept before the reload. Nobody signs again afterwards, so the
    // zgsignimg expected below can come only from the kept form.
    await kept(rectifier, 'upload/')
    // A weak phone takes a photo and starts the page again.
    await rectifier.reload()
    await takePhoto(rectifier, '整改视图一')
    await takePhoto(rectifier, '整改视图三')
    const send = rectifier.getByRole('button', { name: '提交整改数据' })
    const sent = await loseAnswer(rectifier, '/dpDangerList/rectifyHiddenDanger')
    await send.click()
    await expect(rectifier.getByText('没有收到提交结果，请重试')).toBeVisible()
    await send.dblclick()
    await expect(rectifier.getByText('提交成功')).toBeVisible()
    await expect(card(rectifier)).toHaveCount(0)
    expect(sent).toEqual([
      {
        userId: plant.person('zhangwei')!.id,
        yhzlid: expect.any(String),
        zgstimgaa: stored,
        zgstimgbb: '',
        zgstimgcc: stored,
        zgxqinfo: words,
        zgsignimg: stored,
      },
    ])
  }

  // One round for the acceptor. The card comes back under 未验收 after a new mending, so he starts
  // there each time. saidBefore is his own earlier refusal, still to be read when he judges again.
  async function judge(result: string, words: string, saidBefore = '') {
    await acceptor.getByRole('button', { name: '未验收' }).click()
    await card(acceptor).click()
    if (saidBefore) await expect(acceptor.getByText(saidBefore)).toBeVisible()
    await acceptor.getByLabel(result, { exact: true }).check()
    await acceptor.getByLabel('验收详情').fill(words)
    await sign(acceptor, '验收人签字')
    await acceptor.getByRole('button', { name: '提交验收数据' }).click()
    await expect(acceptor.getByText('提交成功')).toBeVisible()
    await expect(card(acceptor)).toHaveCount(0)
  }

  await rectifier.getByRole('button', { name: '隐患治理' }).click()
  await mend('换了垫片')
  await acceptor.getByRole('button', { name: '隐患治理' }).click()
  await judge('验收不通过', '仍在渗漏')

  await rectifier.getByRole('button', { name: '未整改' }).click()
  await mend('换了整只阀门', '仍在渗漏')
  await judge('验收通过', '不再渗漏', '仍在渗漏')

  await acceptor.getByRole('button', { name: '已验收' }).click()
  await card(acceptor).click()
  // Label and value follow each other without a gap. After two rounds the last one counts: 换了整只阀门,
  // not 换了垫片.
  for (const row of [
    '整改详情换了整只阀门',
    '整改人张伟',
    '验收详情不再渗漏',
    '验收结果验收通过',
    '验收人王芳',
  ])
    await expect(acceptor.locator('.info-row', { hasText: row })).toBeVisible()
  await acceptor.getByRole('button', { name: '整改视图一：放大' }).click()
  await expect(acceptor.locator('.van-image-preview img')).toBeVisible()
})

// One test per row. as const keeps each row a tuple of literal texts instead of a plain array of
// strings. field is the place of the signature in the body, which differs between the two posts.
for (const [what, who, danger, path, field] of [
  ['整改', 'zhangwei', '原液车间碱液输送泵P-203', 'rectifyHiddenDanger', 'zgsignimg'],
  ['验收', 'wangfang', '酸站加药间洗眼器', 'checkHiddenDanger', 'yssignimg'],
] as const)
  test(`${what}: the signature that is still on its way is waited for`, async ({ as }) => {
    const page = await as(who, 'pages/tavix/yhzhili')
    await page.getByRole('button', { name: `未${what}` }).click()
    await page.getByRole('button', { name: danger }).click()
    if (what === '整改') {
      await takePhoto(page, '整改视图一')
      // Once the photo's path is kept, the signature is the one upload still under way when the
      // button is pressed.
      await kept(page, 'upload/')
      await page.getByLabel('整改详情').fill('换了垫片')
    }
    const sent = await sendWithSlowSignature(page, what, `/dpDangerList/${path}`)
    expect(sent).toMatchObject({ [field]: stored })
  })

test('nobody accepts a danger before it is there; then one tap is enough', async ({ as }) => {
  const page = await as('wangfang', 'pages/tavix/yhzhili')
  const record = '**/dpDangerList/queryById?**'
  const arrive = await holdBack(page, record)
  const unknown = { json: { success: true, result: null } }
  // Playwright asks the route set last first. The first look at the danger thus gets a success
  // without a record; this route serves once, so the second look falls to the one held back. The
  // button must be disabled in both cases.
  await page.route(record, (route) => route.fulfill(unknown), { times: 1 })
  await page.getByRole('button', { name: '未验收' }).click()
  const danger = page.getByRole('button', { name: '酸站加药间洗眼器' })
  await danger.click()
  const send = page.getByRole('button', { name: '提交验收数据' })
  await expect(page.getByText('暂无数据').first()).toBeVisible()
  await expect(send).toBeDisabled()
  await page.getByRole('button', { name: '返回' }).click()
  await danger.click()
  await expect(send).toBeDisabled()
  arrive()
  const sent = posts(page)
  await send.click()
  await expect(page.getByText('提交成功')).toBeVisible()
  // Nothing was filled in: ysresult goes out as 1 by default, and words and signature may be
  // empty.
  expect(sent.checkHiddenDanger).toMatchObject({ ysresult: '1', ysinfo: '', yssignimg: '' })
})

test('a judgement that was taken stands, whatever is chosen since', async ({ as, plant }) => {
  const page = await as('wangfang', 'pages/tavix/yhzhili')
  await page.getByRole('button', { name: '未验收' }).click()
  await page.getByRole('button', { name: '酸站加药间洗眼器' }).click()
  const send = page.getByRole('button', { name: '提交验收数据' })
  const sent = await loseAnswer(page, '/dpDangerList/checkHiddenDanger')
  await page.getByLabel('验收详情').fill('不再渗漏')
  await send.click()
  await expect(page.getByText('没有收到提交结果，请重试')).toBeVisible()
  // The server has already taken a judgement with ysresult 1, and the new choice cannot replace
  // it. Staying keeps that choice on the screen, and the next press raises the same notice. Three
  // presses leave a single post.
  await page.getByLabel('验收不通过').check()
  await send.click()
  await settleChanges(page, '上次的提交已经生效', '留在本页')
  await expect(page.getByLabel('验收不通过')).toBeChecked()
  await send.click()
  await settleChanges(page, '上次的提交已经生效', '放弃这些内容')
  await expect(page.getByRole('heading', { name: '隐患治理' })).toBeVisible()
  expect(sent).toEqual([
    {
      userId: plant.person('wangfang')!.id,
      yhzlid: expect.any(String),
      ysresult: '1',
      ysinfo: '不再渗漏',
      yssignimg: '',
    },
  ])
})

test('the same words of an earlier judgement do not pass for one whose answer got lost', async ({
  as,
  plant,
}) => {
  const danger = plant.dangers.find(
    ({ riskName, state }) => riskName === '酸站加药间洗眼器' && state === '2',
  )!
  const earlier = { ...danger.rectify[0]!, suggestions: '仍有杂物', signature: '' }
  // Plants an old refusal with the very words the user is about to write and no signature, 90 days
  // back, so wording alone cannot tell the two apart. It has to be there before the page opens.
  danger.check.push({ ...earlier, handleTime: dateAgo(90), type: '2' })
  const page = await as('wangfang', `pages/tavix/yhzlwys?yhzlid=${danger.id}`)
  await page.getByLabel('验收不通过').check()
  await page.getByLabel('验收详情').fill('仍有杂物')
  // This judgement never reaches the server. A page that went by the words would find the old
  // refusal and announce success; it has to ask instead.
  await page.route('**/checkHiddenDanger', (route) => route.abort(), { times: 1 })
  const send = page.getByRole('button', { name: '提交验收数据' })
  const lost = page.getByText('没有收到提交结果，请重试')
  await send.click()
  await expect(lost).toBeVisible()
  await send.click()
  // The route must stand before 再次提交 is pressed, because that press posts. The server takes this
  // one, so the last press succeeds without a second post.
  const sent = await loseAnswer(page, '/checkHiddenDanger')
  await page.getByRole('button', { name: '再次提交' }).click()
  await expect(lost).toBeVisible()
  await send.click()
  await expect(page.getByText('提交成功')).toBeVisible()
  expect(sent).toHaveLength(1)
})

test('a late answer leaves alone what the user has begun meanwhile', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/yhzhili')
  const answer = await holdBack(page, '**/rectifyHiddenDanger')
  await page.getByRole('button', { name: '原液车间碱液输送泵P-203' }).click()
  await takePhoto(page, '整改视图一')
  // The wait starts before the click, since a request that had already left would go unnoticed.
  // Going back then happens with the post under way.
  const sent = page.waitForRequest('**/rectifyHiddenDanger')
  await page.getByRole('button', { name: '提交整改数据' }).click()
  await sent
  await page.getByRole('button', { name: '返回' }).click()

  await page.getByRole('button', { name: '循环水泵房3号泵' }).click()
  const words = page.getByRole('textbox', { name: '整改详情' })
  await words.fill('装上了防护罩')
  answer()
  await expect(page.getByText('提交成功')).toBeVisible()
  // Letting the notice come and go gives a late change of page time to happen before the words are
  // looked at.
  await expect(page.getByText('提交成功')).toBeHidden()
  await expect(words).toHaveValue('装上了防护罩')
})

test('a report that arrives late shows in the list that is open by then', async ({ as }) => {
  const page = await as('li_ming', 'pages/index/index?cur=camerass')
  const arrive = await holdBack(page, '**/dpDangerList/addOneLog')
  await takePhoto(page, '隐患视图一')
  await page.getByLabel('隐患详情').fill('酸管法兰滴漏')
  const sent = page.waitForRequest('**/dpDangerList/addOneLog')
  await page.getByRole('button', { name: '提交隐患' }).click()
  await sent
  await page.getByRole('button', { name: '主页' }).click()
  await page.getByRole('button', { name: '隐患治理' }).click()
  // The list has to be there before the figure is read, and the figure read before the answer is
  // let go. A count of 5 must then become 6 without a reload.
  await expect(page.getByText('请及时整改').first()).toBeVisible()
  const count = page.locator('.statistics dd').first()
  const before = Number(await count.textContent())
  arrive()
  await expect(page.getByRole('button', { name: '酸管法兰滴漏' })).toBeVisible()
  await expect(count).toHaveText(String(before + 1))
})

test('what the server took before the sign-in ended is not offered again', async ({ as }) => {
  const page = await as('zhangwei')
  let answer = () => {}
  // The route passes the request on and keeps the response in hand. taken resolves once the server
  // has answered, and answer is set in the same stretch of code, so it lets the response go by the
  // time the test continues. Until then it does nothing.
  const taken = new Promise<void>((resolve) => {
    void page.route('**/rectifyHiddenDanger', async (route) => {
      const response = await route.fetch()
      resolve()
      await new Promise<void>((late) => (answer = late))
      await route.fulfill({ response })
    })
  })
  await page.getByRole('button', { name: '隐患治理' }).click()
  await page.getByRole('button', { name: '原液车间碱液输送泵P-203' }).click()
  await takePhoto(page, '整改视图一')
  await page.getByRole('button', { name: '提交整改数据' }).click()
  await taken
  // The order matters: the server has the mending, then the sign-in ends, and waking the page
  // makes it show the sign-in form. The answer arrives there. After signing in the list must open,
  // not the form that was sent.
  await expire(page)
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect(page.getByLabel('账号')).toBeVisible()
  answer()
  await expect(page.getByText('提交成功')).toBeVisible()
  await signIn(page, 'zhangwei')
  await expect(page.getByRole('heading', { name: '隐患治理' })).toBeVisible()
})

test('folding the filters keeps them, and the period of the figures', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/yhzhili')
  const period = page.getByRole('button', { name: '日期选择' })
  await period.click()
  await page.getByRole('button', { name: '上一年' }).click()
  await page.getByRole('button', { name: '全年' }).click()
  await page.getByRole('button', { name: '重大隐患' }).click()
  await page.getByRole('button', { name: '收起' }).click()
  await expect(period).toBeHidden()
  await expect(page.getByRole('main').getByText('疑似重大事故隐患').first()).toBeVisible()
  // The filter still works while it is folded away, so ordinary dangers stay out of the list.
  await expect(page.getByText('一般事故隐患')).toHaveCount(0)
  await page.getByRole('button', { name: '展开' }).click()
  await expect(period).toContainText(`${new Date().getFullYear() - 1}年 全年`)
  await expect(page.getByRole('button', { name: '重大隐患' })).toHaveAttribute(
    'aria-pressed',
    'true',
  )
})

test('figures that did not arrive are not shown as zeros', async ({ as }) => {
  const page = await as('zhangwei')
  const gateway = { status: 502, body: '<html>Bad Gateway</html>' }
  // Both questions fail, each once, yet the user gets a single 请求失败. With the routes used up, 重试
  // reaches the server.
  for (const asked of ['getStatisticsByDepart', 'getDepartAndRole'])
    await page.route(`**/${asked}?**`, (route) => route.fulfill(gateway), { times: 1 })
  await page.getByRole('button', { name: '隐患治理' }).click()
  const figures = page.locator('.statistics')
  await expect(figures.getByRole('alert')).toBeVisible()
  await expect(figures.getByText('隐患数')).toBeHidden()
  await expect(page.getByText('请求失败')).toHaveCount(1)
  await expect(page.getByText('请求出现错误')).toHaveCount(0)
  await expect(figures.getByRole('heading', { name: '禾川纺材股份有限公司' })).toBeVisible()
  await figures.getByRole('button', { name: '重试' }).click()
  await expect(figures.getByText('隐患数')).toBeVisible()
  await expect(figures.getByRole('heading', { name: '岚泽化纤' })).toBeVisible()
})

test('every field of a danger stands in its own place, whatever else came with it', async ({
  as,
}) => {
  const page = await as('wangfang')
  await showPictures(page)
  // nameEach gives a field its own name as value, so a text in the wrong place gives itself away.
  // The null beside the row must not spoil the list, and dangerDegree 2 has to read 疑似重大事故隐患.
  const row = nameEach('id riskName rectifyOfficer findTime rectifyCloseTime dispict dangerImage')
  await answerWith(page, '**/getDangerList?**', [null, { ...row, dangerDegree: 2 }])
  const handling = (who: string) => ({
    ...nameEach('suggestions handleTime officer'),
    officer: who,
    image: `${who}.jpg,${who}2.jpg`,
    signature: `sign-${who}.png`,
  })
  // The null mending is passed over, so mender counts as the first and former must not appear.
  // Type 2 has to read 验收不通过.
  await answerWith(page, '**/dpDangerList/queryById?**', {
    danger: nameEach(
      'riskName dispict result findTime dangerImage finder csrnameid rectifyType dangerClass dangerSubclass rectifyCloseTime zgyqinfo',
    ),
    // Of several the first counts.
    rectify: [null, handling('mender'), handling('former')],
    check: [{ ...handling('judge'), type: '2' }, handling('former')],
  })
  await answerWith(page, '**/getStatisticsByDepart?**', {
    ...{ total: 1, already_rectify: 2, not_rectify: 3, rectify_ratio: '4%', ontime_rectify: 5 },
    ...{ ontime_rectify_ratio: '6%', not_ontime_rectify: 7, not_ontime_rectify_ratio: '8%' },
  })
  await page.getByRole('button', { name: '隐患治理' }).click()
  await page.getByRole('button', { name: '已验收' }).click()
  await expect(page.locator('dl').last()).toHaveText(
    '隐患数：1已整改：2未整改：3整改率：4%按期改：5按期率：6%超期改：7超期率：8%',
  )
  const card = page.getByRole('button', { name: '风险名称' })
  await expect(card.locator('span')).toHaveText([
    '风险名称：riskName',
    '整改责任人：rectifyOfficer',
    '隐患等级：疑似重大事故隐患',
    '发现时间：findTime',
    '整改期限：rectifyCloseTime',
    '隐患描述：dispict',
    '请及时整改，消除隐患，安全生产！',
  ])
  await expect(card.locator('.major')).toHaveText('疑似重大事故隐患')
  await card.click()
  // Compared in full and in order. 抄送人员 reads 暂无数据 although csrnameid holds a text, and the
  // signature rows show no text besides their label.
  await expect(page.locator('.info-row')).toHaveText([
    '隐患名称riskName',
    '隐患描述dispict',
    '隐患后果result',
    '发现时间findTime',
    '发现人员finder',
    '抄送人员暂无数据',
    '整改类型rectifyType',
    '隐患大类dangerClass',
    '隐患小类dangerSubclass',
    '整改期限rectifyCloseTime',
    '整改要求zgyqinfo',
    '整改详情suggestions',
    '整改时间handleTime',
    '整改人mender',
    '整改人签字',
    '验收结果验收不通过',
    '验收详情suggestions',
    '验收时间handleTime',
    '验收人judge',
    '验收人签字',
  ])
  // An image field holds two files parted by a comma: mender.jpg belongs in 整改视图一, mender2.jpg in
  // 整改视图二. The pattern is tied to the end of the address, whatever path comes before.
  for (const [place, file] of [
    ['隐患视图一', 'dangerImage'],
    ['整改视图一', 'mender.jpg'],
    ['整改人签字', 'sign-mender.png'],
    ['验收人签字', 'sign-judge.png'],
  ] as const)
    await expect(page.getByRole('button', { name: place }).locator('img')).toHaveAttribute(
      'src',
      new RegExp(`/${file}$`),
    )
  await page.getByRole('button', { name: '整改视图二：放大' }).click()
  await expect(page.locator('.van-image-preview img')).toHaveAttribute('src', /mender2\.jpg$/)
})

test('a report does not wait for lists that never come', async ({ as }) => {
  const page = await as('li_ming')
  // The function that would let the answers go is dropped, so the lists stay away for the whole
  // test. The report then carries what an untouched field holds, 请选择 and the id 0.
  await holdBack(page, '**/dp/dpDangerDict*/**')
  await page.getByRole('button', { name: '随手拍' }).click()
  await takePhoto(page, '隐患视图一')
  const report = page.waitForRequest('**/addOneLog')
  await page.getByRole('button', { name: '提交隐患' }).click()
  const none = { zglxId: '0', zglxname: '请选择', yhdlId: '0', yhxlId: '0', yhxlname: '请选择' }
  expect((await report).postDataJSON()).toMatchObject(none)
  await expect(page.getByText('提交成功')).toBeVisible()
})

test('a deadline that nobody has chosen is the day on which the report goes out', async ({
  as,
}) => {
  const page = await as('li_ming', 'pages/index/index?cur=camerass')
  await page.clock.install()
  await takePhoto(page, '隐患视图一')
  await expect(page.getByRole('button', { name: '隐患视图一：重新拍照' })).toBeVisible()
  // The page's clock jumps, the test's own does not, so dateAgo(-1) is tomorrow for the test and
  // today for the page. A form opened on a Monday must show and send Tuesday.
  await page.clock.fastForward('24:00:00')
  // The phone wakes.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect(page.getByLabel('整改期限')).toHaveValue(dateAgo(-1))
  const report = page.waitForRequest('**/addOneLog')
  await page.getByRole('button', { name: '提交隐患' }).click()
  expect((await report).postDataJSON()).toMatchObject({ zgqxdate: dateAgo(-1) })
})

test('classes that did not come are there at the next tap; odd names leave the others to choose from', async ({
  as,
}) => {
  const page = await as('zhangwei')
  const classes = [{ id: 1, name: '电气' }, { id: 2 }, { id: 3, name: 5 }, { id: 4, name: '消防' }]
  await answerWith(page, '**/getMainClass', classes)
  // Set last and asked first, this fails the first request; the tap on the field makes the page
  // ask again. Of the four classes the one without a name is left out, and the number 5 appears as
  // text.
  await page.route('**/getMainClass', (route) => route.abort(), { times: 1 })
  await page.getByRole('button', { name: '随手拍' }).click()
  await expect(page.getByLabel('隐患大类')).toHaveValue('请选择')
  await page.getByLabel('隐患大类').click()
  await expect(page.getByRole('dialog').getByRole('listitem')).toHaveText(['电气', '5', '消防'])
  await page.getByRole('button', { name: '消防' }).click()
  await expect(page.getByRole('textbox', { name: '隐患大类' })).toHaveValue('消防')
})

test('the list asks for what the filters say', async ({ as, plant }) => {
  const page = await as('zhangwei')
  const asked = questions(page, '/dp/dpDangerList/getDangerList?')
  await page.getByRole('button', { name: '隐患治理' }).click()
  for (const [filter, name] of [
    ['选择发现人', '王芳'],
    ['选择整改人', '李明'],
    ['选择部门', '氨纶车间'],
  ] as const) {
    await page.getByRole('button', { name: filter }).click()
    await page.getByRole('button', { name }).first().click()
    await expect(page.getByRole('button', { name, exact: true })).toBeVisible()
  }
  for (const name of ['未验收', '近一周', '我整改', '重大隐患'])
    await page.getByRole('button', { name }).click()
  // The list may ask several times on the way, so the poll waits for the latest question to fit.
  // The whole text is compared: order counts, and the page must be 1.
  await expect
    .poll(() => asked.at(-1))
    .toBe(
      new URLSearchParams({
        userId: plant.person('zhangwei')!.id,
        statusId: '2',
        riqiquj: '2',
        sourceId: '3',
        levelId: '3',
        finderId: 'wangfang',
        rectifierId: 'li_ming',
        departId: '40',
        pageNo: '1',
      }).toString(),
    )
  await page.getByRole('button', { name: '取消查询人员' }).click()
  // One button drops finder and rectifier together and leaves department 40 in place.
  await expect.poll(() => asked.at(-1)).toContain('&finderId=&rectifierId=&departId=40&')
})
