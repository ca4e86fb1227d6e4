// @vitest-environment node
import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { WebSocket } from 'ws'
import { appPolicy, startPlant, type StartedPlant } from './start.ts'

/**
 * One plant serves all tests here, so what one of them changes, such as a phone number, is still
 * changed in the next.
 */
let started: StartedPlant
let token: string

beforeAll(async () => {
  started = await startPlant()
  // Signs in on the plant itself; the token lands in the same map that requests are checked
  // against.
  token = started.plant.signIn('li_ming', '123456').token
})
afterAll(() => started.close())

/**
 * The default for `as` is read at each call, after `beforeAll` has set the token. To send another
 * token without a body, a row has to pass `undefined` for the body.
 */
async function ask(method: string, path: string, body?: BodyInit, as = token) {
  // No content type is set: `fetch` adds the multipart boundary for a form by itself, and the
  // plant parses a text body as JSON whatever its type.
  const headers = { 'X-Access-Token': as }
  const answer = await fetch(started.url + path, { method, body, headers })
  return { status: answer.status, data: (await answer.json()) as Record<string, unknown> }
}

/**
 * Picture bytes under a name that ends in .html, the reverse of `page`. There are twelve of them,
 * which the download below counts.
 */
const picture = () => {
  const form = new FormData()
  const png = new Uint8Array([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a, 0, 0, 0, 0])
  form.append('file', new Blob([png]), '现场,[1].照片.html')
  return form
}

const page = () => {
  const form = new FormData()
  form.append('file', new Blob(['<script>alert(1)</script>']), 'photo.png')
  return form
}

// The rows are built before `beforeAll` runs, so they cannot contain the token or the address of
// the plant.
test.each<[what: string, ...request: Parameters<typeof ask>]>([
  ['wrong password', 'POST', '/sys/login', '{"username":"li_ming","password":"x"}'],
  ['unknown person', 'POST', '/sys/login', '{"username":"nobody","password":"123456"}'],
  ['sign-in with rubbish', 'POST', '/sys/login', 'rubbish'],
  ['unknown id', 'GET', '/sys/user/queryById?id=7'],
  ["another's summary", 'GET', '/dp/dpDangerList/getUserTaskInfo?userId=1001'],
  ["another's password", 'GET', '/sys/user/modifyPassword?userId=1001&password=x'],
  ['an empty password', 'GET', '/sys/user/modifyPassword?userId=1002&password='],
  ["another's profile", 'PUT', '/sys/user/appEdit', '{"id":"1001","realname":"x"}'],
  ["another's announcement", 'DELETE', '/sys/sysAnnouncementSend/delete?id=1001000'],
  ['a page number that is none', 'GET', '/sys/user/getAllUsers?pageNo=x'],
  ['a page in the clothes of a picture', 'POST', '/sys/common/upload', page()],
])('%s is refused', async (_what, ...request) => {
  const { status, data } = await ask(...request)
  // A refusal is an ordinary answer: HTTP 200, with `success` false and a message to show.
  expect(status).toBe(200)
  expect(data).toMatchObject({ success: false, message: expect.stringMatching(/./) })
})

// These fail outside the refusals, with the same status in the header and in the body. An unknown
// token gets 500 even on an unknown path, because the sign-in is checked before the 404. The
// slashes in the file row are encoded so that `fetch` does not resolve the dots before sending.
test.each<[what: string, status: number, ...request: Parameters<typeof ask>]>([
  ['no token', 500, 'GET', '/sys/user/queryById?id=1002', undefined, ''],
  ['an unknown token', 500, 'GET', '/nowhere', undefined, 'x'],
  ['an unknown path', 404, 'GET', '/nowhere'],
  ['a body that is no JSON', 400, 'PUT', '/sys/user/appEdit', '{"id":'],
  ['an unknown file', 404, 'GET', '/sys/common/static/..%2F..%2Fpackage.json', undefined, ''],
])('%s fails with its status', async (_what, status, ...request) => {
  expect(await ask(...request)).toMatchObject({ status, data: { status } })
})

