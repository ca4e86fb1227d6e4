/*
 * Checks which differences between a report and a stored danger make `isReported` answer false.
 * Each case changes at most one field of `said`, while the mocked `http.get` serves one danger,
 * split between a list row and its details.
 */
import { expect, test, vi } from 'vitest'
import { http } from '@/shell/http'
import { isReported } from './reported'
import { listDangers } from './requests'

const row = {
  id: '7',
  dangerDegree: '1',
  dispict: '法兰滴漏',
  dangerImage: 'a.jpg,b.jpg',
  rectifyOfficer: '张伟',
  rectifyCloseTime: '2026-03-05 00:00:00',
}
/**
 * Without `csrnameid` here, the acceptor in `said` goes uncompared.
 */
const danger = { result: '灼烫,触电', rectifyType: '限期整改', zgyqinfo: '换垫片' }

const person = (username: string, realname: string) => ({ username, realname, depart_name: '' })

/**
 * The empty photo name, the trailing space and the trailing comma must not count as differences.
 */
const said = {
  dangerImage: ['a.jpg', '', 'b.jpg'],
  dangerDegree: 1,
  dispict: '法兰滴漏 ',
  result: '灼烫,触电,',
  rectifyType: '限期整改',
  rectifyCloseTime: '2026-03-05',
  rectifyOfficer: person('zhangwei', '张伟'),
  zgyqinfo: '换垫片',
  csrnameid: person('wangfang', '王芳'),
  yhbmname: undefined,
}

// An empty demand still counts as said: '' does not match 换垫片, whereas undefined would be skipped.
test.each<[what: string, changes: Parameters<typeof isReported>[0], there: boolean]>([
  ['this very report, by a server that does not tell who accepts', {}, true],
  ['one photo less', { dangerImage: ['a.jpg', 'b.jpg', 'c.jpg'] }, false],
  ['another level', { dangerDegree: 2 }, false],
  ['other words', { dispict: '法兰喷漏' }, false],
  ['another consequence', { result: '灼烫,' }, false],
  ['another deadline', { rectifyCloseTime: '2026-03-06' }, false],
  ['another rectifier', { rectifyOfficer: person('li_ming', '李明') }, false],
  ['another demand', { zgyqinfo: '' }, false],
])('%s', async (_, changes, there) => {
  vi.spyOn(http, 'get').mockImplementation((asked: unknown) =>
    Promise.resolve({ success: true, result: asked === listDangers ? [row] : { danger } } as never),
  )
  expect(await isReported({ ...said, ...changes })).toBe(there)
})
