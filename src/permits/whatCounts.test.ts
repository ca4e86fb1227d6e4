/*
 * Tells `sortOut` short stories of who handled a permit and checks which stored entries still
 * count for the next reader. `historyOf` turns a story into history steps; `sortOut` answers with
 * `current`, which is laid over the permit, and `former`, which holds what was set aside. The
 * first suite runs for every loaded kind, the later tables for `confinedSpace` alone, with
 * readings and opinions.
 */
import { describe, expect, it } from 'vitest'
import { isRead, readAnalyses, readMeasures, writeMeasures } from './codecs'
import type { Values } from './field'
import type { PermitRole } from './kind'
import { loadKinds } from './kinds'
import { confinedSpace } from './kinds/confinedSpace'
import type { HistoryStep } from './requests'
import { keepSent } from './deciding/sentFor'
import { sortOut } from './whatCounts'

/** One step an hour from eight on, as the server tells them: the newest first. */
function historyOf(story: string): HistoryStep[] {
  const steps = story.split(', ').map((line, hour) => {
    // A line reads "node:username verb comment". Without a username the node's name serves as one,
    // and the comment can be only one word because the line is split at spaces.
    const [node, does, comment = '同意'] = line.split(' ')
    const [name, username = name] = node!.split(':')
    // Each step begins when the one before it ends: the first runs from 07:00 to 08:00, the second
    // from 08:00 to 09:00. The times of the readings further down rest on this.
    const [createTime, endTime] = [7, 8].map(
      (begun) => `2026-03-07 ${String(begun + hour).padStart(2, '0')}:00:00`,
    )
    const ended = { endTime, comment, deleteReason: does === 'rejects' ? '驳回' : '通过' }
    // "has" leaves the task open, without end, comment or reason; every verb but "rejects" and
    // "has" ends it as "通过".
    return { name, assignees: [{ username }], createTime, ...(does === 'has' ? {} : ended) }
  })
  return steps.reverse()
}

/**
 * One ticked row for each name, so "old guardian" means two measures, ticked by two people.
 */
const ticksOf = (people: string) =>
  writeMeasures(people.split(' ').map((name) => ({ personid: name, personname: '', option: true })))
/**
 * Gives the names back in the same form, skipping rows that cannot be read or are not ticked.
 */
const tickedBy = (list: unknown) =>
  readMeasures(list, 2)
    .flatMap((row) => (isRead(row) && row.option ? row.personid : []))
    .join(' ')

/**
 * Awaited at the top level because `describe.each` needs its table while the tests are being
 * collected.
 */
const kinds = (await loadKinds()).map((kind) => [kind.name, kind] as const)
const taskOf = (kind = confinedSpace, role: PermitRole) =>
  kind.tasks.find((task) => task.role === role)

