import type { Danger } from '../dangers/danger.ts'
import { photoPath, signaturePath, type SceneName } from '../dangers/pictures.ts'
import { dateTime, day, hour } from '../dates.ts'
import { risks, type Control, type Risk } from './risks.ts'

/** One patrol of one place that somebody has to make, or has made. */
export interface Round {
  id: string
  risk: Risk
  /** User name. */
  officer: string
  start: string
  end: string
  log?: PatrolLog
}

export interface PatrolLog {
  id: string
  time: string
  /**
   * Whether each check was made, and what was seen: 0 no danger, 1 a known one that is not mended yet,
   * 2 a new one, 3 a new major one
   */
  results: (Control & { fxradio: boolean; xjresult: number })[]
  words: string
  /** Stored pictures, joined by commas. */
  photos: string
  signature: string
}

type RoundState = 'patrolled' | 'waiting' | 'overdue'

export function stateOf({ log, end }: Round, now = dateTime()): RoundState {
  if (log) return 'patrolled'
  return end < now ? 'overdue' : 'waiting'
}

const daysBack = 75
const scenes: SceneName[] = ['platform', 'gauge', 'coupling', 'rust', 'extinguisher', 'leak']

/** What a past round saw at one check: the dangers' own records say it. */
function seen(dangers: Danger[], { controls }: Risk, check: number, time: string) {
  const danger = dangers.find(
    ({ id, findTime, rectify }) =>
      Number(id) % controls.length === check &&
      findTime <= time &&
      !(rectify[0] && rectify[0].handleTime < time),
  )
  if (!danger) return 0
  if (danger.findTime < time) return 1
  return danger.dangerDegree === '2' ? 3 : 2
}

/** The rounds of the last weeks, nearly all made, and the current ones, which wait. */
export function practiceRounds(allDangers: Danger[]): Round[] {
  const midnight = new Date().setHours(0, 0, 0, 0)
  return risks.flatMap((risk, place) => {
    const dangers = allDangers.filter(({ riskId }) => riskId === risk.id)
    return Array.from({ length: Math.ceil(daysBack / risk.every) }, (_, back): Round => {
      const begins = midnight - back * risk.every * day
      const start = dateTime(begins)
      const end = dateTime(begins + risk.every * day - 1000)
      const found = dangers.find(({ findTime }) => findTime >= start && findTime <= end)
      const number = place * 7 + back
      const waits = back === 0 || (!found && back * risk.every < 12 && number % 7 === 3)
      const officer = (!waits && found?.finder) || risk.staff[back % risk.staff.length]!
      const round = { id: `${risk.id}-${back}`, risk, officer, start, end }
      if (waits) return round

      const time = found?.findTime ?? dateTime(begins + (8 + (number % 9)) * hour + number * 7919)
      const results = risk.controls.map((control, check) => ({
        ...control,
        fxradio: true,
        xjresult: seen(dangers, risk, check, time),
      }))
      const log: PatrolLog = {
        id: `L${round.id}`,
        time,
        results,
        words: results.some(({ xjresult }) => xjresult)
          ? '隐患已上报，其余各项正常。'
          : '现场正常。',
        photos: Array.from({ length: 1 + (number % 3) }, (_, view) =>
          photoPath(scenes[place % scenes.length]!, 'after', view),
        ).join(),
        signature: signaturePath(officer),
      }
      return { ...round, log }
    })
  })
}
