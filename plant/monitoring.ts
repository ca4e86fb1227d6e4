/*
 * Answers the monitoring requests with values computed from the time, so no reading is stored. The
 * emission handlers look up a measuring point by its table name, choose the moments asked for and
 * turn these into records. Requests for levels and carbon disulfide are registered by devices,
 * whose latest values also go into the combined answer at the end.
 */
import {
  allEmissions,
  allLevels,
  emissionHistory,
  latestEmissions,
  listAlarms,
} from '../src/monitoring/requests.ts'
import type { Request } from '../src/shell/request.ts'
import { day } from './dates.ts'
import { cs2Now, devices, levelsNow } from './monitoring/devices.ts'
import { alarms, emission, historyTables, latestTables } from './monitoring/emissions.ts'
import { interval, moments, now, period } from './monitoring/readings.ts'
import { ok, refuse, type Call, type Plant } from './plant.ts'

/** Levels, carbon disulfide and emissions: a reading every ten seconds, worked out when somebody asks. */
export function monitoring(plant: Plant): void {
  const get = (request: Request, answer: (call: Call) => unknown) =>
    plant.get(request, (call) => ok(answer(call)))

  devices(get)

  get(latestEmissions, (call) => {
    const point = latestTables.get(call.text('tableName')) ?? refuse('数据表不存在')
    // Interval 6 gives one moment a minute, about 1,440 for the day. The page is taken from the
    // moments first, so values are worked out only for its rows.
    const times = moments(Date.now() - day, Date.now(), interval(call))
    return call.page(times).map((at) => emission(point, at))
  })
  get(emissionHistory, (call) => {
    const point = historyTables.get(call.text('tableName')) ?? refuse('数据表不存在')
    const page = call.records(period(call, interval(call)))
    return { ...page, records: page.records.map((at) => emission(point, at)) }
  })
  get(listAlarms, (call) => {
    const point = latestTables.get(call.text('tableName')) ?? refuse('数据表不存在')
    return call.records(alarms(point, interval(call)))
  })

  get(allLevels, (call) => {
    call.mine()
    return {
      LDYWJ_Update: levelsNow(),
      Test_CS2JC_Update: cs2Now(),
    }
  })
  get(allEmissions, (call) => {
    call.mine()
    // Each table name leads to a list that holds just its latest record.
    return Object.fromEntries(
      [...latestTables].map(([table, point]) => [table, [emission(point, now())]]),
    )
  })
}
