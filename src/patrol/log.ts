import { http, resultOf } from '@/shell/http'
import { store } from '@/shell/store'
import { isSame } from '@/ui/isSame'
import { dangerCounts, type Check } from './checklist'
import { addLog, readLog, type PatrolLog } from './requests'
import { outcomeOf } from './results'
import { loadTasks, type FoundRisk } from './risk'

/** What the page of a round is told, and what it notes itself. */
export interface RoundQuery {
  fengxianid: string
  /** "scan" or nothing after a scanned code. */
  taskid: string
  risk: FoundRisk
}

interface Findings {
  words: string
  photos: string[]
  signature: string
}

export function sendLog(
  { fengxianid, taskid }: Partial<RoundQuery>,
  checks: Check[],
  { words, photos, signature }: Findings,
) {
  return http.post(addLog, {
    userId: store.userid,
    id: fengxianid,
    taskid,
    xjreslist: checks,
    yhnum: dangerCounts(checks),
    xjqingk: words,
    yjstimgaa: photos[0],
    yjstimgbb: photos[1] ?? '',
    yjstimgcc: photos[2] ?? '',
    signimgaa: signature,
    signimgbb: '',
    signimgcc: '',
  })
}

export async function loadLog(id: string | undefined): Promise<PatrolLog | undefined> {
  return id ? resultOf(await http.get(readLog, { id })) : {}
}

/** Whether the server holds the log of this very round, with all that was found. */
export async function isLogged(
  fengxianid: string | undefined,
  checks: Check[],
  { words, photos, signature }: Findings,
) {
  const made = await loadTasks(2, 1)
  const here = made.filter(({ riskId, logId }) => logId && riskId === fengxianid)
  const logs = await Promise.all(here.map(({ logId }) => loadLog(logId)))
  return logs.some(
    (log) =>
      isSame(log?.imgs, photos) &&
      isSame(log?.patrolInfo, words) &&
      isSame(log?.inspectorsSignature, signature) &&
      showsSame(log?.controlContent, checks),
  )
}

const showsSame = (rows: PatrolLog['controlContent'] = [], checks: Check[]) =>
  rows.length === checks.length &&
  checks.every((check, place) => outcomeOf({ ...check, ...rows[place] }) === outcomeOf(check))
