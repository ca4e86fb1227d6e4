/*
 * Answers the requests about risk points, patrol rounds and their logs, from one list of rounds
 * held in memory. The reading handlers filter that list by officer, place or month and shape the
 * result. Sending a log first checks everything in it, then finds or adds a round and attaches the
 * log to it. A round is open as long as it has no log, and `stateOf` sorts rounds into patrolled,
 * waiting and overdue when they are counted or listed. `refuse` ends a call, so the code after it
 * can rely on what was checked.
 */
import {
  addLog,
  countRisks,
  countRounds,
  listRisks,
  listRounds,
  listTasks,
  readLog,
  readPlan,
  readRisk,
} from '../src/patrol/requests.ts'
import { dateAgo, dateTime } from './dates.ts'
import { storedPath, storedPhotos } from './files.ts'
import { codeSheet } from './patrol/codeSheet.ts'
import { maps } from './patrol/maps.ts'
import { findRisk, levelNames, risks, type Risk } from './patrol/risks.ts'
import { practiceRounds, stateOf, type PatrolLog, type Round } from './patrol/rounds.ts'
import type { Person } from './people.ts'
import { percentage } from './percentage.ts'
import { ok, refuse, type Call, type Plant } from './plant.ts'

export const codesPath = '/codes'

/** Risk points, the rounds that are due at them, and the logs of those that were made. */
export function patrol(plant: Plant): void {
  // The handlers below share this array, so a log that is added shows at once in the tasks,
  // counters and monthly figures.
  const rounds = practiceRounds(plant.dangers)
  plant.storeDrawings(maps)

  plant.app.get(codesPath, async (context) => context.html(await codeSheet()))

  // Counts open rounds of any month, overdue ones included.
  plant.counters.not_patrol_num = ({ username }) =>
    rounds.filter(({ officer, log }) => officer === username && !log).length

  plant.get(readRisk, (call) => {
    const { controls, level, ...risk } = riskOf(call, 'id')
    const { name, position, dispict, result } = risk
    return ok({ risk: { name, position, dispict, level: levelNames[level], result }, controls })
  })

  plant.get(countRisks, (call) => {
    call.mine()
    const seen = overseenBy(call.me)
    // Runs from the highest level to the lowest; a level without places is still listed, with a
    // count of 0.
    const records = (['3', '2', '1', '0'] as const).map((level) => ({
      level: levelNames[level],
      count: seen.filter((risk) => risk.level === level).length,
    }))
    return ok({ records, total: seen.length, time: dateTime() })
  })

  plant.get(readPlan, (call) => {
    const { name, staff, every } = riskOf(call, 'riskId')
    return ok({
      riskName: name,
      officer: staff.map((one) => plant.nameOf(one)).join('、'),
      plan: every === 1 ? '每天一次' : `每${every}天一次`,
      personCount: staff.length,
    })
  })

  plant.get(listTasks, (call) => {
    call.mine()
    const state = call.text('xjstate')
    if (state !== '1' && state !== '2') refuse('巡检状态不存在')
    // `filter` makes a new array, so the sorting below does not disturb the order of `rounds`.
    const mine = rounds.filter(({ officer }) => officer === call.me.username)
    const rows =
      state === '1'
        ? mine.filter(({ log }) => !log).sort((one, other) => one.end.localeCompare(other.end))
        : newestFirst(mine.filter(({ log }) => log))
    return ok(
      call.page(rows).map(({ id, risk, log, start, end }) => ({
        riskId: risk.id,
        taskId: id,
        logId: log?.id ?? '',
        leveleng: risk.level,
        riskName: risk.name,
        dispict: risk.dispict,
        task_start_time: start,
        task_end_time: end,
        patrol_time: log?.time ?? '',
      })),
    )
  })

  plant.get(countRounds, (call) => {
    call.mine()
    const seen = overseenBy(call.me)
    // A round belongs to the month in which it starts, even if it ends or is patrolled in the next
    // one. `seen.includes` compares objects, so a round must hold the very `Risk` from `risks` and
    // not a copy.
    const { total, patrolled, waiting, overdue } = count(
      rounds.filter(({ risk, start }) => seen.includes(risk) && start.startsWith(monthOf(call))),
    )
    return ok({
      taskCount: total,
      patrolledCount: patrolled,
      patrolledRatio: percentage(patrolled, total),
      waitingPatrolled: waiting,
      overdueCount: overdue,
      overdueRatio: percentage(overdue, total),
    })
  })

  plant.get(listRisks, (call) => {
    call.mine()
    const level = call.optional('riskLevel')
    if (level && !(level in levelNames)) refuse('风险等级不存在')
    const word = call.optional('queryParam')
    const month = monthOf(call)
    // The word may occur in the name of the place, of its first officer or of its department. An
    // empty word matches everything, and a department that is not found simply does not match.
    const found = overseenBy(call.me).filter(
      (risk) =>
        (!level || risk.level === level) &&
        [risk.name, plant.nameOf(risk.staff[0]!), plant.department(risk.departId)?.name].some(
          (text) => text?.includes(word),
        ),
    )
    // Paging comes first, so the figures are worked out only for the places on the page.
    return ok(call.page(found).map((risk) => monthFigures(risk, month)))
  })

  plant.get(listRounds, (call) => {
    const risk = riskOf(call, 'riskId')
    const word = call.optional('officer')
    const found = newestFirst(
      rounds.filter((round) => round.risk === risk && plant.nameOf(round.officer).includes(word)),
    )
    // Each state is paged by itself with the same page request: page 2 holds the second page of
    // patrolled, of waiting and of overdue rounds.
    const entries = (state: ReturnType<typeof stateOf>) =>
      call
        .page(found.filter((round) => stateOf(round) === state))
        .map(({ officer, log, start, end }) => ({
          officer: plant.nameOf(officer),
          patrolTime: log?.time ?? '',
          startTime: start,
          endTime: end,
        }))
    return ok({
      patrolled: entries('patrolled'),
      waiting: entries('waiting'),
      overdue: entries('overdue'),
    })
  })

  plant.post(addLog, (call) => {
    call.mine()
    const risk = riskOf(call, 'id')
    // All of this must be read before `openRound` is called. That function may add a round, and a
    // refusal after it would leave behind an extra round without a log.
    const filled = {
      time: dateTime(),
      results: resultsOf(call, risk),
      words: call.optional('xjqingk'),
      photos: storedPhotos(plant, call, 'yjstimg') || refuse('请上传巡检照片'),
      signature: storedPath(plant, call.optional('signimgaa')),
    }
    const round = openRound(call, risk)
    // Setting the log is what fulfils the round. Its id is the round's id with an L in front, so
    // it is as unique as the round's, and `readLog` finds the round by it.
    round.log = { id: `L${round.id}`, ...filled }
    return ok(null)
  })

  plant.get(readLog, (call) => {
    const id = call.text('id')
    const round = rounds.find(({ log }) => log?.id === id)
    if (!round?.log) refuse('巡检记录不存在')
    const { risk, log } = round
    // Results above 1 are dangers: 3, 0, 2, 1 give a `dangerNum` of 2.
    return ok({
      riskName: risk.name,
      riskDispict: risk.dispict,
      patrolClass: levelNames[risk.level],
      dangerNum: log.results.filter(({ xjresult }) => xjresult > 1).length,
      imgs: log.photos,
      controlContent: log.results.map(({ content, reason, fxradio, xjresult }) => ({
        info: content,
        reason,
        fxradio,
        xjresult,
      })),
      inspectorsSignature: log.signature,
      task_start_time: round.start,
      task_end_time: round.end,
      patrolTime: log.time,
      patrolInfo: log.words,
      patrolOfficer: plant.nameOf(round.officer),
    })
  })

  /** The round that a log fulfils: the named one, or after a scan the one that is due next, else one of its own. */
  function openRound(call: Call, risk: Risk): Round {
    const { username } = call.me
    const taskId = call.optional('taskid')
    // A named task is either accepted or refused; it never falls through to another round. It must
    // belong to the place, be this officer's and still lack a log.
    if (taskId && taskId !== 'scan') {
      const round = rounds.find(({ id }) => id === taskId) ?? refuse('巡检任务不存在')
      if (round.risk !== risk) refuse('巡检任务与风险点不符')
      if (round.officer !== username) refuse('该任务由他人巡检')
      if (round.log) refuse('该任务已巡检')
      return round
    }
    // Overdue rounds count as well, because only the missing log matters. With the earliest end
    // first, a scan settles the oldest arrears before later rounds.
    const due = rounds
      .filter((round) => round.risk === risk && round.officer === username && !round.log)
      .sort((one, other) => one.end.localeCompare(other.end))
    if (due[0]) return due[0]
    const now = dateTime()
    // Starting and ending now puts the round into the current month's figures. The time in
    // milliseconds sets it apart from other extra rounds at the place.
    const extra = { id: `${risk.id}-${Date.now()}`, risk, officer: username, start: now, end: now }
    // The list and the caller hold the same object, so the log that the caller sets next appears
    // in the list too.
    rounds.push(extra)
    return extra
  }

  /** Every check of the place must have been sent, in its order. */
  function resultsOf(call: Call, { controls }: Risk): PatrolLog['results'] {
    // Anything but an array becomes an empty list, which the comparison of lengths then refuses.
    const rows = Array.isArray(call.sent.xjreslist) ? (call.sent.xjreslist as unknown[]) : []
    if (rows.length !== controls.length) refuse('管控措施不完整')
    const results = controls.map((control, index) => {
      // `Object` turns null or a missing row into an empty object, so it is refused for its id and
      // does not throw.
      const row = Object(rows[index]) as Record<'fxgkcsid' | 'fxradio' | 'xjresult', unknown>
      if (row.fxgkcsid !== control.fxgkcsid) refuse('管控措施与风险点不符')
      // Only the numbers 0 to 3 pass; the text "1" does not. As 0 is a proper result, the test
      // below must be `??`, since `||` would refuse it.
      const xjresult = [0, 1, 2, 3].find((code) => code === row.xjresult)
      return {
        ...control,
        fxradio: row.fxradio === true,
        xjresult: xjresult ?? refuse('巡检结果不存在'),
      }
    })
    // The sender's counts must agree with the results. For 3, 0, 1, 2 they have to be 2 with a
    // danger and 2 without.
    const found = results.filter(({ xjresult }) => xjresult > 1).length
    const counts = Object(call.sent.yhnum) as { hasyhnum?: unknown; noyhnum?: unknown }
    if (counts.hasyhnum !== found || counts.noyhnum !== results.length - found)
      refuse('隐患数量不符')
    return results
  }

  function monthFigures(risk: Risk, month: string) {
    const tasks = count(rounds.filter((one) => one.risk === risk && one.start.startsWith(month)))
    // Dangers go by the month they were found in, whatever has become of them since.
    const found = plant.dangers.filter(
      ({ riskId, findTime }) => riskId === risk.id && findTime.startsWith(month),
    )
    // State 1 counts as open and every other state as mended.
    const open = found.filter(({ state }) => state === '1')
    const today = dateAgo(0)
    // A danger that is due today is not late yet, and one without a closing date never is.
    const late = open.filter(
      ({ rectifyCloseTime }) => rectifyCloseTime && rectifyCloseTime < today,
    ).length
    // The three parts add up to all that were found: of 5 dangers with 3 open and 1 of those late,
    // 2 are mended, 2 waiting and 1 overdue.
    const [mended, waiting] = [found.length - open.length, open.length - late]
    return {
      riskId: risk.id,
      name: risk.name,
      officer: plant.nameOf(risk.staff[0]!),
      task: tasks.total,
      patrolledTask: tasks.patrolled,
      patrolledTaskRatio: percentage(tasks.patrolled, tasks.total),
      waitingTask: tasks.waiting,
      waitingTaskRatio: percentage(tasks.waiting, tasks.total),
      overdueTask: tasks.overdue,
      overdueTaskRatio: percentage(tasks.overdue, tasks.total),
      danger: found.length,
      rectifiedDanger: mended,
      rectifiedDangerRatio: percentage(mended, found.length),
      waitingDanger: waiting,
      waitingDangerRatio: percentage(waiting, found.length),
      overdueDanger: late,
      overdueDangerRatio: percentage(late, found.length),
    }
  }

  /** The leaders and the safety department see every place, others those of their own workshop and rounds. */
  function overseenBy({ username, departId }: Person): Risk[] {
    const unit = plant.workshopOf(departId)
    // This hands out the shared array itself, so callers must filter or map it and never sort or
    // change it in place.
    if (['10', '20'].includes(unit)) return risks
    return risks.filter(
      (risk) => plant.workshopOf(risk.departId) === unit || risk.staff.includes(username),
    )
  }
}

/**
 * Gives the shared object from `risks`, which the comparisons with `round.risk` depend on.
 */
const riskOf = (call: Call, name: string) => findRisk(call.text(name)) ?? refuse('风险点不存在')

/** "2026-07" of the year and month that were asked for. */
const monthOf = (call: Call) =>
  `${call.number('year')}-${String(call.number('month')).padStart(2, '0')}`

/**
 * Sorts the given array in place, so pass it a filtered copy and not the shared list. A round
 * without a log is placed by its start.
 */
const newestFirst = (rounds: Round[]) =>
  rounds.sort((one, other) =>
    (other.log?.time ?? other.start).localeCompare(one.log?.time ?? one.start),
  )

function count(rounds: Round[]) {
  // One moment for all rounds, so that none changes its state while they are being counted.
  const now = dateTime()
  const states = rounds.map((round) => stateOf(round, now))
  const of = (state: (typeof states)[number]) => states.filter((one) => one === state).length
  return {
    total: rounds.length,
    patrolled: of('patrolled'),
    waiting: of('waiting'),
    overdue: of('overdue'),
  }
}