describe.each(kinds)('%s', (_, kind) => {
  const stored: Values = {
    ...{ applicantPerson: 'applicant', workerPerson: 'applicant', content: '清罐' },
    ...{ discloserPerson: 'li,', discloserPersonRealName: '李明,' },
  }

  // A new sending by the applicant voids the ticks from before it, whereas a reject straight back
  // to the guardian keeps them. In the fourth story "old" passed as guardian in the earlier round,
  // so his tick goes and that of "named" stays. In the last one the applicant's username passes at
  // another node, "head", which is no new sending.
  it.each<[what: string, role: PermitRole, story: string, ticks: string, count: string]>([
    ['of a withdrawn process', 'jhr1', 'applicant sends, guardian has', 'old guardian', ''],
    [
      'of a job that was changed since',
      'jhr1',
      'applicant sends, guardian passes, chief rejects, applicant sends, guardian has',
      ...(['old guardian', ''] as const),
    ],
    [
      'of a job that a later hand has sent back',
      'jhr1',
      'applicant sends, guardian passes, chief rejects, guardian has',
      ...(['guardian named', 'guardian named'] as const),
    ],
    [
      'that another app has carried over',
      'zst',
      'applicant sends, guardian:old passes, chief rejects, applicant sends, guardian passes, chief has',
      ...(['old named', 'named'] as const),
    ],
    [
      'beside which the guardian has named others',
      'zst',
      'applicant sends, guardian passes, chief rejects, applicant sends, guardian passes, officer has',
      ...(['applicant chief', 'applicant chief'] as const),
    ],
    [
      'before an applicant who also approves',
      'zst',
      'applicant sends, guardian passes, head:applicant passes, chief rejects, head:applicant passes, chief has',
      ...(['guardian named', 'guardian named'] as const),
    ],
  ])('ticks %s', (_, role, story, ticks, count) => {
    const permit = { ...stored, safetyMeasures: ticksOf(ticks) }
    const known = { kind, task: taskOf(kind, role), steps: historyOf(story) }
    const { current, former } = sortOut(permit, known)
    // Where `current` names no measures, the stored ones stand, so the permit lies beneath it.
    expect(tickedBy({ ...permit, ...current }.safetyMeasures)).toBe(count)
    // What the job is about belongs to the application and is not set aside in any of these
    // stories.
    expect(former.content).toBeUndefined()
    // Who was briefed is known from the same hand.
    expect(({ ...permit, ...current } as Values).discloserPerson).toBe(count && 'li,')
    // The display names go to `former` together with the usernames, and only when no tick counts.
    expect(former.discloserPersonRealName).toBe(count ? undefined : '李明,')
  })

  it('somebody may have sent the permit for its applicant', () => {
    // The history knows the sender as "applicant", and here only `createBy` names him. His second
    // sending must still void the guardian's tick.
    const other = { applicantPerson: 'wang', workerPerson: 'wang', createBy: 'applicant' }
    const permit = { ...stored, ...other, safetyMeasures: ticksOf('guardian') }
    const steps = historyOf(
      'applicant sends, guardian passes, chief rejects, applicant sends, guardian has',
    )
    const { current } = sortOut(permit, { kind, task: taskOf(kind, 'jhr1'), steps })
    expect(tickedBy(current.safetyMeasures)).toBe('')
  })

  it('who comes back to his task finds what he has sent for it', () => {
    const sent = { safetyMeasures: ticksOf('guardian'), discloserPerson: 'li,' }
    const steps = historyOf('applicant sends, guardian has')
    // Kept under the same id that the query gives as `zypid`. Without it this story would void the
    // ticks, as in the first row above; an empty `current` means that the stored values stand.
    keepSent('77', sent)
    const known = { kind, task: taskOf(kind, 'jhr1'), steps, query: { zypid: '77' } }
    expect(sortOut({ ...stored, ...sent }, known).current).toEqual({})
  })

  // The stored name is set aside until the second guardian has passed since the sending. A reject
  // of his own does not count as naming; once he has passed, a later reject by the chief leaves
  // the name in place.
  it.each([
    ['applicant sends, guardian passes, second has', 'gao'],
    ['applicant sends, guardian passes, second rejects, guardian passes, second has', 'gao'],
    [
      'applicant sends, guardian passes, second passes, chief rejects, guardian passes, second has',
      undefined,
    ],
  ])('the second guardian names who answers for the place: %s', (story, before) => {
    const task = taskOf(kind, 'jhr2')
    // Not every kind has this task; for those the test ends here without checking anything.
    if (!task) return
    const permit = { ...stored, territorialOfficerPerson: 'gao' }
    const { former } = sortOut(permit, { kind, task, steps: historyOf(story) })
    expect(former.territorialOfficerPerson).toBe(before)
  })

  it('without a history the first hand finds nothing confirmed', () => {
    const permit = { ...stored, safetyMeasures: ticksOf('guardian') }
    // With no steps to go by, the first guardian starts with no ticks, while the later role sees
    // the permit as stored.
    const seenBy = (role: PermitRole) => sortOut(permit, { kind, task: taskOf(kind, role) })
    expect(tickedBy(seenBy('jhr1').current.safetyMeasures)).toBe('')
    expect(seenBy('zst').current).toEqual({})
  })
})

