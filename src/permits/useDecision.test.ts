import { beforeEach, describe, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { http, HttpError } from '@/shell/http'
import type { Request } from '@/shell/request'
import { tip, tipState } from '@/shell/tip'
import { keepOpinion, listBackTargets, listHistory, passTask, savePermit } from './requests'
import { useDecision } from './useDecision'
import { usePermit } from './usePermit'

const task = {
  zypid: '77',
  tableid: '5',
  procInstId: '900',
  procdefid: 'fire_work:8:47516',
  zypmbname: '动火作业',
  currActId: 'fireWorkForm4',
  youxianji: 1,
  opinion: 'safety_opinion',
}
/**
 * `usePage` spreads this when it is called, so name and flag must be set before the component is
 * mounted.
 */
const page = vi.hoisted(() => ({ name: '', fromLink: false }))
const confirmLeave = vi.hoisted(() => vi.fn<(asks: () => boolean) => void>())
// The mock is lifted above the constants of the file. `task` may be used only because `usePage`
// reads it later, during setup; reading it directly in the factory would fail.
vi.mock('@/shell/navigation', () => ({
  usePage: () => ({
    ...page,
    query: task,
    isTop: { value: true },
    onShow() {},
    onCovered() {},
    keep() {},
    confirmLeave,
    isLeft: () => false,
    outlive: (work: Promise<unknown>) => work,
  }),
  back: vi.fn(),
}))
// Only `http` is replaced, so `HttpError` stays the real class and can be told from other errors.
vi.mock('@/shell/http', async (original) => ({
  ...(await original<object>()),
  http: { get: vi.fn(), post: vi.fn() },
}))
vi.spyOn(tip, 'toast').mockImplementation(() => {})
vi.spyOn(tip, 'success').mockImplementation(() => {})

const first = '{"id":1,"timet":"2026-03-07 08:05:00"}'
/** What the record holds. */
let analysis: string
const [save, pass, opinion] = [savePermit.path, passTask.path, keepOpinion.path]

/** The lists in which the server keeps the analyst's task. */
let todo: object[]
/**
 * Where a task turns up once handled; a retry can learn from it that a pass did arrive.
 */
let done: object[]
/** Where it lets a task go back to. */
let targets: object[]

beforeEach(() => {
  confirmLeave.mockClear()
  todo = [{ id: task.zypid }]
  done = []
  targets = []
  analysis = first
  vi.mocked(http.post).mockReset().mockResolvedValue({ success: true })
  const answers = () => ({
    '/actTask/todoList': { records: todo },
    '/actTask/doneList': { records: done },
    '/actBusiness/getForm': { id: '5', analysis },
    [listHistory.path]: [{ name: '分析化验' }],
    [listBackTargets.path]: targets,
  })
  // `fireWorkForm3` is left out on purpose: it plays the node without users.
  const users: Record<string, object[]> = {
    [task.currActId]: [{ username: 'a' }, { username: 'b_c' }],
    fireWorkForm2: [{ username: 'zhao' }, { username: 'li_si' }],
  }
  // Any query with a `nodeId` gets users, whatever its path; a path without an answer gets an
  // empty list.
  vi.mocked(http.get).mockImplementation((async (
    { path }: Request,
    query?: { nodeId?: string },
  ) => ({
    success: true,
    result: query?.nodeId
      ? { users: users[query.nodeId] }
      : ({ ...answers() }[path as keyof ReturnType<typeof answers>] ?? []),
  })) as typeof http.get)
})

/**
 * Gives the members of both composables as one object, once the record has been loaded.
 */
async function handOn(name: string) {
  page.name = name
  let hand: ReturnType<typeof useDecision> & ReturnType<typeof usePermit>
  const setup = () => {
    const permit = usePermit()
    hand = { ...permit, ...useDecision(permit) }
    return () => null
  }
  createApp({ setup }).mount(document.createElement('div'))
  await vi.waitUntil(() => hand.record.value)
  return hand!
}
const analyst = () => handOn('hotWorkAnalyst')

const answerPosts = (answer: (path: string) => Promise<{ success: boolean }>) =>
  vi.mocked(http.post).mockImplementation((({ path }: Request) => answer(path)) as typeof http.post)

/** What the server hears when the submit button is tapped. */
async function heardAt(submit: () => Promise<void>) {
  // Clearing drops the recorded calls but keeps the answers set up before; a reset would lose
  // those too.
  vi.mocked(http.post).mockClear()
  await submit()
  const sent = vi.mocked(http.post).mock.calls as unknown as [Request, object][]
  return sent.map(([{ path }, body]) => [path, body] as const)
}
const sentBy = async (submit: () => Promise<void>) => (await heardAt(submit)).map(([path]) => path)

describe('the server hears', () => {
  const written = (comment: string) => [
    '/actTask/updateOpinion',
    { tableName: 'act_biz_fire_work', tableId: '5', field: 'safety_opinion', comment },
  ]

  // The order matters: readings are saved first, then the task is passed, then the opinion is
  // written. The comment travels twice, with the pass and into the field that `opinion` names.
  it('a pass', async () => {
    const { submit, comments } = await analyst()
    comments.pass = '数据合格'
    expect(await heardAt(submit)).toStrictEqual([
      [
        '/actBusiness/editFormPhone',
        {
          procDefId: 'fire_work:8:47516',
          procDeTitle: '动火作业',
          tableName: 'act_biz_fire_work',
          tableId: '5',
          filedNames: 'analysis,test_time',
          analysis,
          test_time: 0,
        },
      ],
      [
        '/actTask/passPhone',
        {
          id: '77',
          procInstId: '900',
          priority: 1,
          comment: '数据合格',
          assignees: '',
          backTaskKey: '-1',
          sendEmail: false,
          sendMessage: true,
          sendSms: false,
          type: 0,
          userId: '',
        },
      ],
      written('数据合格'),
    ])
  })

  // The key `-1` selects the applicant's path. `fireWorkForm2` has users of its own, while
  // `fireWorkForm3` has none and falls back to `a` and `b_c` of the current node. None of these
  // posts saves the readings.
  it.each([
    ['the applicant, naming nobody', '/actTask/backPhone', '-1', null],
    ['a node, naming its users', '/actTask/backToTaskPhone', 'fireWorkForm2', 'zhao,li_si,'],
    ['a node without users', '/actTask/backToTaskPhone', 'fireWorkForm3', 'a,b_c,'],
  ])('a rejection to %s', async (_, path, backTaskKey, assignees) => {
    const { submit, comments, target, passing } = await analyst()
    passing.value = false
    comments.reject = '氧含量不足'
    target.value = backTaskKey
    expect(await heardAt(submit)).toStrictEqual([
      [
        path,
        {
          id: '77',
          procInstId: '900',
          procDefId: 'fire_work:8:47516',
          backTaskKey,
          assignees,
          priority: 1,
          comment: '氧含量不足',
        },
      ],
      written('氧含量不足'),
    ])
  })
})

// Only the first post fails, so the second submit starts over with the save and gets through all
// three.
it('passes nothing whose readings were not saved', async () => {
  const { submit } = await analyst()
  vi.mocked(http.post).mockResolvedValueOnce({ success: false })
  expect(await sentBy(submit)).toEqual([save])
  expect(await sentBy(submit)).toEqual([save, pass, opinion])
})

// A save starts from what the record holds now, not from what was loaded. Entries are joined by
// `^` and told apart by their whole text, so two readings that share the id 2 both stay.
it('keeps what a colleague records meanwhile beside the readings of the analyst', async () => {
  const [mine, colleagues] = ['{"id":2}', '{"id":2,"name":"罐底"}']
  const { submit, changeReadings } = await analyst()
  const saved = async () => {
    const [[, body]] = (await heardAt(submit)) as [[string, { analysis: string }]]
    return (analysis = body.analysis)
  }
  // The pass is refused so that the task stays open and can be submitted a second time.
  answerPosts(async (path) => ({ success: path !== pass }))
  changeReadings('analysis', { [mine]: 'added' })
  analysis = [first, colleagues].join('^')
  expect(await saved()).toBe([first, colleagues, mine].join('^'))
  // The mark 0 takes the entry out again; the colleague's reading has to survive that.
  changeReadings('analysis', { [mine]: 0 })
  expect(await saved()).toBe([first, colleagues].join('^'))
})

// No target is chosen here, so it comes from the server's list, where the key is the number -1
// rather than a string.
it('sends the permit back to the applicant, also where his key is a number', async () => {
  targets = [{ key: -1, name: '发起人' }]
  const { passing, submit } = await analyst()
  passing.value = false
  expect(await sentBy(submit)).toEqual(['/actTask/backPhone', opinion])
})

it('sends the permit back to a step whose people the server fails to name', async () => {
  const { passing, target, submit } = await analyst()
  passing.value = false
  target.value = 'fireWorkForm2'
  // The server did answer, if only with an error, so the rejection goes on with the people of the
  // current node. Compare the next test, where no answer came.
  const fault = new HttpError(500, { status: 500, message: 'NullPointerException' })
  vi.mocked(http.get).mockRejectedValueOnce(fault)
  const [[path, body]] = (await heardAt(submit)) as [[string, { assignees: string }]]
  expect([path, body.assignees]).toEqual(['/actTask/backToTaskPhone', 'a,b_c,'])
})

it('sends nothing back while nobody tells whose the step is', async () => {
  const { passing, target, submit } = await analyst()
  passing.value = false
  target.value = 'fireWorkForm2'
  // A plain error leaves open whose step it is, so nothing is posted. It strikes one request only,
  // and the second tap asks again and succeeds.
  vi.mocked(http.get).mockRejectedValueOnce(new Error('no answer'))
  expect(await sentBy(submit)).toEqual([])
  expect(await sentBy(submit)).toEqual(['/actTask/backToTaskPhone', opinion])
})

// Without a chosen target the first of the list is taken, here the applicant. The changed
// `acceptance` causes no save, since a reject posts only the return and the opinion.
it('stores nothing with a reject, which goes to whom the server names first', async () => {
  targets = [
    { key: '-1', name: '发起人' },
    { key: 'fireWorkForm2', name: '监护人1' },
  ]
  const { change, passing, submit } = await handOn('hotWorkAcceptor')
  change({ acceptance: '现场未清理' })
  passing.value = false
  expect(await sentBy(submit)).toEqual(['/actTask/backPhone', opinion])
})

it.each([
  ['the task of another permit', '6', []],
  ['a task of that permit', '5', [save, pass, opinion]],
])('decides from a link that names %s: %s', async (_, tableId, sent) => {
  // The link check is built during setup, so the flag has to be set before mounting. `beforeEach`
  // does not touch `page`, which is why the test turns the flag back itself.
  page.fromLink = true
  todo = [{ id: task.zypid, tableId }]
  const { submit } = await analyst()
  expect(await sentBy(submit)).toEqual(sent)
  page.fromLink = false
})

it('leaves the permit to the next hand when only the answer to the pass got lost', async () => {
  const { submit, changeReadings, edits } = await analyst()
  answerPosts(async (path) => {
    if (path !== pass) return { success: true }
    done = todo
    todo = []
    throw new Error('no answer')
  })
  expect(await sentBy(submit)).toEqual([save, pass])
  changeReadings('analysis', { [first]: 0 })
  // Not awaited yet, because the submit waits for the question to be answered below.
  const sending = sentBy(submit)
  const question = await vi.waitUntil(() => tipState.questions.pop())
  expect(question.message).toContain('分析化验列表')
  question.answer(false)
  expect(await sending).toEqual([opinion])
  expect(edits.value).toEqual({})
})

// Finding the task in `done` is not enough: a differing comment or a reject there shows another
// decision than the pass just sent, so not even the opinion is posted.
it.each([{ comment: '不同意' }, { deleteReason: '驳回至发起人' }])(
  'does not take his other decision for the one whose answer got lost: %j',
  async (other) => {
    const { submit } = await analyst()
    answerPosts(async (path) => {
      if (path !== pass) return { success: true }
      done = [{ id: task.zypid, ...other }]
      throw new Error('no answer')
    })
    await submit()
    const sending = sentBy(submit)
    const question = await vi.waitUntil(() => tipState.questions.pop())
    question.answer(undefined)
    expect(await sending).toEqual([])
  },
)

it('asks who leaves while the opinion is still to be written', async () => {
  const { submit, passing } = await analyst()
  // Runs the registered callbacks anew at each call, so it tells how things stand now.
  // `beforeEach` clears the mock, or callbacks from earlier tests would count as well.
  const asks = () => confirmLeave.mock.calls.some(([holds]) => holds())
  expect(asks()).toBe(false)
  passing.value = false
  // The return succeeds and only the opinion fails, which leaves something unsent that leaving
  // would lose.
  answerPosts(async (path) => ({ success: path !== opinion }))
  expect(await sentBy(submit)).toEqual(['/actTask/backPhone', opinion])
  expect(asks()).toBe(true)
})
