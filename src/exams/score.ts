import { drawing } from '@/ui/drawing'
import { noData } from '@/ui/shown'
import type { Score } from './requests'

interface Outcome {
  text: string
  colour?: 'green' | 'red'
  picture?: string
}

const passed: Outcome = { text: '考试合格', colour: 'green', picture: drawing('passdui') }
const failed: Outcome = { text: '考试不合格', colour: 'red', picture: drawing('passcuo') }

/** What a score means. Without one there is nothing to tell yet. */
export function outcomeOf({ userScore, qualifyScore }: Score): Outcome {
  if (userScore == null) return { text: noData }
  return Number(userScore) >= Number(qualifyScore) ? passed : failed
}
