// @vitest-environment node
import { afterEach, beforeEach, expect, test } from 'vitest'
import { startPlant, type StartedPlant } from './start.ts'
import { signIn } from './testClient.ts'

let started: StartedPlant
// The tests below add logs, which changes the rounds, so each starts and closes a plant.
beforeEach(async () => (started = await startPlant()))
afterEach(() => started.close())

interface Task {
  riskId: string
  taskId: string
  logId: string
}
interface Point {
  controls: { fxgkcsid: string }[]
}

/** The log of a round at which the first check showed `xjresult`, and all others were well. */
async function logAt(me: ReturnType<typeof signIn>, id: string, xjresult = 0) {
  // The ids are read from the place itself because a log must name the same checks in the same
  // order.
  const { controls } = (await me.get<Point>('/dp/dpRiskList/queryRiskById', { id })).result
  // Results of 2 and 3 count as a danger, 0 and 1 do not. Only the first check can differ from 0,
  // so there is at most one.
  const found = xjresult > 1 ? 1 : 0
  return {
    id,
    xjreslist: controls.map(({ fxgkcsid }, index) => ({
      fxgkcsid,
      xjresult: index ? 0 : xjresult,
    })),
    yhnum: { hasyhnum: found, noyhnum: controls.length - found },
    yjstimgaa: [...started.plant.files.keys()][0],
  }
}

test('a task is fulfilled once, by its own officer, with every check of its place', async () => {
  const [officer, other] = ['zhangwei', 'li_ming'].map((name) => signIn(started, name))
  const tasks = async (xjstate: number) =>
    (await officer!.get<Task[]>('/dp/dpRiskPatrolTask/getTaskByUserId', { xjstate })).result
  const open = async () =>
    (await officer!.get<object>('/dp/dpDangerList/getUserTaskInfo')).result as {
      not_patrol_num: number
    }
  const add = '/dp/dpRiskPatrolLog/addOneLog'
  // Open tasks come with the earliest end first, so this is the one that is due soonest.
  const [task] = await tasks(1)
  const before = (await open()).not_patrol_num
  // A first result of 3 makes this a log with one danger, which the counts sent along and
  // `dangerNum` further down must show.
  const log = { ...(await logAt(officer!, task!.riskId, 3)), taskid: task!.taskId }

  // Each of these spoils one thing in a log that is otherwise right: the sender, the place, the
  // checks, the counts or the photo. FX1016 exists, but its checks have other ids, so it is
  // refused before the task is even looked up. No refusal may use up the task, since the right log
  // must still succeed afterwards.
  for (const [who, wrong] of [
    [other, log],
    [officer, { ...log, id: 'FX9' }],
    [officer, { ...log, id: 'FX1016' }],
    [officer, { ...log, xjreslist: log.xjreslist.slice(1) }],
    [officer, { ...log, yhnum: { hasyhnum: 0, noyhnum: log.xjreslist.length } }],
    [officer, { ...log, yjstimgaa: '' }],
  ] as const)
    expect(await who!.post(add, wrong)).toMatchObject({ success: false })

  expect(await officer!.post(add, log)).toMatchObject({ success: true })
  // A named task that already has its log is refused; it does not turn into an extra round as a
  // scan would.
  expect(await officer!.post(add, log)).toMatchObject({ success: false })
  expect((await open()).not_patrol_num).toBe(before - 1)
  // Finished tasks come newest first, so the log just sent is expected at the head.
  const [done] = await tasks(2)
  expect(done).toMatchObject({ taskId: task!.taskId })
  const id = done!.logId
  expect(await officer!.get('/dp/dpRiskPatrolLog/queryById', { id })).toMatchObject({
    result: {
      dangerNum: 1,
      patrolOfficer: '张伟',
      controlContent: log.xjreslist.map(({ xjresult }) => ({ xjresult })),
    },
  })
})

test('a scanned place fulfils the task that is due there, else it is a round of its own', async () => {
  const me = signIn(started, 'tianxiaoyu')
  const [year, month] = [new Date().getFullYear(), new Date().getMonth() + 1]
  // The word is part of the name of FX1017, so the first row holds that place's figures for this
  // month.
  const figures = async () =>
    (
      await me.get<{ task: number; patrolledTask: number }[]>(
        '/dp/dpRiskPatrolTask/getDepartTaskByUserId',
        { year, month, queryParam: '洗眼器' },
      )
    ).result[0]!
  const { task, patrolledTask } = await figures()
  const log = { ...(await logAt(me, 'FX1017')), taskid: 'scan' }
  await me.post('/dp/dpRiskPatrolLog/addOneLog', log)
  // The first scan fills the round that was open, so the number of tasks stays the same. The
  // second finds none open and adds a round, so both figures grow. This needs exactly one open
  // round of this officer at the place beforehand.
  expect(await figures()).toMatchObject({ task, patrolledTask: patrolledTask + 1 })
  await me.post('/dp/dpRiskPatrolLog/addOneLog', log)
  expect(await figures()).toMatchObject({ task: task + 1, patrolledTask: patrolledTask + 2 })
})

test('the figures of a month agree with each other', async () => {
  const boss = signIn(started, 'fanyulan')
  const thisMonth = { year: new Date().getFullYear(), month: new Date().getMonth() + 1 }
  const get = async (path: string, query = {}) =>
    (await boss.get<never>(`/dp/${path}`, query)).result
  type Figures = Record<string, number>
  const whole: Figures = await get('dpRiskPatrolTask/getTaskOverallByUserId', thisMonth)
  // The three pages together must hold every place this user sees, or the sums below fall short of
  // the whole.
  const pages = [1, 2, 3].map((pageNo): Promise<Figures[]> =>
    get('dpRiskPatrolTask/getDepartTaskByUserId', { ...thisMonth, pageNo }),
  )
  const risks = (await Promise.all(pages)).flat()
  const counts: { total: number; records: { count: number }[] } =
    await get('dpRiskList/getRiskCount')
  const sum = (field: string) => risks.reduce((total, risk) => total + risk[field]!, 0)
  // The totals of the month are counted over all rounds at once, the rows place by place. Both
  // must come to the same numbers.
  expect([sum('task'), sum('patrolledTask'), sum('waitingTask'), sum('overdueTask')]).toEqual([
    whole.taskCount,
    whole.patrolledCount,
    whole.waitingPatrolled,
    whole.overdueCount,
  ])
  expect(counts.total).toBe(risks.length)
  expect(counts.records.reduce((total, { count }) => total + count, 0)).toBe(risks.length)
})
