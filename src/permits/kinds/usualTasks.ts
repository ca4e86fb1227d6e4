/*
 * Supplies ready-made cards and partial tasks for the kinds to spread. None of the tasks has a
 * sheet, so the kind must add one. A key written after the spread replaces the whole value, arrays
 * such as pass included.
 */
import { card, edit, notes, show, type Task } from '../kind'

/** What most kinds show and do alike; a kind spreads it into its own and tells what differs there. */

export const applicant = show('newPlant', 'depart', 'applicantPerson', 'no')
export const measuresToConfirm = edit('safetyMeasures', 'otherSafetyMeasures', 'editor')
export const acceptance = show('acceptance', 'accepter', 'acceptTime')
export const acceptanceToFill = edit('*acceptance', 'accepter', 'acceptTime')

/** How long a permit is valid, and what else matters before the work begins. */
export const reminder = (text: string) => notes({ title: '重要提示：', red: true }, { text })
export const validForOneDay = reminder(
  '1、正式作业时间以领导审批通过之时为准，有效期24小时，作业完成后，应立即组织验收！',
)

/**
 * The fields starred in pass, named in checks and listed in saves belong together. With satisfies,
 * pass stays known as present, so a kind can spread it into a longer one.
 */
export const onlyGuardian = {
  role: 'jhr1',
  badge: '监护人视图',
  pass: [card(show('safetyDiscloserPerson'), edit('*discloserPerson', '*sectionLeaderPerson'))],
  starts: { editor: 'me' },
  checks: [
    ['接受交底人必填', 'discloserPerson'],
    ['工段班组长必填', 'sectionLeaderPerson'],
  ],
  saves: 'safetyMeasures,otherSafetyMeasures,editor,discloserPerson,sectionLeaderPerson',
} satisfies Partial<Task>

export const firstGuardian = { ...onlyGuardian, badge: '监护人视图1' }

/**
 * Has no pass and no saves; the kind brings its own.
 */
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

/**
 * A kind may replace pass to show another reminder and still keep these starts, checks and saves.
 */
export const acceptor = {
  role: 'ys',
  badge: '验收视图',
  pass: [acceptanceToFill, validForOneDay],
  starts: { acceptance: 'empty', accepter: 'me', acceptTime: 'now' },
  checks: [['验收情况不可为空', 'acceptance']],
  saves: 'acceptance,acceptTime,accepter',
} satisfies Partial<Task>
