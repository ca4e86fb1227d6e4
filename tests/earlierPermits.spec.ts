/*
 * Opens work permits through stored addresses, each naming a form and one task or application, and
 * checks what the page then posts. `opened` finds the record in the user's list, builds the link
 * and starts gathering posts; the steps act on the page and compare. The steps share the server's
 * permits, and a step may use what an earlier one left, so they keep their order. Two further
 * tests cover a view without a record and a menu of sample forms that must leave no application
 * behind.
 */
import { expect, test } from './app'
import { listed, pick, press, row, said, top } from './permitSteps'
import { posts } from './steps'

test('stored links to the first forms still take a permit through its hands', async ({ as }) => {
  const opened = async (username: string, page: string, list: string, result?: number) => {
    const hand = await as(username)
    const rows = await listed(hand, list)
    // The comparison is strict: with `result` left out, it finds a row whose own `result` is
    // undefined, while 0 or 1 must match exactly.
    const mine = rows.find(
      (one) => one.processName === '高处作业' && (one.result as unknown) === result,
    )
    const { id: zypid, tableId: tableid, procInstId, procDefId: procdefid } = mine!
    // Without a `result` the link carries the literal text `undefined` as `spresult`.
    const states = { spstatus: String(mine!.status), spresult: String(result) }
    const query = { zypid, tableid, procInstId, procdefid, ...states }
    // The page names passed in already hold their `?`, so the query is joined with `&`.
    await hand.goto(`/#/${page}&${new URLSearchParams(query as Record<string, string>)}`)
    await said(hand, '预计作业开始时间')
    // Gathering starts after the form has loaded, so `sent` holds what the steps themselves cause
    // and can be compared with an empty object.
    return { hand, mine: mine!, sent: posts(hand) }
  }

  await test.step('a guardian', async () => {
    const { hand, mine, sent } = await opened(
      'zhaolei',
      'zypdbinfo?shituno=jhr1',
      '/actTask/todoList',
    )
    await press(hand, '通过')
    await top(hand).getByRole('checkbox', { name: '确认第1项措施' }).click()
    await pick(hand, '接受交底人', '李明')
    await press(hand, '提交通过意见')
    await said(hand, '提交成功')
    // The ten measures travel as ten JSON texts joined by `_`. The first was ticked above, so its
    // `option` is true and the other nine stay false.
    expect(sent.editFormPhone).toMatchObject({
      tableId: mine.tableId,
      filedNames:
        'newPlant,safetyMeasures,safetyDiscloserPerson,discloserPerson,sectionLeaderPerson',
      // A tick names nobody, and an empty `personid` is left out.
      safetyMeasures: [true, ...Array<boolean>(9).fill(false)]
        .map((option) => JSON.stringify({ personname: '点击选择监护人', option }))
        .join('_'),
      discloserPerson: 'li_ming',
      sectionLeaderPerson: '',
    })
    expect(sent.passPhone).toMatchObject({ id: mine.id, comment: '' })
  })

  await test.step('the second guardian and an approver', async () => {
    // `li_ming` is the person whom the guardian picked in the step before.
    for (const [username, page] of [
      ['li_ming', 'zypdbjhrb?shituno=jhr2'],
      ['maqiang', 'zypdbzst?shituno=zst'],
    ] as const) {
      const { hand, mine, sent } = await opened(username, page, '/actTask/todoList')
      await press(hand, '通过')
      await row(hand, '审批通过意见').fill('已查看')
      await press(hand, '提交通过意见')
      await said(hand, '提交成功')
      expect(sent.passPhone).toMatchObject({ id: mine.id, comment: '已查看' })
      // Passing must be a single kind of post here: the opinion goes along as the comment of
      // `passPhone`.
      expect(sent).not.toHaveProperty('updateOpinion')
    }
  })

  await test.step('but nobody by the form of another hand', async () => {
    const { hand, sent } = await opened('maqiang', 'zypdbzst?shituno=ys', '/actTask/todoList')
    await press(hand, '通过')
    await press(hand, '提交通过意见')
    await said(hand, '该链接指向的是其他环节的任务')
    // The refusal comes before anything is posted, so the task is still in the list for the next
    // step.
    expect(sent).toEqual({})
  })

  await test.step('who only looks at a task is asked nothing', async () => {
    const { hand } = await opened('maqiang', 'zypdbzst?shituno=zst', '/actTask/todoList')
    await hand.waitForLoadState('networkidle')
    await press(hand, '返回')
    await said(hand, '常用服务')
  })

  await test.step('the applicant, who changes his draft and withdraws what is under way', async () => {
    const draft = await opened('zhangwei', 'zypsqinfo?', '/actBusiness/listData', 0)
    await row(draft.hand, '是否编辑申请').click()
    await row(draft.hand, '作业高度(单位:米)').fill('16')
    // 16 metres falls between 15 and 30, hence the third class here and `type: 3` in the post
    // below.
    await expect(row(draft.hand, '作业类别')).toHaveValue('三级(15至30米)登高作业')
    await press(draft.hand, '提交发起人视图审批表')
    await said(draft.hand, '提交成功')
    expect(draft.sent.editFormPhone).toMatchObject({ height: '16', type: 3 })

    const sent = await opened('zhangwei', 'zyxqdiaozhuang?', '/actBusiness/listData', 1)
    await row(sent.hand, '是否撤回申请').click()
    await sent.hand.getByRole('button', { name: '确定' }).click()
    await press(sent.hand, '提交撤回申请')
    await said(sent.hand, '提交成功')
    // The request spells the key `procInsId`, without the `t` that the list has. No reason was
    // typed, so it goes as an empty text.
    const { procInstId: procInsId, id } = sent.mine
    expect(sent.sent.cancel).toEqual({ procInsId, id, reason: '' })
  })
})

