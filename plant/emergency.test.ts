// @vitest-environment node
import { afterEach, beforeEach, expect, test } from 'vitest'
import { startPlant, type StartedPlant } from './start.ts'
import { signIn } from './testClient.ts'

let started: StartedPlant
beforeEach(async () => (started = await startPlant()))
afterEach(() => started.close())

test.each([
  ['Drill', 'drillId'],
  ['Accident', 'accidentId'],
])('everybody marks his own part of a plan, and all read it in its log', async (kind, key) => {
  // Both kinds of plan have the same paths and fields but for this one word, so the table runs the
  // test once for each.
  const log = `/emer/emer${kind}PlanLog`
  const operator = signIn(started, 'tianxiaoyu')
  const guard = signIn(started, 'zhaolei')
  // Type 1 lists the parts not yet marked as done, those of the latest plan first.
  const waiting = async ({ get }: typeof operator) =>
    (await get<Record<string, string>[]>(`${log}/get${kind}PlanLogList`, { type: 1 })).result
  // The body is spread last, so a case can replace the valid result or comment.
  const mark = ({ put }: typeof operator, body: object) =>
    put(`${log}/edit`, { result: 2, comment: '已堵漏', ...body })

  const [part] = await waiting(operator)
  const others = await waiting(guard)
  expect(others[0]![key]).toBe(part![key])
  // Another person's part, an unknown id and a wrong result are refused in turn.
  expect(await mark(operator, { id: others[0]!.id })).toMatchObject({ success: false })
  expect(await mark(operator, { id: '' })).toMatchObject({ success: false })
  expect(await mark(operator, { id: part!.id, result: 1 })).toMatchObject({ success: false })
  expect(await mark(operator, { id: part!.id, comment: '' })).toMatchObject({ success: true })
  // Marking again replaces the empty comment, so the log below must show the second one.
  expect(await mark(operator, { id: part!.id })).toMatchObject({ success: true })

  expect(await waiting(operator)).not.toContainEqual(part)
  expect(await waiting(guard)).toEqual(others)
  const { result } = await guard.get(`${log}/get${kind}Log`, { [key]: part![key] })
  expect(result).toContainEqual({
    operateAt: expect.stringMatching(/^\d{4}-\d\d-\d\d /),
    nodeType: '田小雨已执行',
    subNodeInfo: '已堵漏',
  })
})
