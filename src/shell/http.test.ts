/*
 * Runs the real request code against a fake `fetch`, which answers from the shared `reply` and
 * notes in `sent` what reached it. A failure is followed through its three effects: the error
 * thrown, the notice shown and the call of the expiry handler. Each test sets `reply` before it
 * asks, while the token and the noted calls are renewed before every test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  fallbackMessage,
  http,
  HttpError,
  onSignInExpired,
  reasonOf,
  recordsOf,
  tokenKey,
} from './http'
import { request } from './request'
import { storage } from './storage'
import { tip } from './tip'

/** Answers every request with what `reply` says; no status means that no answer comes. */
const reply = { status: 200 as number | undefined, body: '' }
const sent: Array<{ url: string } & RequestInit> = []

const fakeFetch = async (url: string, request: RequestInit) => {
  sent.push({ url, ...request })
  const { status, body } = reply
  await Promise.resolve()
  if (status === undefined) throw new TypeError('Failed to fetch')
  return new Response(body, { status })
}

const error = vi.spyOn(tip, 'error').mockImplementation(() => {})
/**
 * Drops the token as a real sign-out would; the tests of expiry depend on that change.
 */
const expired = vi.fn(async () => storage.remove(tokenKey))
onSignInExpired(expired)

beforeEach(() => {
  vi.stubGlobal('fetch', fakeFetch)
  // This forgets the calls but keeps the implementations, so the handler registered once above
  // goes on working.
  vi.clearAllMocks()
  sent.length = 0
  storage.set(tokenKey, 'token-1')
})

const lost = 'Token失效，请重新登录'

// Each row gives the HTTP status, the body, the notice expected and how often the expiry handler
// runs. Whether a notice is silent depends on the status inside the body. The gateway's page is no
// record, so it has no message and the fallback is shown.
test.each([
  ['access denied', 403, { status: 403, message: 'x' }, '拒绝访问', 0],
  ['lost sign-in', 500, { status: 500, message: lost }, undefined, 1],
  ['fault of the server', 500, { status: 500, message: '数据库错误' }, undefined, 0],
  ['unknown path', 404, { status: 404, message: 'x' }, undefined, 0],
  ['another status', 400, { status: 400, message: '参数错误' }, '参数错误', 0],
  ['maintenance', 503, { status: 503, message: '系统维护中' }, '系统维护中', 0],
  ['no message', 400, {}, fallbackMessage, 0],
  ['not quite success', 201, { message: '已创建' }, '已创建', 0],
  ['a gateway on the way', 502, '<html>', fallbackMessage, 0],
  ['no answer', undefined, {}, undefined, 0],
])('%s', async (_, status, body, notice, expiries) => {
  Object.assign(reply, { status, body: JSON.stringify(body) })
  const failure: unknown = await http.get(request('/x'), {}, { speaks: true }).catch((one) => one)
  expect(failure).toBeInstanceOf(HttpError)
  // The fallback is only ever a notice; as a reason it counts as none.
  expect(reasonOf(failure)).toBe(notice === fallbackMessage ? undefined : notice)
  expect(error.mock.calls).toEqual(notice ? [[notice]] : [])
  expect(expired).toHaveBeenCalledTimes(expiries)
})

// A 4xx status or the message of a lost sign-in proves that nothing was done. After a 504, or with
// no answer, the server may still have acted, so `refused` stays false.
test.each([
  [undefined, '', false],
  [200, '<html>请先登录网络</html>', false],
  [500, '{"status":500,"message":"数据库错误"}', false],
  [500, `{"status":500,"message":"${lost}"}`, true],
  [504, '<html>', false],
  [413, '<html>', true],
])('whether the server surely did nothing: %s %s', async (status, body, refused) => {
  Object.assign(reply, { status, body })
  await expect(http.post(request('/x'))).rejects.toMatchObject({ refused })
})

