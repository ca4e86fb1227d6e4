export interface Score {
  /** The pass line. */
  qualifyScore?: number
  /** Nothing while the paper waits to be marked. */
  userScore?: number | null
}

const passed = { text: '考试合格', color: 'green', picture: 'static/imghh/passdui.svg' } as const
const failed = { text: '考试不合格', color: 'red', picture: 'static/imghh/passcuo.svg' } as const

export const outcomeOf = ({ userScore, qualifyScore }: Score) =>
  Number(userScore) >= Number(qualifyScore) ? passed : failed
