import { card, edit, notes, process, show, type PermitKind, type Section, type Task } from '../kind'
import type { KnownKind } from './index'

/** What a kind tells of the permit that its hands decide on. */
interface Permit {
  /** What is done, and where. */
  work: readonly string[]
  /** Who does it and who watches over it. */
  people: readonly string[]
  /** Who applied; the phone number stands here where a kind asks for one. */
  applicant?: readonly string[]
  /** What the guardians fill in beneath the measures. */
  values?: readonly string[]
  /** Guardians add no measure of their own, and the first finds the list beneath his decision. */
  fixedMeasures?: true
  opinions: readonly string[]
  /** How long a permit is valid, and what else matters before the work begins. */
  validity: Section
  /** What is special to a role's page. */
  differs?: { readonly [Role in Task['role'] | 'done']?: Partial<Task> }
}

/**
 * What every hand of every kind sees and does. All see first what is done, where, when and with which
 * hazards, who does it, who applied, and what was measured; then guardians and analyst find what they
 * are to fill in, approvers and acceptor what was confirmed and said.
 */
export function handling({ hands }: KnownKind, permit: Permit): Pick<PermitKind, 'tasks' | 'done'> {
  const { people, applicant = ['depart', 'applicantPerson', 'no'], values = [], validity } = permit
  const hasSecondGuardian = hands.includes('jhr2')
  const added = permit.fixedMeasures ? [] : ['otherSafetyMeasures', 'editor']
  const measures = ['safetyMeasures', ...added, ...values]

  const work = [
    show(...permit.work, 'startTime', 'endTime', 'riskIdentify'),
    show(...people),
    show('newPlant', ...applicant),
  ]
  const known = hands.includes('hy') ? [...work, show('analysis')] : work
  const list = edit('safetyMeasures', ...values, ...added)
  const briefing = card(
    show('safetyDiscloserPerson'),
    edit('*discloserPerson', '*sectionLeaderPerson'),
  )
  const confirmed = [
    ...known,
    show('safetyMeasures'),
    show(
      'safetyDiscloserPerson',
      'discloserPerson',
      'sectionLeaderPerson',
      ...(hasSecondGuardian ? ['territorialDepart'] : []),
    ),
    show(...permit.opinions),
  ]
  const wholePermit = [...confirmed, show('acceptance', 'accepter', 'acceptTime')]

  const tasks: Record<Task['role'], Task> = {
    jhr1: {
      role: 'jhr1',
      badge: hasSecondGuardian ? '监护人视图1' : '监护人视图',
      ...(permit.fixedMeasures
        ? { sheet: known, pass: [list, briefing] }
        : { sheet: [...known, list], pass: [briefing] }),
      starts: { editor: 'me' },
      checks: [
        ['接受交底人必填', 'discloserPerson'],
        ['工段班组长必填', 'sectionLeaderPerson'],
      ],
      saves: [...measures, 'discloserPerson', 'sectionLeaderPerson'].join(),
    },
    jhr2: {
      role: 'jhr2',
      badge: '监护人视图2',
      sheet: [...known, list],
      pass: [
        card(show('safetyDiscloserPerson'), edit('territorialDepart', 'territorialOfficerPerson')),
      ],
      starts: { editor: 'me' },
      saves: [...measures, 'territorialDepart', 'territorialOfficerPerson'].join(),
    },
    hy: {
      role: 'hy',
      badge: '化验视图',
      sheet: [...work, edit('analysis')],
      saves: 'analysis,test_time',
    },
    zst: {
      role: 'zst',
      badge: '总视图',
      sheet: [...wholePermit, validity],
      comment: 'free',
    },
    ys: {
      role: 'ys',
      badge: '验收视图',
      sheet: confirmed,
      pass: [edit('*acceptance', 'accepter', 'acceptTime'), validity],
      starts: { acceptance: 'empty', accepter: 'me', acceptTime: 'now' },
      checks: [['验收情况不可为空', 'acceptance']],
      saves: 'acceptance,acceptTime,accepter',
    },
  }
  const road = [...hands.filter((role) => role !== 'ys'), 'zst', 'ys'] as const
  return {
    tasks: road.map((role) => ({ ...tasks[role], ...permit.differs?.[role] })),
    done: { sheet: [...wholePermit, process], ...permit.differs?.done },
  }
}

export const reminder = (text: string) => notes({ title: '重要提示：', red: true }, { text })
export const validForOneDay = reminder(
  '1、正式作业时间以领导审批通过之时为准，有效期24小时，作业完成后，应立即组织验收！',
)
