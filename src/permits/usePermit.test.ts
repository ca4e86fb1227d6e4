/*
 * Runs the real `usePermit` in a bare Vue app, with navigation, http and store mocked, and looks
 * mainly at the body that a save would send. `permitOn` sets the shared `page` object and creates
 * the permit, `give` decides what `http.get` answers, and awaiting `load` puts the record beneath
 * the starts and edits. The last tables pin field names, their order and the stored formats for
 * many pages.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { http } from '@/shell/http'
import type { Request } from '@/shell/request'
import type { PermitKind } from './kind'
import { kinds } from './kinds'
import { listHistory } from './requests'
import { usePermit, type Permit } from './usePermit'

/**
 * Vitest moves `vi.mock` above the imports, so the object that its factory hands out is hoisted
 * too. `permitOn` changes this one object in place.
 */
const page = vi.hoisted(() => ({ name: '', query: {} }))
vi.mock('@/shell/navigation', () => ({ usePage: () => page }))
// The rest of the module stays real, so `resultOf` and `reasonOf` judge the mocked answers.
vi.mock('@/shell/http', async (original) => ({
  ...(await original<object>()),
  http: { get: vi.fn(), post: vi.fn() },
}))
vi.mock('@/shell/store', () => ({ store: { username: 'li_si', realname: '李四' } }))

function permitOn(name: string): Permit {
  page.name = name
  page.query = {
    ...{ tableid: '5', procInstId: '900' },
    ...{ procdefid: 'work_high:8:47506', zypmbname: '高处作业' },
  }
  // `inject` and `provide` need a component's setup. Mounting runs it at once, so `permit` is set
  // before the return.
  let permit: Permit
  createApp({ setup: () => ((permit = usePermit()), () => null) }).mount(
    document.createElement('div'),
  )
  return permit!
}

/**
 * The acceptance of an earlier time, which a page's starts have to cover.
 */
const record = { id: '5', acceptance: '上次', accepter: 'wang', acceptTime: '2020-01-01 00:00:00' }

const give = (stored: object) =>
  vi.mocked(http.get).mockImplementation((async ({ path }: Request) => ({
    success: true,
    result: path === listHistory.path ? [] : stored,
  })) as typeof http.get)

beforeEach(() => {
  // This also replaces an answer that a test has set for `http.get` itself.
  give(record)
  vi.mocked(http.post).mockReset().mockResolvedValue({ success: true })
})

describe('an acceptance', () => {
  it('starts anew each time, with who opened it', async () => {
    const permit = permitOn('workAtHeightAcceptor')
    await permit.load()
    // The record says "上次", but the empty start lies above it, so the required field is missing
    // again.
    expect(permit.check()).toBe('验收情况不可为空')
    expect(permit.missing.value).toEqual(['acceptance'])
    expect(permit.values.value).toMatchObject({ accepter: 'li_si', accepterRealName: '李四' })
  })

  it('keeps what was picked when the record comes late', async () => {
    const permit = permitOn('workAtHeightAcceptor')
    // Not awaited yet: both changes are made while there is no record, and must still lie on top
    // once it is there.
    const loading = permit.load()
    permit.changePerson('accepter', { username: 'zhao', realname: '赵' })
    permit.change({ acceptance: '合格', acceptTime: '2026-03-07 08:05:00' })
    await loading
    expect(permit.check()).toBeUndefined()
    expect(permit.body()).toEqual({
      procDefId: 'work_high:8:47506',
      procDeTitle: '高处作业',
      tableName: 'act_biz_work_high',
      tableId: '5',
      filedNames: 'acceptance,acceptTime,accepter',
      acceptance: '合格',
      acceptTime: '2026-03-07 08:05:00',
      accepter: 'zhao',
    })
  })

  it('stays as it was saved when the task could not be passed', async () => {
    const permit = permitOn('workAtHeightAcceptor')
    await permit.load()
    permit.changePerson('accepter', { username: 'zhao', realname: '赵' })
    permit.change({ acceptance: '合格' })
    // The save leaves the edits in place, so a second try sends the same values.
    for (const step of permit.save()) await step()
    expect(permit.check()).toBeUndefined()
    expect(permit.body()).toMatchObject({ acceptance: '合格', accepter: 'zhao' })
  })
})

it('takes an answer without a record for a failed load', async () => {
  // Success without a result has no `id`: `read` throws, and `load` turns that into a `failure`.
  vi.mocked(http.get).mockResolvedValue({ success: true })
  const permit = permitOn('workAtHeightAcceptor')
  await permit.load()
  expect(permit.failure.value).toBeDefined()
  expect(permit.record.value).toBeUndefined()
})

it.each(kinds.map((kind): [string, PermitKind] => [kind.name, kind]))(
  'a new permit of %s names its fields as the server wants them',
  async (_, kind) => {
    const { create } = kind
    const permit = permitOn(`${kind.key}Create`)
    const body = permit.body()
    // An empty `saves` splits into one empty name, which the filter drops.
    const named = create.saves.split(',').filter(Boolean)
    const first = [
      'procDefId',
      'procDeTitle',
      'tableName',
      ...(create.sendsTableId ? ['tableId'] : []),
    ]
    // Comparing the keys as a list also fixes their order. A new permit has no record id, so
    // `tableId` is there only for kinds that send it empty.
    expect(Object.keys(body)).toEqual([...first, 'filedNames', ...named])
    expect(JSON.stringify(body)).not.toContain('暂无数据')
  },
)

const analysis = '{"id":1,"timet":"2026-03-07 09:05:00"}'
// Values that depend on the clock are checked by shape only. The names "a,b" go out as "a,b," with
// a closing comma, people who are absent as "", and measures that the record lacks as eight blank
// rows joined by "_".
it.each<[page: string, table: string, fields: object]>([
  [
    'hotWorkAnalyst',
    'act_biz_fire_work',
    { filedNames: 'analysis,test_time', analysis, test_time: 0 },
  ],
  [
    'confinedSpaceAnalyst',
    'act_biz_confined_space',
    { filedNames: 'analysis,test_time', analysis, test_time: expect.any(Number) },
  ],
  [
    'hotWorkAcceptor',
    'act_biz_fire_work',
    {
      filedNames: 'acceptance,acceptTime,accepter,tryAgain,signTime',
      acceptance: '',
      acceptTime: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
      accepter: 'li_si',
      tryAgain: 0,
      signTime: expect.any(Number),
    },
  ],
  [
    'electricalConnectionFirstGuardian',
    'act_biz_electrical_connect',
    {
      filedNames: 'safetyMeasures,otherSafetyMeasures,editor,discloserPerson,sectionLeaderPerson',
      safetyMeasures: Array(8)
        .fill('{"personid":"","personname":"点击选择监护人","option":false}')
        .join('_'),
      otherSafetyMeasures: '',
      editor: 'li_si',
      discloserPerson: 'a,b,',
      sectionLeaderPerson: '',
    },
  ],
])('%s saves exactly this', async (page, tableName, fields) => {
  // One record serves all four pages; each sends only what its own `saves` names.
  give({ ...record, analysis, discloserPerson: 'a,b' })
  const permit = permitOn(page)
  await permit.load()
  expect(permit.body()).toEqual({
    procDefId: 'work_high:8:47506',
    procDeTitle: '高处作业',
    tableName,
    tableId: '5',
    ...fields,
  })
})
