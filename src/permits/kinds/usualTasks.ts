import { card, edit, show, type Task } from '../kind'

/** What a role does in most kinds; a kind spreads it into its task and tells what differs there. */

const briefing = {
  pass: [card(show('safetyDiscloserPerson'), edit('*discloserPerson', '*sectionLeaderPerson'))],
  starts: { editor: 'me' },
  checks: [
    ['接受交底人必填', 'discloserPerson'],
    ['工段班组长必填', 'sectionLeaderPerson'],
  ],
  saves: 'safetyMeasures,otherSafetyMeasures,editor,discloserPerson,sectionLeaderPerson',
} satisfies Partial<Task>

export const onlyGuardian = {
  ...briefing,
  role: 'jhr1',
  badge: '监护人视图',
} satisfies Partial<Task>

export const firstGuardian = {
  ...briefing,
  role: 'jhr1',
  badge: '监护人视图1',
} satisfies Partial<Task>

export const secondGuardian = {
  role: 'jhr2',
  badge: '监护人视图2',
  starts: { editor: 'me' },
} satisfies Partial<Task>

export const analyst = {
  role: 'hy',
  badge: '化验视图',
  pass: [edit('analysis')],
  saves: 'analysis,test_time',
} satisfies Partial<Task>

export const approvers = {
  role: 'zst',
  badge: '总视图',
  comment: 'free',
} satisfies Partial<Task>

export const acceptor = {
  role: 'ys',
  badge: '验收视图',
  starts: { acceptance: 'empty', accepter: 'me', acceptTime: 'now' },
  checks: [['验收情况不可为空', 'acceptance']],
  saves: 'acceptance,acceptTime,accepter',
} satisfies Partial<Task>
