import { dateNow } from '@/ui/dateText'

/** Two minutes as the user picks them: "2026-03-07 08:05". */
export interface Period {
  from: string
  to: string
}

export function today(): Period {
  const day = dateNow('day')
  return { from: `${day} 00:00`, to: `${day} 23:59` }
}

/** How the server is asked for it: both minutes belong to it. */
export const askedFor = ({ from, to }: Period) => ({
  startTime: `${from}:00`,
  endTime: `${to}:59`,
})
