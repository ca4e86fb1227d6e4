import { http } from '@/shell/http'
import { store } from '@/shell/store'
import { isSame } from '@/ui/isSame'
import { dangerCounts, type Check } from './checklist'
import { addLog, readLog, type RiskPoint } from './requests'
import { isLeftOut } from './results'
import { loadTasks } from './risk'

/** What the page of a round is told. */
export interface RoundQuery {
  fengxianid: string
  /** "scan" or nothing after a scanned code. */
  taskid: string
  /** The risk point as the round began with it: results stand by their places in its list. */
  point: RiskPoint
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

export async function loadLog(id: string | undefined) {
  return id ? (await http.get(readLog, { id })).result : {}
}

/** Whether the server holds the log of a round with these results, words, photos and signature. */
export async function isLogged(
  riskId: string,
  checks: Check[],
  { photos, words, signature }: Findings,
) {
  const made = await loadTasks(2, 1)
  const here = made.filter((task) => task.riskId === riskId)
  const logs = await Promise.all(here.map(({ logId }) => loadLog(logId)))
  return logs.some(
    (log) =>
      isSame(log?.imgs, photos) &&
      isSame(log?.patrolInfo, words) &&
      isSame(log?.inspectorsSignature, signature) &&
      checks.every(({ id, fxradio, xjresult }) => {
        const held = log?.controlContent?.[id]
        const leftOut = isLeftOut(held?.fxradio ?? fxradio)
        return leftOut === !fxradio && isSame(held?.xjresult ?? 0, xjresult)
      }),
  )
}
