/*
 * Browser tests of the pages about contractors: the list of jobs with its filters, the page of one
 * job, and the papers that can be opened from it. Some tests use the answers as they come, others
 * replace them to bring in odd file names, pictures that are gone or records with gaps. The path
 * is the same in most of them: a job is chosen in the list, its page asks for the details, and a
 * paper opens as a picture, as a document or as a download.
 */
import { expect, test } from './app'
import { answerWith, nameEach, questions } from './steps'

test("a contractor's job is found by who looks after it and read with all its papers", async ({
  as,
}) => {
  const page = await as('zhangwei')
  // The questions are compared from the "?" on, so only their parameters matter.
  const asked = questions(page, '/rpm/rpmOrgJob/getAllRps')
  await page.getByRole('button', { name: '相关方管理' }).click()
  await page.getByRole('button', { name: '近一月' }).click()
  await page.getByRole('button', { name: '选择操作人' }).click()
  await page.getByRole('searchbox').fill('阿依')
  await page.getByRole('button', { name: '搜索' }).click()
  await page.getByRole('button', { name: '阿依古丽' }).click()
  const jobs = page.getByRole('button', { name: '作业项目' })
  await expect(jobs).toHaveCount(1)
  // The search is folded away and opened again further down. The filters chosen in it have to stay
  // in force all the while.
  await page.getByRole('button', { name: '收起' }).click()
  await page.getByRole('button', { name: '选择部门' }).click()
  await page.getByRole('button', { name: '氨纶车间' }).click()
  // Person and department apply together: she has one job, but none in 氨纶车间. Taking the department
  // away brings the job back.
  await expect(jobs).toHaveCount(0)
  await page.getByRole('button', { name: '取消查询部门' }).click()
  await expect(jobs).toHaveCount(1)
  await page.getByRole('button', { name: '展开' }).click()
  await page.getByRole('button', { name: '取消查询人员' }).click()
  await expect(jobs).not.toHaveCount(1)
  // A filter that is not set stays in the question with an empty value. The questions about her
  // come after 近一月 was tapped, so both carry `riqiquj=3`, once without a department and once with
  // 40.
  const all = '?userId=1001&caozuoID=&departId=&riqiquj='
  const hers = '?userId=1001&caozuoID=ayiguli&departId='
  for (const question of [`${all}1`, `${all}3`, `${hers}&riqiquj=3`, `${hers}40&riqiquj=3`])
    expect(asked).toContain(`${question}&pageNo=1`)

  // The details fail once, so the job opens with a retry, and the second try gets through.
  await page.route('**/rpmOrgJob/getData?*', (route) => route.abort(), { times: 1 })
  await jobs.filter({ hasText: '阿依古丽' }).click()
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.getByRole('main').getByText('阿依古丽·买买提艾力')).toBeVisible()
  await expect(page.getByText('脚手架作业要求')).toBeVisible()
  await page.getByRole('button', { name: '相关资质附件三' }).click()
  const paper = page.locator('.van-image-preview img')
  await expect(paper).toHaveAttribute('src', /paper3\.svg$/)
  // Going back closes the picture and not the job, as the next paper is opened from the same page.
  await page.goBack()
  await page.getByRole('button', { name: '相关资质附件五' }).click()
  await expect(paper).toHaveAttribute('src', /paper5\.svg$/)
})

test('a paper that was stored as a document opens, whatever its name', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/xgfgllist')
  await page.getByRole('button', { name: '污水处理站沉淀池清淤' }).click()
  await page.getByRole('button', { name: '作业方案附件三' }).click()
  await expect(page.getByRole('heading', { name: '文件详情' })).toBeVisible()
  // A canvas on the first page shows that the document was really drawn and not only that its page
  // was opened.
  await expect(page.getByLabel('第1页').locator('canvas')).toBeVisible()
})

