/*
 * Checks how `isReported` recognises a sent report among the server's records, with `http.get`
 * replaced by a mock. The one listed row matches the report's photos, details and degree, so every
 * case gets as far as the detail record, and what the table adds to row and record decides the
 * outcome.
 */
import { expect, test, vi } from 'vitest'
import { http } from '@/shell/http'
import type { Request } from '@/shell/request'
import { isReported, newReport } from './report'
import { listDangers } from './requests'

vi.mock('@/shell/http', async (original) => ({
  ...(await original<object>()),
  http: { get: vi.fn() },
}))

const person = (username: string, realname: string) => ({ username, realname })
/**
 * `degree` keeps its default 2, which the row holds as 1. The subclass's `parentId` equals the
 * main class's id, 21; otherwise its name would not be compared.
 */
const sent = Object.assign(newReport(), {
  photos: ['a.jpg'],
  details: '滴漏',
  consequences: [
    { id: 4, name: '灼烫' },
    { id: 5, name: '触电' },
  ],
  mainClass: { id: 21, name: '设备', place: 0 },
  subclass: { id: 212, name: '漏', place: 1, parentId: 21 },
  deadline: '2031-05-06',
  rectifier: person('lisi', '李四'),
  acceptor: person('zhaoliu', '赵六'),
} as object)
const row = { dangerImage: 'a.jpg', dispict: '滴漏', dangerDegree: '1' }
const told = { rectifyOfficer: '李四', rectifyCloseTime: '2031-05-06 00:00:00' }

// A field that the record leaves out agrees with anything, but null does not, nor does 换阀 with the
// report's empty `demand`.
test.each([
  [true, 'all of it', told, { result: '灼烫,触电', dangerClass: '设备', dangerSubclass: '漏' }],
  [true, 'no more than it tells', {}, {}],
  [true, 'the user name', { rectifyOfficer: 'lisi' }, { rectifyType: '限期整改' }],
  [false, 'nobody who mends it', { rectifyOfficer: null }, {}],
  [false, 'another person', { rectifyOfficer: '王五' }, {}],
  [false, 'another deadline', { rectifyCloseTime: '2031-05-07' }, {}],
  [false, 'one consequence', told, { result: '灼烫' }],
  [false, 'another class', told, { dangerClass: '消防' }],
  [false, 'another subclass', told, { dangerSubclass: '锈' }],
  [false, 'other demands', told, { zgyqinfo: '换阀' }],
  [false, 'another acceptor', told, { csrnameid: 'lisi' }],
])('a report has arrived: %s when the record has %s', async (arrived, _, listed, danger) => {
  vi.mocked(http.get).mockImplementation((async ({ path }: Request) => ({
    success: true,
    result: path === listDangers.path ? [{ ...row, ...listed }] : { danger },
  })) as typeof http.get)
  expect(await isReported(sent)).toBe(arrived)
})
