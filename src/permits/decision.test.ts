import { beforeEach, describe, expect, it, vi } from 'vitest'
import { http } from '@/shell/http'
import { pass, reject, toApplicant, writeOpinion } from './decision'

vi.mock('@/shell/http', () => ({ http: { get: vi.fn(), post: vi.fn() } }))

const query = {
  zypid: '77',
  tableid: '5',
  procInstId: '900',
  procdefid: 'work_high:8:47506',
  currActId: 'workHighForm3',
  youxianji: 1,
}
const decided = { query, table: 'act_biz_work_high', recordId: '5', comment: '不同意' }

beforeEach(() => {
  vi.mocked(http.get).mockResolvedValue({
    success: true,
    result: { users: [{ username: 'a' }, { username: 'b_c' }] },
  })
  vi.mocked(http.post).mockReset().mockResolvedValue({ success: true })
})

const sent = () => vi.mocked(http.post).mock.calls.map(([path, body]) => [path, body])

it('passes with the whole body that the server wants', async () => {
  await pass(decided)()
  expect(sent()).toEqual([
    [
      '/actTask/passPhone',
      {
        id: '77',
        procInstId: '900',
        priority: 1,
        comment: '不同意',
        assignees: '',
        backTaskKey: '-1',
        sendEmail: false,
        sendMessage: true,
        sendSms: false,
        type: 0,
        userId: '',
      },
    ],
  ])
})

describe('a reject', () => {
  const body = {
    id: '77',
    procInstId: '900',
    procDefId: 'work_high:8:47506',
    priority: 1,
    comment: '不同意',
  }

  const run = async (target: string) => {
    for (const step of reject(decided, target)) await step()
  }

  it('to the applicant names nobody', async () => {
    await run(toApplicant.key)
    expect(sent()).toEqual([
      ['/actTask/backPhone', { ...body, backTaskKey: '-1', assignees: null }],
    ])
  })

  it('to an earlier node names the users of the present one', async () => {
    await run('workHighForm2')
    expect(sent()).toEqual([
      ['/actTask/backToTaskPhone', { ...body, backTaskKey: 'workHighForm2', assignees: 'a,b_c,' }],
    ])
  })
})

it.each([
  ['safety_opinion', '同意', 1],
  ['safety_opinion', '', 0],
  ['safetyOpinion', '同意', 0],
  ['id;drop_opinion', '同意', 0],
  [undefined, '同意', 0],
])(
  'a task with the column %s and the comment "%s" writes %i opinions',
  (column, comment, count) => {
    expect(
      writeOpinion({ ...decided, comment, query: { ...query, opinion: column } }),
    ).toHaveLength(count)
  },
)