it.each([
  ['analyst has', [3]],
  ['analyst passes, chief has', [3, 4]],
])('readings count from when the permit was sent: %s', (story, count) => {
  // The second sending is the fourth step and ends at 11:00. Reading 1 is older, reading 2 falls
  // on that very minute and does not count, and reading 3 at 11:20 does.
  const sentAgain = 'applicant sends, analyst passes, chief rejects, applicant sends'
  const steps = historyOf(`${sentAgain}, ${story}`)
  // Rows without a time go by their analyst: row 4 counts once "analyst" has passed after the
  // sending, row 5 does not, since "guardian" passes in neither story.
  const analysis = [
    { id: 1, timet: '2026-03-07 09:30:00' },
    { id: 2, timet: '2026-03-07T11:00' },
    { id: 3, timet: '2026-03-07 11:20:00' },
    { id: 4, timet: '', analyzerid: 'analyst' },
    { id: 5, timet: '', analyzerid: 'guardian' },
  ]
  const text = analysis.map((row) => JSON.stringify(row)).join('^')
  const permit = { applicantPerson: 'applicant', analysis: text }
  const { current, former } = sortOut(permit, { kind: confinedSpace, steps })
  const ids = (list: unknown) => readAnalyses(list).map((row) => isRead(row) && row.id)
  expect(ids(current.analysis)).toEqual(count)
  // Together the two lists hold every row once, so that no reading gets lost.
  expect(ids(former.analysis)).toEqual([1, 2, 3, 4, 5].filter((id) => !count.includes(id)))
})

/**
 * Ends in the middle of a line: each use adds what the guardian does next.
 */
const sentAgain =
  'applicant sends, guardian passes, grid passes, officer rejects 通风不足, applicant sends, guardian'

// Only opinions from the present round that were given before the reader's own step count. When
// the head rejects back to the grid, neither the grid's old opinion nor the officer's remains;
// after the grid passes again, the officer finds only that one.
it.each<[reader: string, story: string, own: string | undefined, count: string]>([
  [
    'the officer',
    `${sentAgain} passes, grid passes, officer has`,
    'safety_officer_person_opinion',
    '网格',
  ],
  ['the next guardian', `${sentAgain} has`, undefined, ''],
  [
    'an approver who gets it back',
    'applicant sends, guardian passes, grid passes, officer passes, head rejects, grid has',
    ...(['safety_grid_leader_opinion', ''] as const),
  ],
  [
    'the one after him',
    'applicant sends, guardian passes, grid passes, officer passes, head rejects, grid passes, officer has',
    ...([undefined, '网格'] as const),
  ],
  [
    'the acceptor',
    'applicant sends, guardian passes, grid passes, officer passes 通风不足, acceptor has',
    ...([undefined, '网格 安全员'] as const),
  ],
])('%s reads the opinions that were given on the way to him', (_, story, opinion, count) => {
  // "先隔离" is said by nobody in the stories, and no reader is shown it.
  const permit = {
    ...{ applicantPerson: 'applicant', workshopLeaderOpinion: '先隔离' },
    ...{ safetyGridLeaderOpinion: '同意', safetyOfficerPersonOpinion: '通风不足' },
  }
  const { current } = sortOut(permit, {
    kind: confinedSpace,
    steps: historyOf(story),
    query: { opinion },
  })
  const left: Values = { ...permit, ...current }
  const names = {
    safetyGridLeaderOpinion: '网格',
    safetyOfficerPersonOpinion: '安全员',
    workshopLeaderOpinion: '车间',
  }
  // Names come out in the order of `names`, not of the story, and an opinion emptied by `current`
  // drops out.
  const given = Object.entries(names).flatMap(([key, name]) => (left[key] ? name : []))
  expect(given.join(' ')).toBe(count)
})
