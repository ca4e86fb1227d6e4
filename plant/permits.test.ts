// @vitest-environment node
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { readNames } from '../src/permits/codecs.ts'
import { electricalConnection } from '../src/permits/kinds/electricalConnection.ts'
import { kinds } from '../src/permits/kinds/index.ts'
import { workAtHeight } from '../src/permits/kinds/workAtHeight.ts'
import { nodesOf } from './permits/nodes.ts'
import { processDefinition } from './permits/rows.ts'
import { startPlant, type StartedPlant } from './start.ts'
import { signIn } from './testClient.ts'

/**
 * Typed as text throughout for short test code; some values, such as status and result, are
 * numbers when they arrive, as the expectations below show.
 */
type Row = Record<string, string>
type Rows = { records: Row[]; total: number }

/**
 * Replaced before each test and closed after it, so what one test changes is not there for the
 * next. The helpers read it when they are called, so they can only be used inside a test.
 */
let started: StartedPlant
beforeEach(async () => (started = await startPlant()))
afterEach(() => started.close())

/**
 * Signs in as that person and gives back short calls that carry the sign-in. Tests hold several of
 * these at once to play applicant, guardian and approver against the same plant.
 */
function asPerson(username: string) {
  const client = signIn(started, username)
  const get = async <Result>(path: string, query?: object) =>
    (await client.get<Result>(path, query)).result
  // Gives only the success flag, so a refusal is an ordinary false that a test can expect.
  const post = async (path: string, body: object) => (await client.post(path, body)).success
  // Relies on the lists putting the newest first. With an empty list this is undefined at run
  // time, whatever the exclamation mark tells the compiler.
  const newest = async (path: string) => (await get<Rows>(path)).records[0]!
  return {
    get,
    post,
    application: () => newest('/actBusiness/listData'),
    task: () => newest('/actTask/todoList'),
    // The key -1 stands for the applicant and has a path of its own; any other key names an
    // earlier node and goes to the second path.
    reject: (task: Row, backTaskKey: string) =>
      post(backTaskKey === '-1' ? '/actTask/backPhone' : '/actTask/backToTaskPhone', {
        ...{ id: task.id, backTaskKey, comment: '不同意' },
      }),
    pass: (task: Row) => post('/actTask/passPhone', { id: task.id, comment: '同意' }),
  }
}

/** A permit of that kind, named for what it shows, sent by 张伟 to 赵磊. */
async function applied(kind = workAtHeight, values: object = {}) {
  // Signed in afresh for each permit; the same client is returned, so the test can go on acting as
  // the applicant.
  const me = asPerson('zhangwei')
  const procDefId = processDefinition(kind)
  const permit = { tableName: kind.table, procDefId, filedNames: kind.create.saves }
  // The values come last, so a test can replace the guardian as well as add fields.
  const written = { guardianPerson: 'zhaolei', ...values }
  expect(await me.post('/actBusiness/phoneAdd', { ...permit, ...written })).toBe(true)
  // Adding gives back no id, so the draft is looked up as the newest application. It has two ids:
  // id is the application's, for applying and withdrawing, while tableId is that of the form
  // behind it.
  const { id, tableId } = await me.application()
  expect(await me.post('/actBusiness/applyPhone', { procDefId, id, assignees: '' })).toBe(true)
  return { me, id: id!, record: { tableName: kind.table, tableId: tableId! } }
}