test('a profile edit changes the person but not his rank', async () => {
  const body = JSON.stringify({ id: '1002', phone: '13800000000', identity: 2, orgCode: 'A01' })
  // The edit succeeds although it names `identity` and `orgCode`; the next request shows that
  // those two kept their values.
  expect((await ask('PUT', '/sys/user/appEdit', body)).data.success).toBe(true)
  const { data } = await ask('GET', '/sys/user/queryById?id=1002')
  expect(data.result).toMatchObject({ phone: '13800000000', identity: 1, orgCode: 'A03A01' })
  // This is the password used for signing in, which must not appear in any field of the answer.
  expect(JSON.stringify(data)).not.toContain('123456')
})

test('an uploaded picture comes back under its stored path', async () => {
  const { data } = await ask('POST', '/sys/common/upload', picture())
  // The comma is dropped, the brackets stay, and .html gives way to the ending that fits the
  // bytes.
  expect(data.message).toMatch(/^upload\/\d{4}\/\d{1,2}\/现场\[1\]\.照片_\d{13}\.png$/)
  // Fetched without a token, as an image element in a page would do it.
  const stored = await fetch(`${started.url}/sys/common/static/${String(data.message)}`)
  expect(stored.headers.get('Content-Type')).toBe('image/png')
  expect((await stored.arrayBuffer()).byteLength).toBe(12)
  expect(stored.headers.get('Content-Security-Policy')).toBe('sandbox')
  expect(stored.headers.get('X-Content-Type-Options')).toBe('nosniff')
})

test('the policy for the app stands in the server example too, and allows the script in index.html', () => {
  const [, script] = /<script>(.*?)<\/script>/s.exec(readFileSync('index.html', 'utf8'))!
  // The hash covers the exact text between the tags, so even a changed space in that script calls
  // for a new hash in `appPolicy` and in the README.
  expect(appPolicy).toContain(createHash('sha256').update(script!).digest('base64'))
  expect(readFileSync('README.md', 'utf8')).toContain(`"${appPolicy}"`)
})

// True means that the server lets the address through. The first row has `/../` only behind the
// question mark, where it does no harm to the match; the others hide the path behind semicolons,
// single or double encoding, backslashes or dot segments.
test.each([
  ['/act/50%25/%E7%8E%B0%E5%9C%BA..1?x=a;b/../c', true],
  ['/qorvel/view/743951770757451776?id=5', true],
  ['/sys/common;x/static/upload/a.html', false],
  ['/sys/common%3Bx/static/upload/a.html', false],
  ['/sys/common%253bx/static/upload/a.html', false],
  ['/qorvel/view/..;/..;/sys/common/static/upload/a.html', false],
  ['/qorvel/../sys/common/static/upload/a.html', false],
  ['/qorvel/%2e%2E/sys/common/static/upload/a.html', false],
  ['/sys%2fcommon%5cstatic\\upload/a.html', false],
  ['/sys\\common/static/upload/a.html', false],
  ['/qorvel/..', false],
])('the server example takes %s: %s', (path, taken) => {
  // The pattern is read from the README itself, so the documented example is what gets tested.
  const [, refused] = /\$request_uri ~\* "(.+)"\)/.exec(readFileSync('README.md', 'utf8'))!
  // In quotes, nginx reads two backslashes as one.
  expect(new RegExp(refused!.replaceAll('\\\\', '\\'), 'i').test(path)).toBe(!taken)
})

test('a notice reaches the phones of its person alone', async () => {
  const heard: string[] = []
  const phones = ['1001', '1002'].map((id) => {
    const phone = new WebSocket(`${started.url.replace('http', 'ws')}/websocket/${id}_app`)
    phone.on('message', (data) => heard.push(`${id} ${String(data)}`))
    return new Promise((resolve) => phone.on('open', resolve))
  })
  // A push reaches only sockets that are already connected, so both must be open first.
  await Promise.all(phones)
  started.plant.push('1001', 'topic')
  started.plant.push('1002', 'user')
  await expect.poll(() => heard).toHaveLength(2)
  // Sorted because two sockets may deliver in either order.
  expect(heard.sort()).toEqual(['1001 {"cmd":"topic"}', '1002 {"cmd":"user"}'])
})
