import { edit, notes, show } from '../kind'

/** Cards that most kinds show alike. */

export const applicant = show('newPlant', 'depart', 'applicantPerson', 'no')
export const measuresToConfirm = edit('safetyMeasures', 'otherSafetyMeasures', 'editor')
export const acceptance = show('acceptance', 'accepter', 'acceptTime')
export const acceptanceToFill = edit('*acceptance', 'accepter', 'acceptTime')

/** How long a permit is valid, and what else matters before the work begins. */
export const reminder = (text: string) => notes({ title: '重要提示：', red: true }, { text })
export const validForOneDay = reminder(
  '1、正式作业时间以领导审批通过之时为准，有效期24小时，作业完成后，应立即组织验收！',
)