// Runs once for each kind, so a new kind in the list is tested without further code here.
it.each(kinds)('$name goes from the applicant through every node to its end', async (kind) => {
  const { me, record } = await applied(kind)
  const { procInstId } = await me.application()
  for (const node of nodesOf(kind)) {
    // The first entry of the history is the newest step. It must be the node whose turn it is and
    // still be open, which proves that the pass before it led to the right place.
    const [step] = await me.get<{ name: string; assignees: { username: string }[] }[]>(
      `/actTask/historicFlow/${procInstId}`,
    )
    expect(step).toMatchObject({ name: node.name, endTime: null })
    // Acts as the first of the assignees the plant chose, so the test needs no list of who handles
    // what.
    const handler = asPerson(step!.assignees[0]!.username)
    const task = await handler.task()
    expect(task).toMatchObject({ procInstId, key: node.key })
    // Some nodes have no form fields to save. For the others one empty field is enough to show
    // that this handler may write there at this moment.
    const filedNames = kind.tasks.find(({ role }) => role === node.role)?.saves
    if (filedNames) {
      const save = { ...record, filedNames, [readNames(filedNames)[0]!]: '' }
      expect(await handler.post('/actBusiness/editFormPhone', save)).toBe(true)
    }
    expect(await handler.pass(task)).toBe(true)
    // Sent after the pass, with the field name that the task itself carried, so a handler must
    // still be able to write his opinion once his task is done.
    const opinion = { ...record, field: task.opinion, comment: `${node.name}同意` }
    if (task.opinion) expect(await handler.post('/actTask/updateOpinion', opinion)).toBe(true)
  }
  expect(await me.application()).toMatchObject({ status: 2, result: 2 })
  // Each opinion holds its own node's name, so one written into another node's field would show up
  // here.
  expect(await me.get('/actBusiness/getForm', record)).toMatchObject(
    Object.fromEntries(
      nodesOf(kind).flatMap(({ name, opinion }) =>
        opinion ? [[opinion.field, `${name}同意`]] : [],
      ),
    ),
  )
})

it('comes back to whoever handled an earlier node, or to the applicant, who sends it again', async () => {
  const { me } = await applied()
  const guardian = asPerson('zhaolei')
  await guardian.pass(await guardian.task())
  const second = asPerson('li_ming')
  const task = await second.task()
  const targets = await second.get<Row[]>(`/actTask/getBackList/${task.procInstId}`)
  // The applicant comes first, followed by the earlier node; the node the task is at now is not
  // offered.
  expect(targets.map(({ key }) => key)).toEqual(['-1', 'workHighForm2'])

  // An unknown target is refused and leaves the task open, since the same task is sent back
  // successfully in the next step.
  expect(await second.reject(task, '-8')).toBe(false)
  expect(await second.reject(task, 'workHighForm2')).toBe(true)
  const again = await guardian.task()
  // The process stays the same after a return, and owner names the person who sent the task back.
  expect(again).toMatchObject({ procInstId: task.procInstId, owner: '李明' })
  expect(await guardian.reject(again, '-1')).toBe(true)

  const mine = await me.task()
  expect(mine.routeName).toMatch(/workHighForm1$/)
  expect(await me.application()).toMatchObject({ status: 1, result: 3 })
  // Sending again with an assignee hands the first node to that person instead of the guardian
  // saved in the form, yet within the same process.
  expect(await me.post('/actBusiness/applyPhone', { id: mine.id, assignees: 'jiangtao' })).toBe(
    true,
  )
  expect(await asPerson('jiangtao').task()).toMatchObject({ procInstId: task.procInstId })
})

// Unlike a return, a withdrawal ends the process: the old task can no longer be passed, and
// sending again opens a process with another id.
it('can be withdrawn, changed and sent again, and then starts anew', async () => {
  const { me, id, record } = await applied()
  const guardian = asPerson('zhaolei')
  const task = await guardian.task()
  // The comma at the end and the height of 0 are deliberate edge cases: the list must still be
  // read, and 0 must be kept as a value and not taken for an empty field.
  const change = { ...record, filedNames: 'content,height,', content: '改为更换灯具', height: 0 }
  // The same change is refused while the permit is under way and accepted after the withdrawal.
  expect(await me.post('/actBusiness/editFormPhone', change)).toBe(false)
  expect(await guardian.post('/actBusiness/cancelPhone', { id })).toBe(false)
  expect(await me.post('/actBusiness/cancelPhone', { id, reason: '' })).toBe(true)
  expect(await me.application()).toMatchObject({ status: 3, result: 0 })
  expect(await guardian.pass(task)).toBe(false)

  expect(await me.post('/actBusiness/editFormPhone', change)).toBe(true)
  expect(await me.get('/actBusiness/getForm', record)).toMatchObject({
    ...{ content: '改为更换灯具', height: 0, guardianPersonRealName: '赵磊' },
  })
  expect(await me.post('/actBusiness/applyPhone', { id })).toBe(true)
  expect((await guardian.task()).procInstId).not.toBe(task.procInstId)
})

