// @vitest-environment node
import { afterEach, beforeEach, expect, test } from 'vitest'
import { startPlant, type StartedPlant } from './start.ts'
import { signIn } from './testClient.ts'

let started: StartedPlant
// Each test gets a plant of its own, because reports change its dangers and messages.
beforeEach(async () => (started = await startPlant()))
afterEach(() => started.close())

function asPerson(username: string) {
  const { get, post } = signIn(started, username)
  return {
    get: (path: string, query: object) => get<never>(`/dp/dpDangerList/${path}`, query),
    post: (path: string, body: object) => post(`/dp/dpDangerList/${path}`, body),
  }
}

test('a danger goes from its finder to the rectifier, to the acceptor, back, and to its end', async () => {
  const [finder, rectifier, acceptor] = ['li_ming', 'zhangwei', 'wangfang'].map(asPerson)
  // Any file the plant already holds will do, since a report has to name a stored picture.
  const photo = [...started.plant.files.keys()][0]!
  // The second photo is left empty on purpose: the record read later must join the first and third
  // without a gap.
  const report = {
    ...{ xjjgindex: 3, yhstimgaa: photo, yhstimgbb: '', yhstimgcc: photo, yhxqinfo: '阀门<漏>' },
    ...{ yhdlId: '10', yhxlId: '101', zgrnameid: 'zhangwei', csrnameid: 'wangfang' },
  }
  expect(
    await finder!.post('addOneLog', { ...report, yhstimgaa: '图片不能超过10MB' }),
  ).toMatchObject({
    success: false,
  })
  // Subclass 101 belongs to main class 10; those of 11 start at 111, so this pair is refused.
  expect(await finder!.post('addOneLog', { ...report, yhdlId: '11' })).toMatchObject({
    success: false,
  })
  expect(await finder!.post('addOneLog', report)).toMatchObject({ success: true })
  expect(started.plant.messages[0]?.msgContent).toContain('阀门&lt;漏&gt;')

  // Level 3 finds the report because both the report's level and the filter's are turned into
  // degree "2"; source 2 keeps the finder's own dangers.
  const rows = (await finder!.get('getDangerList', { sourceId: 2, levelId: 3 })).result as {
    id: string
  }[]
  const yhzlid = rows[0]!.id
  // A function, not a value, so that each use reads the record afresh.
  const record = async () => (await finder!.get('queryById', { id: yhzlid })).result
  expect(await record()).toMatchObject({
    danger: { dangerImage: `${photo},${photo}`, dangerSubclass: '跑冒滴漏', finder: '李明' },
  })

  const mend = { yhzlid, zgstimgaa: photo, zgxqinfo: '换了垫片' }
  const judge = { yhzlid, ysresult: '2', ysinfo: '仍在漏' }
  // The wrong person is refused here, then the right person at the wrong time. After the
  // rectifier's first success the state is "2", so his repeated request fails too.
  expect(await finder!.post('rectifyHiddenDanger', mend)).toMatchObject({ success: false })
  expect(await acceptor!.post('checkHiddenDanger', judge)).toMatchObject({ success: false })
  expect(await rectifier!.post('rectifyHiddenDanger', mend)).toMatchObject({ success: true })
  expect(await rectifier!.post('rectifyHiddenDanger', mend)).toMatchObject({ success: false })
  expect(await acceptor!.post('checkHiddenDanger', judge)).toMatchObject({ success: true })
  expect(started.plant.messages[0]).toMatchObject({
    titile: '隐患验收不通过，请重新整改',
    msgContent: expect.stringContaining('仍在漏'),
  })

  const again = { ...mend, zgxqinfo: '换了阀门' }
  expect(await rectifier!.post('rectifyHiddenDanger', again)).toMatchObject({ success: true })
  expect(await acceptor!.post('checkHiddenDanger', { ...judge, ysresult: '1' })).toMatchObject({
    success: true,
  })
  // `toMatchObject` also compares array lengths, so this proves two entries in each history,
  // newest first.
  expect(await record()).toMatchObject({
    rectify: [{ suggestions: '换了阀门', officer: '张伟' }, { suggestions: '换了垫片' }],
    check: [{ type: '1' }, { type: '2' }],
  })
})
