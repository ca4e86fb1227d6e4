/*
 * Grades a score against its pass line; an undefined side becomes NaN, which compares false and so
 * fails.
 */
import { drawing } from '@/ui/drawing'
import type { Score } from './requests'

const passed = { text: '考试合格', colour: 'green', picture: drawing('passdui') } as const
const failed = { text: '考试不合格', colour: 'red', picture: drawing('passcuo') } as const

export const gradeOf = ({ userScore, qualifyScore }: Score) =>
  Number(userScore) >= Number(qualifyScore) ? passed : failed