// Each refusal differs from an allowed call in one respect, such as the table, a field, the person
// or the moment. The guardian's pass near the end succeeds, which shows that the refused calls
// before it did not use up his task.
it('takes nothing from the wrong hands, for unknown names or twice', async () => {
  const { me, id, record } = await applied()
  const [guardian, stranger] = [asPerson('zhaolei'), asPerson('shentao')]
  const task = await guardian.task()
  const edit = (changes: object) =>
    guardian.post('/actBusiness/editFormPhone', { ...record, ...changes })
  const opinion = { ...record, field: 'safety_opinion', comment: '同意' }

  expect(await edit({ tableName: 'sys_user', filedNames: 'password' })).toBe(false)
  expect(await edit({ filedNames: 'safetyMeasures,createByDept' })).toBe(false)
  // The extra field is sent without being named in filedNames.
  expect(await edit({ filedNames: 'safetyMeasures', sectionLeaderPerson: 'liuyang' })).toBe(false)
  expect(await edit({ filedNames: 'content', content: '别的作业' })).toBe(false)
  expect(await edit({ filedNames: 'safetyOpinion', safetyOpinion: '同意' })).toBe(false)
  expect(await guardian.post('/actTask/updateOpinion', opinion)).toBe(false)
  expect(await stranger.pass(task)).toBe(false)
  expect(await stranger.reject(task, '-1')).toBe(false)
  // The permit has already been sent, so the applicant cannot send it a second time.
  expect(await me.post('/actBusiness/applyPhone', { id })).toBe(false)
  expect(await guardian.pass(task)).toBe(true)
  expect(await guardian.pass(task)).toBe(false)
  expect(await guardian.reject(task, '-1')).toBe(false)
})

describe('what is drawn', () => {
  // A plain fetch without a sign-in, as these pages are served by address alone.
  const open = async (path: string) => (await fetch(started.url + path)).text()

  it('prints what people wrote as text, never as markup', async () => {
    const { record } = await applied(workAtHeight, { content: '<img src=x onerror=alert(1)>' })
    const sheet = await open(`/qorvel/view/${workAtHeight.report.id}?id=${record.tableId}`)
    expect(sheet).toContain('&lt;img src=x onerror=alert(1)&gt;')
    expect(sheet).not.toContain('<img')
  })

  // The approver first refuses with a written opinion and later passes without writing a new one.
  // The sheet must then show 通过 beside his name and no longer the words of the refusal.
  it('prints who approved without a word, not what he said before', async () => {
    const { record } = await applied(electricalConnection)
    const [guardian, approver] = [asPerson('zhaolei'), asPerson('liuyang')]
    await guardian.pass(await guardian.task())
    const task = await approver.task()
    expect(await approver.reject(task, 'electricalConnectForm2')).toBe(true)
    const opinion = { ...record, field: task.opinion, comment: '电缆没有架空' }
    expect(await approver.post('/actTask/updateOpinion', opinion)).toBe(true)
    const sheet = () => open(`/qorvel/view/${electricalConnection.report.id}?id=${record.tableId}`)
    expect(await sheet()).toContain('<dd>电缆没有架空<small>刘洋')

    await guardian.pass(await guardian.task())
    expect(await approver.pass(await approver.task())).toBe(true)
    expect(await sheet()).toContain('<dd>通过<small>刘洋')
  })

  it('marks the present node', async () => {
    const { me } = await applied()
    const { procInstId } = await me.application()
    const picture = `/activiti/models/getHighlightImg/${procInstId}?time=1`
    expect(await open(picture)).toContain('<title>当前环节：监护人确认</title>')
  })
})

it('starts with something to see for everybody, and permits in every state', async () => {
  // Gathers kind, status and result as one text, so the set's size counts the different
  // combinations.
  const states = new Set<string>()
  for (const { username } of started.plant.people) {
    const me = asPerson(username)
    const lists = ['/actBusiness/listData', '/actTask/todoList', '/actTask/doneList']
    // The large page size matters: the states are read from the records, and those on a second
    // page would be missed.
    const [applications, ...tasks] = await Promise.all(
      lists.map((path) => me.get<Rows>(path, { pageSize: '200' })),
    )
    for (const { tableName, status, result } of applications!.records)
      states.add(`${tableName} ${status}/${result}`)
    // The username is compared along with the flag only so that a failure tells whose lists are
    // empty.
    expect([username, applications!.total + tasks[0]!.total + tasks[1]!.total > 0]).toEqual([
      ...[username, true],
    ])
  }
  // Each kind must show exactly these five states, so two kinds would need ten entries. A missing
  // state and an unexpected extra one both change the size.
  expect(states.size).toBe(kinds.length * ['0/0', '1/1', '1/3', '2/2', '3/0'].length)
})