test('a document opens as one at a whole address too, and what no phone shows is handed out', async ({
  as,
}) => {
  const page = await as('zhangwei')
  // The commas separate three papers. The first has a whole address and parameters after its
  // ending, so `.pdf` is not the end of the text; the second has its ending in capitals; the third
  // is an archive.
  const attachments = 'https://files.plant/a.pdf?size=2,upload/资质.OFD,upload/资质.rar'
  await answerWith(page, '**/rpmOrgJob/getData?**', { rp: { attachments } })
  await page.goto('/#/pages/tavix/xgfglinfo?xgfglid=1')
  await page.getByRole('button', { name: '相关资质附件一' }).click()
  await expect(page.getByRole('heading', { name: '文件详情' })).toBeVisible()
  for (const name of ['相关资质附件二', '相关资质附件三']) {
    // Each paper opens a page of its own, so the way back to the job comes before the next one,
    // also in the first turn, which leaves the PDF.
    await page.goBack()
    await page.getByRole('button', { name }).click()
    await expect(page.getByText('此文件不能在这里查看')).toBeVisible()
    await expect(page.getByRole('link', { name: '下载文件' })).toBeVisible()
  }
})

test('a paper that is gone, and a job that nothing is known of, leave their places', async ({
  as,
}) => {
  const page = await as('zhangwei')
  // All pictures whose file name begins with `party-` are gone. In the list a picture built into
  // the page takes their place, and in the full-screen view the `noimgss` picture does.
  await page.route('**/party-*', (route) => route.fulfill({ status: 404 }))
  await page.getByRole('button', { name: '相关方管理' }).click()
  const lifting = page.getByRole('button', { name: '3号黄化机' })
  await expect(lifting.locator('img')).toHaveAttribute('src', /^data:image/)
  await page.getByRole('button', { name: '零星维修' }).click()
  await page.getByRole('button', { name: '作业方案附件三' }).click()
  await expect(page.locator('.van-image-preview img')).toHaveAttribute('src', /noimgss/)
})

test('every field of a job stands in its own place, whatever else came with it', async ({ as }) => {
  const page = await as('zhangwei')
  // Each field has its own name as its value, so two fields that change places are seen at once in
  // the expected lines.
  const job = nameEach('id rpName job operateTime workers specials scheme')
  const more = { depart_dictText: 'depart', operator_dictText: 'operator', attachments: null }
  await answerWith(page, '**/getAllRps?**', { records: [null, { ...job, ...more }] })
  // This answer has no operator, yet 操作员operator is expected below. The name has to come from the
  // record of the list, through which the job is opened. The null among the trainings must not
  // leave a row.
  await answerWith(page, '**/rpmOrgJob/getData?**', {
    rp: job,
    edu: [null, nameEach('id timeT content teacher qualified')],
    danger: [nameEach('id timeT description rectify checkTime officer')],
    emer: [nameEach('id timeT content assess qualified')],
  })
  await page.getByRole('button', { name: '相关方管理' }).click()
  await expect(page.locator('.line')).toHaveText([
    '相关方名称：rpName',
    '作业项目：job',
    '部门名称：depart',
    '操作人：operator',
    '作业日期：operateTime',
    '作业人员：workers',
    '特种作业人员：specials',
  ])
  await page.getByRole('button', { name: '作业项目' }).click()
  // The order is that of the page: the job, then training, dangers and drills. 是否合格 stands there
  // twice, once for the training and once for the drill.
  await expect(page.locator('.info-row')).toHaveText([
    '相关方名称rpName',
    '作业项目job',
    '操作员operator',
    '操作时间operateTime',
    '作业人员workers',
    '特种作业人员及证号specials',
    '作业方案描述scheme',
    '培训日期timeT',
    '培训内容content',
    '授课人teacher',
    '是否合格qualified',
    '排查日期timeT',
    '隐患描述description',
    '整改情况rectify',
    '复查日期checkTime',
    '责任人officer',
    '演练日期timeT',
    '演练内容content',
    '演练考核assess',
    '是否合格qualified',
  ])
})