test('an earlier view of who has none is nobody’s', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/zypyibinfo?shituno=ys')
  await expect(page.locator('.banner')).toHaveText('暂无数据')
  await expect(page.locator('.badge')).toHaveText('暂无数据')
})

test('every permit form of the sample menu opens, and none leaves junk behind', async ({ as }) => {
  const page = await as('zhangwei', 'pages/tavix/zuoyepiao')
  const unknown: string[] = []
  // Must listen before the first form is opened, or its failed requests would be missed.
  page.on('response', (answer) => {
    if (answer.status() >= 400) unknown.push(answer.url())
  })
  // A page size of 200 brings the whole list in one answer while it has no more rows than that, so
  // the lengths can be compared.
  const before = (await listed(page, '/actBusiness/listData?pageSize=200')).length
  for (const [entry, button, result] of [
    ['高处作业（新区）全部样例', '提交作业审批表', ''],
    ['高处作业（新区）监护人视图1', '提交监护人视图1审批表', ''],
    ['高处作业（新区）监护人视图2', '提交监护人视图2审批表', ''],
    ['高处作业（新区）总视图', '提交总视图审批表', ''],
    ['高处作业（新区）发起人视图', '提交发起人视图审批表', '提交失败'],
    ['动火作业（新区）', '提交发起人视图审批表', '提交失败'],
    ['接装电器临时线作业（老区）', '提交', '提交失败'],
  ] as const) {
    await press(page, entry)
    await press(page, button)
    // An empty result means that no message is awaited and the next entry is pressed without going
    // back.
    if (!result) continue
    await said(page, result)
    await press(page, '返回')
    const question = page.getByRole('alertdialog')
    // `isVisible` answers at once instead of waiting, as the question need not come for each form.
    if (await question.isVisible()) await question.getByRole('button', { name: '放弃' }).click()
  }
  // This form is opened but not submitted; its number on the page shows that it has loaded.
  await press(page, '吊装作业（新区）')
  await said(page, 'ROZ-JL-11')
  expect(await listed(page, '/actBusiness/listData?pageSize=200')).toHaveLength(before)
  expect(unknown).toEqual([])
})
