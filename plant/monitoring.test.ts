// @vitest-environment node
import { afterEach, beforeEach, expect, test } from 'vitest'
import { dateTime, hour } from './dates.ts'
import { startPlant, type StartedPlant } from './start.ts'
import { signIn } from './testClient.ts'

let started: StartedPlant
beforeEach(async () => (started = await startPlant()))
afterEach(() => started.close())

/**
 * Gives the whole answer with success and message, which the refusals need; ask takes only the
 * result out of it.
 */
const answer = <Result>(name: string, query: object) =>
  signIn(started, 'zhangwei').get<Result>(`/hss/qelvSqlserver/${name}`, query)
const ask = async <Result>(name: string, query: object) =>
  (await answer<Result>(name, query)).result

const lastHours = (hours: number) => ({
  startTime: dateTime(Date.now() - hours * hour),
  endTime: dateTime(),
})

interface Past {
  CreateDate: string
  NumericalValue: number
}

test('a gauge that is too high now reads the same in its history, and less before', async () => {
  const latest = await ask<{ LDYWJ_Id: number; CreateDate: string; NumericalValue: number }[]>(
    'getLDYWJUpdate',
    { pageNo: 1 },
  )
  // Gauge 3 usually reads 780 ± 90 and has risen by 330, so it is above 1000 now. Gauges without a
  // rise stay below that.
  const high = latest.find(({ NumericalValue }) => NumericalValue > 1000)!
  const history = await ask<Past[]>('getLDYWJHistory', {
    ...{ id: high.LDYWJ_Id, ...lastHours(4), interval: 1, pageNo: 1 },
  })
  // Found by its date, not its position: the next ten seconds may have begun between the two
  // requests.
  expect(history.find(({ CreateDate }) => CreateDate === high.CreateDate)).toMatchObject({
    NumericalValue: high.NumericalValue,
  })
  // Interval 90 leaves a reading every fifteen minutes, about sixteen in four hours. The last one
  // compared must be older than the rise, which began 1.6 hours before the plant started.
  const earlier = await ask<Past[]>('getLDYWJHistory', {
    ...{ id: high.LDYWJ_Id, ...lastHours(4), interval: 90, pageNo: 2 },
  })
  expect(earlier.at(-1)!.NumericalValue).toBeLessThan(1000)
})

test('an alarm tells what the readings of its moment show', async () => {
  // Interval 180 makes steps of thirty minutes. A peak lasts 0.8 of an hour, so none falls between
  // two steps.
  const { records } = await ask<{ records: { LASTSENDDT: string; BJXM: string }[] }>(
    'getAlarmPageByTableName',
    { interval: 180, tableName: 'ZXJC_GLXQ34_SEC', pageNo: 1 },
  )
  const { LASTSENDDT, BJXM } = records[0]!
  // An alarm's moment is a multiple of ten seconds, so the same start and end leave exactly one
  // reading.
  const history = await ask<{ records: { SO2: number }[] }>('getBoilerHistoryPage', {
    ...{ tableName: 'ZXJC_GLXQ34_SEC_HISTORY', interval: 1, pageNo: 1 },
    ...{ startTime: LASTSENDDT, endTime: LASTSENDDT },
  })
  expect(BJXM).toContain(`二氧化硫 ${history.records[0]!.SO2.toFixed(2)} mg/Nm3`)
})

/**
 * Latest and history requests each know only their own kind of table name. Thirty days of CS2
 * readings would be 259,200, above the 70,000 allowed.
 */
const table = 'ZXJC_GLXQ_SEC'
test.each([
  ['getBoilerUpdate', { interval: 1, tableName: `${table}_HISTORY` }, '数据表不存在'],
  ['getBoilerUpdate', { interval: 1, tableName: `${table}; DROP TABLE users` }, '数据表不存在'],
  ['getBoilerHistoryPage', { tableName: table, ...lastHours(1), interval: 1 }, '数据表不存在'],
  ['getAlarmPageByTableName', { interval: 1, tableName: '__proto__' }, '数据表不存在'],
  ['getLDYWJHistory', { id: 7, startTime: '昨天', interval: 1 }, '参数 startTime 格式错误'],
  ['getCS2History', { id: 101, ...lastHours(24 * 30) }, '数据过多，请缩短查询时间'],
  ['getCS2History', { id: 999, ...lastHours(1) }, '设备不存在'],
  ['getCS2History', { id: 101, ...lastHours(1), pageNo: 1 }, '没有参数 pageNo'],
])('%s refuses %j', async (name, query, message) => {
  expect(await answer(name, query)).toMatchObject({ success: false, message })
})
