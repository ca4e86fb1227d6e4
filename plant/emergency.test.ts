// @vitest-environment node
import { afterEach, beforeEach, expect, test } from 'vitest'
import { startPlant, type StartedPlant } from './start.ts'
import { signIn } from './testClient.ts'

let started: StartedPlant
beforeEach(async () => (started = await startPlant()))
afterEach(() => started.close())

interface PlanLog {
  id: string
  drillId: string
}

test('everybody marks his own part of a drill, once, and all read it in its log', async () => {
  const operator = signIn(started, 'tianxiaoyu')
  const guard = signIn(started, 'zhaolei')
  const waiting = async ({ get }: typeof operator) =>
    (await get<PlanLog[]>('/emer/emerDrillPlanLog/getDrillPlanLogList', { type: 1 })).result
  const mark = ({ put }: typeof operator, body: object) =>
    put('/emer/emerDrillPlanLog/edit', { result: 2, comment: '已堵漏', ...body })

  const [part] = await waiting(operator)
  const others = await waiting(guard)
  expect(others[0]!.drillId).toBe(part!.drillId)
  expect(await mark(operator, { id: others[0]!.id })).toMatchObject({ success: false })
  expect(await mark(operator, { id: '' })).toMatchObject({ success: false })
  expect(await mark(operator, { id: part!.id, result: 1 })).toMatchObject({ success: false })
  expect(await mark(operator, { id: part!.id })).toMatchObject({ success: true })
  expect(await mark(operator, { id: part!.id })).toMatchObject({ success: false })

  expect(await waiting(operator)).not.toContainEqual(part)
  expect(await waiting(guard)).toEqual(others)
  const { drillId } = part!
  const log = await guard.get('/emer/emerDrillPlanLog/getDrillLog', { drillId })
  expect(log.result).toContainEqual({
    operateAt: expect.stringMatching(/^\d{4}-\d\d-\d\d /),
    nodeType: '田小雨已执行',
    subNodeInfo: '已堵漏',
  })
})
