/*
 * Serves drills and responses with the same handlers, which differ only in their requests and
 * plans. Each plan is split at the start into one part per participant, and the lists are filtered
 * from these parts. Marking a part changes it in memory and writes to the log of the plan it
 * shares with the others.
 */
import { drills, responses } from '../src/emergency/requests.ts'
import { dateTime } from './dates.ts'
import { practiceDrills, practiceResponses, type Plan } from './emergency/plans.ts'
import { ok, refuse, type Plant } from './plant.ts'

/** One person's part in a plan. */
interface Part {
  id: string
  plan: Plan
  userId: string
  done: boolean
}

/** Drills and responses: whoever takes part marks his own part as carried out. */
export function emergency(plant: Plant): void {
  serve(plant, drills, practiceDrills())
  serve(plant, responses, practiceResponses())
}

function serve(plant: Plant, requests: typeof drills | typeof responses, plans: Plan[]): void {
  const { planId, listPlans, readSteps, readLog, markAsExecuted } = requests
  // Without units everybody takes part; with them, whoever works within one of them. The parts of
  // a closed plan start as done.
  const parts = plans.flatMap((plan) =>
    plant.people
      .filter(({ departId }) => plan.units?.some((unit) => plant.within(departId, unit)) ?? true)
      .map(({ id }): Part => ({ id: plan.id + id, plan, userId: id, done: plan.closed })),
  )
  const find = (id: string) => plans.find((plan) => plan.id === id) ?? refuse('预案不存在')

  plant.get(listPlans, (call) => {
    call.mine()
    const type = call.number('type')
    if (type !== 1 && type !== 2) refuse('参数 type 格式错误')
    // Type 2 asks for done parts and type 1 for the rest. Times compare correctly as text, since
    // they run from year to second with fixed widths.
    const found = parts
      .filter((part) => part.userId === call.me.id && part.done === (type === 2))
      .sort((one, other) => other.plan.time.localeCompare(one.plan.time))
    return ok(
      call.page(found).map(({ id, plan }) => ({
        id,
        [planId]: plan.id,
        nodeType: plan.name || null,
        subNodeInfo: plan.info || null,
        operateTime: plan.time,
      })),
    )
  })

  plant.get(readSteps, (call) =>
    ok(find(call.text(planId)).steps.map((step, index) => ({ indexN: index + 1, step }))),
  )

  plant.get(readLog, (call) => ok(find(call.text(planId)).log))

  plant.put(markAsExecuted, (call) => {
    const id = call.text('id')
    const part = parts.find((one) => one.id === id) ?? refuse('预案记录不存在')
    // All checks come before the first change, so a refused call leaves part and log as they were.
    if (part.userId !== call.me.id) refuse('无权操作他人的数据')
    if (call.number('result') !== 2) refuse('执行结果不存在')
    part.done = true
    const nodeType = `${call.me.realname}已执行`
    // Marked once more, it says what came last.
    const others = part.plan.log.filter((entry) => entry.nodeType !== nodeType)
    const entry = { operateAt: dateTime(), nodeType, subNodeInfo: call.optional('comment') }
    part.plan.log = [...others, entry]
    return ok(null)
  })
}
