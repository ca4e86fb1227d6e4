import { dateNow } from '@/ui/dateText'

/** Two minutes as the user picks them: "2026-03-07 08:05". */
export interface Minutes {
  from: string
  to: string
}

/** The same as the server is asked: both minutes belong to it. */
export interface Period {
  startTime: string
  endTime: string
}

export function today(): Minutes {
  const day = dateNow('day')
  return { from: `${day} 00:00`, to: `${day} 23:59` }
}

export const askedFor = ({ from, to }: Minutes): Period => ({
  startTime: `${from}:00`,
  endTime: `${to}:59`,
})