test('a request of a phone without a network never left it', async () => {
  reply.status = undefined
  // `send` looks at this before the request and again after the failure, and both must say
  // offline.
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  await expect(http.post(request('/x'))).rejects.toMatchObject({ refused: true })
  online.mockRestore()
})

test('without a sign-in nothing goes out but signing in and out, and the user is led to sign in', async () => {
  storage.remove(tokenKey)
  await expect(http.get(request('/a'))).rejects.toMatchObject({ refused: true })
  expect(expired).toHaveBeenCalledTimes(1)
  Object.assign(reply, { status: 200, body: '{"success":true}' })
  await http.post(request('/sys/login'), {}, { plain: true })
  // The first request failed before `fetch`, so only the sign-in was noted.
  expect(sent.map(({ url }) => url)).toEqual([`${location.origin}/sys/login`])
})

test('several requests that fail after an expiry start one expiry flow', async () => {
  Object.assign(reply, { status: 500, body: JSON.stringify({ status: 500, message: lost }) })
  await Promise.allSettled([
    http.get(request('/a')),
    http.get(request('/b')),
    http.post(request('/c')),
  ])
  // The first failure runs the handler, which removes the token at once; the other two then no
  // longer match the present sign-in.
  expect(expired).toHaveBeenCalledTimes(1)
})

test('a late answer to the former person does not end the present sign-in', async () => {
  Object.assign(reply, { status: 500, body: JSON.stringify({ status: 500, message: lost }) })
  const late = http.get(request('/a'))
  // `send` has noted its sign-in and called `fetch` by now, so the answer is judged against a
  // token that has changed since.
  storage.set(tokenKey, 'token-2')
  await expect(late).rejects.toBeInstanceOf(HttpError)
  expect(expired).not.toHaveBeenCalled()
})

test('a request carries the present token, its parameters and its body', async () => {
  Object.assign(reply, { status: 200, body: '{"success":true,"result":[1]}' })
  const answer = await http.get(request('/a/b', 'name', 'none').gives<number[]>(), {
    name: '张 & 李',
    none: undefined,
  })
  expect(recordsOf(answer)).toEqual([1])
  await http.post(request('/sys/login', 'a'), { a: 1 })
  await http.get(request('/task/:id/steps', 'id', 'page'), { id: '../a?b', page: 2 })
  // A query writes a space as `+` where `encodeURIComponent` writes `%20`; the undefined parameter
  // is left out.
  expect(sent[0]).toMatchObject({
    url: `${location.origin}/a/b?name=${encodeURIComponent('张 & 李').replaceAll('%20', '+')}`,
    headers: { 'X-Access-Token': 'token-1' },
  })
  expect(sent[1]).toMatchObject({ url: `${location.origin}/sys/login`, body: '{"a":1}' })
  // The slash and question mark are encoded, so the id stays one part of the path, and it is not
  // repeated in the query.
  expect(sent[2]!.url).toBe(`${location.origin}/task/..%2Fa%3Fb/steps?page=2`)
})

// Nulls are dropped from lists at any depth, as `[null,2]` inside a record shows; a null in place
// of the whole list reads as empty.
test.each([
  ['[null,{"id":1}]', [{ id: 1 }]],
  ['{"records":[{"id":1,"parts":[null,2]},null]}', [{ id: 1, parts: [2] }]],
  ['{"records":null}', []],
  ['null', []],
])('an empty entry costs its own line: of %s there are %j', async (result, rows) => {
  Object.assign(reply, { status: 200, body: `{"success":true,"result":${result}}` })
  expect(recordsOf(await http.get(request('/x').gives<object[]>()))).toEqual(rows)
})

test('records that are no list have failed, there are not none', async () => {
  Object.assign(reply, { status: 200, body: '{"success":true,"result":{"records":"x"}}' })
  const answer = await http.get(request('/x').gives<object[]>())
  // The request itself succeeds; the failure comes only when its rows are read.
  expect(() => recordsOf(answer)).toThrow(HttpError)
})
