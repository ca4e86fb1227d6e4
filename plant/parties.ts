/*
 * Answers the list of contractor jobs and the details of one job from practice data that is built
 * once, when the plant starts. The drawn papers and the scanned document are stored at the same
 * time, because the jobs refer to them by path.
 */
import { listJobs, readJob } from '../src/parties/requests.ts'
import { practiceJobs, scannedRules, type JobRecord } from './parties/jobs.ts'
import { ok, refuse, type Plant } from './plant.ts'
import { oneSheet } from './training/documents.ts'

/** Contractors: their jobs in the plant, with papers, training, checks and drills. */
export function parties(plant: Plant): void {
  const { jobs, papers } = practiceJobs()
  plant.storeDrawings(papers)
  plant.files.set(scannedRules, oneSheet())

  /** What is missing comes as null. */
  function answerOf({ rp }: JobRecord) {
    const depart_dictText = plant.department(rp.departId)?.name
    const operator_dictText = plant.person(rp.operator)?.realname
    const entries = Object.entries({ ...rp, depart_dictText, operator_dictText })
    // Turns '' as well as undefined into null, so a job without a contractor or department needs
    // no special case.
    return Object.fromEntries(entries.map(([name, value]) => [name, value || null]))
  }

  plant.get(listJobs, (call) => {
    call.mine()
    const since = call.since().slice(0, 10)
    const operator = call.optional('caozuoID')
    const departId = call.optional('departId')
    // A filter that was not sent lets every job pass. The order of the jobs is kept, the newest
    // first.
    const found = jobs.filter(
      ({ rp }) =>
        rp.operateTime >= since &&
        (!operator || rp.operator === operator) &&
        (!departId || plant.within(rp.departId, departId)),
    )
    return ok(call.records(found.map(answerOf)))
  })

  plant.get(readJob, (call) => {
    const id = call.text('jobId')
    const job = jobs.find(({ rp }) => rp.id === id) ?? refuse('作业不存在')
    return ok({ ...job, rp: answerOf(job) })
  })
}
