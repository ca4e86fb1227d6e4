import { daysAgo } from './dates.ts'
import { practiceJobs, type JobRecord } from './parties/jobs.ts'
import { ok, refuse, type Plant } from './plant.ts'

/** Contractors: their jobs in the plant, with papers, training, checks and drills. */
export function parties(plant: Plant): void {
  const { jobs, papers } = practiceJobs()
  for (const [path, svg] of papers) plant.files.set(path, new TextEncoder().encode(svg))

  /** What is missing comes as null. */
  function told({ rp }: JobRecord) {
    const depart_dictText = plant.department(rp.departId)?.name
    const operator_dictText = plant.person(rp.operator)?.realname
    const entries = Object.entries({ ...rp, depart_dictText, operator_dictText })
    return Object.fromEntries(entries.map(([name, value]) => [name, value || null]))
  }

  plant.get('/rpm/rpmOrgJob/getAllRps', (call) => {
    call.mine()
    const days = { 2: 7, 3: 30 }[call.optional('riqiquj')]
    const since = days ? daysAgo(days).slice(0, 10) : ''
    const operator = call.optional('caozuoID')
    const departId = call.optional('departId')
    const found = jobs.filter(
      ({ rp }) =>
        rp.operateTime >= since &&
        (!operator || rp.operator === operator) &&
        (!departId || plant.within(rp.departId, departId)),
    )
    return ok(call.records(found.map(told)))
  })

  plant.get('/rpm/rpmOrgJob/getData', (call) => {
    const id = call.text('jobId')
    const job = jobs.find(({ rp }) => rp.id === id) ?? refuse('作业不存在')
    return ok({ ...job, rp: told(job) })
  })
}
