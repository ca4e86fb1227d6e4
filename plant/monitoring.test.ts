// @vitest-environment node
import { afterEach, beforeEach, expect, test } from 'vitest'
import { dateTime, hour } from './dates.ts'
import { startPlant, type StartedPlant } from './start.ts'
import { signIn } from './testClient.ts'

let started: StartedPlant
beforeEach(async () => (started = await startPlant()))
afterEach(() => started.close())

const ask = async <Result>(name: string, query: object) =>
  (await signIn(started, 'zhangwei').get<Result>(`/hss/qelvSqlserver/${name}`, query)).result

const lastHours = (hours: number) => ({
  startTime: dateTime(Date.now() - hours * hour),
  endTime: dateTime(),
})

interface Past {
  CreateDate: string
  NumericalValue: number
}

test('a gauge that is too high now shows in its history since when', async () => {
  const latest = await ask<{ LDYWJ_Id: number; CreateDate: string; NumericalValue: number }[]>(
    'getLDYWJUpdate',
    { pageNo: 1 },
  )
  const high = latest.find(({ NumericalValue }) => NumericalValue > 1000)!
  const history = await ask<Past[]>('getLDYWJHistory', {
    ...{ id: high.LDYWJ_Id, ...lastHours(4), interval: 1, pageNo: 1, pageSize: 200 },
  })
  expect(history.find(({ CreateDate }) => CreateDate === high.CreateDate)).toMatchObject({
    NumericalValue: high.NumericalValue,
  })
  const earlier = await ask<Past[]>('getLDYWJHistory', {
    ...{ id: high.LDYWJ_Id, ...lastHours(4), interval: 90, pageNo: 1, pageSize: 200 },
  })
  expect(earlier.at(-1)!.NumericalValue).toBeLessThan(1000)
})

test('an alarm tells what the readings of its moment show', async () => {
  const { records } = await ask<{ records: { LASTSENDDT: string; BJXM: string }[] }>(
    'getAlarmPageByTableName',
    { interval: 180, tableName: 'ZXJC_GLXQ34_SEC', pageNo: 1 },
  )
  const { LASTSENDDT, BJXM } = records[0]!
  const history = await ask<{ records: { SO2: number }[] }>('getBoilerHistoryPage', {
    ...{ tableName: 'ZXJC_GLXQ34_SEC_HISTORY', interval: 1, pageNo: 1 },
    ...{ startTime: LASTSENDDT, endTime: LASTSENDDT },
  })
  expect(BJXM).toContain(`二氧化硫 ${history.records[0]!.SO2.toFixed(2)} mg/Nm3`)
})

test.each([
  ['getBoilerUpdate', { tableName: 'ZXJC_GLXQ_SEC_HISTORY' }],
  ['getBoilerUpdate', { tableName: 'ZXJC_GLXQ_SEC; DROP TABLE users' }],
  ['getBoilerHistoryPage', { tableName: 'ZXJC_GLXQ_SEC', ...lastHours(1) }],
  ['getAlarmPageByTableName', { tableName: '__proto__' }],
  ['getLDYWJHistory', { id: 7, startTime: '昨天', endTime: dateTime() }],
  ['getCS2History', { id: 101, ...lastHours(24 * 30) }],
  ['getCS2History', { id: 999, ...lastHours(1) }],
])('%s refuses %j', async (name, query) => {
  expect(await ask(name, { interval: 90, pageNo: 1, ...query })).toBeNull()
})
