import { beforeEach, expect, it, vi } from 'vitest'
import { http } from '@/shell/http'
import { lists } from './lists'
import type { ListRow } from './myPermits'

vi.mock('@/shell/navigation', () => ({ open: vi.fn() }))
vi.mock('@/shell/store', () => ({ store: { userid: 'u1' } }))
vi.mock('@/shell/http', async (original) => ({
  ...(await original<typeof import('@/shell/http')>()),
  http: { get: vi.fn() },
}))

const application = (title: string): ListRow => ({
  id: title,
  title,
  tableName: 'act_biz_work_high',
})
const pages = [['罐区动火', '吊装'], ['吊装'], ['罐区检修', '罐区盲板'], []]

beforeEach(() => {
  vi.mocked(http.get).mockImplementation(async (_, params) => ({
    success: true,
    result: { records: pages[Number(params?.pageNo) - 1]!.map(application) },
  }))
})

const titles = (rows: ListRow[]) => rows.map(({ title }) => title)

it('searches the applications over pages without a match', async () => {
  const load = lists.zypsqlist!.loader()
  expect(titles(await load(1, '罐区'))).toEqual(['罐区动火'])
  expect(titles(await load(2, '罐区'))).toEqual(['罐区检修', '罐区盲板'])
  expect(await load(3, '罐区')).toEqual([])
})

it('starts again while an earlier search is still under way', async () => {
  const load = lists.zypsqlist!.loader()
  const earlier = load(1, '罐区盲板')
  expect(titles(await load(1, '吊装'))).toEqual(['吊装'])
  await earlier
  expect(titles(await load(2, '吊装'))).toEqual(['吊装'])
})

it('asks for a failed page again', async () => {
  const load = lists.zypsqlist!.loader()
  await load(1, '')
  vi.mocked(http.get).mockRejectedValueOnce(new Error('no answer'))
  await expect(load(2, '')).rejects.toThrow()
  expect(titles(await load(2, ''))).toEqual(['吊装'])
})
