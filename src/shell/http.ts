import { config, networkTimeout, settings } from './config'
import type { Request } from './request'
import { hearServerTime } from './serverTime'
import { storage } from './storage'
import { denied, tip } from './tip'

export interface ApiResult<T = unknown> {
  success: boolean
  message?: string
  code?: number | string
  result?: T
}

interface RequestOptions {
  /** Tells the user of a failure here, for callers that show none themselves. */
  speaks?: boolean
  /** For signing in and out: needs no sign-in, and a failure is neither told nor taken for an expired one. */
  plain?: boolean
  /** How many milliseconds the answer may take. */
  patience?: number
  /** It goes out even while the app is being closed. */
  outlivesApp?: boolean
}

/** Any answer but HTTP 200, or no answer at all (then without `status` and `data`). */
export class HttpError extends Error {
  constructor(
    readonly status?: number,
    readonly data?: { status?: number; message?: string },
    /** It is certain that the server did nothing. */
    readonly refused = false,
  ) {
    super(data?.message ?? (status ? `HTTP ${status}` : 'no answer'))
  }
}

export const tokenKey = 'ACCESS_TOKEN'
const expiredMessage = 'Token失效，请重新登录'

/** The server did not listen, for want of a sign-in. */
export const lacksSignIn = (error: unknown) =>
  error instanceof HttpError && error.data?.message === expiredMessage

/** The server has listened and said no: asking the same again is of no use. */
export const saidNo = (error: unknown): error is HttpError =>
  error instanceof HttpError && error.refused && Boolean(error.status) && !lacksSignIn(error)

/** What the server says with these is meant for its engineers. */
const silent = [401, 404, 500, 504]
const isSilent = ({ data }: HttpError) => silent.includes(Number(data?.status))

/** What the server gives as its reason, where that is meant for the user. */
export const reasonOf = (error: unknown) =>
  error instanceof HttpError && !isSilent(error) ? error.data?.message : undefined

export const fallbackMessage = '请求出现错误，请稍后再试'

let signInExpired = async () => {}
let expiring = false
let expiries = 0

/** Tells sign-ins apart: a late answer to a request of an earlier one must not end the present one. */
const currentSignIn = () => `${expiries} ${storage.get<string>(tokenKey) ?? ''}`

/** What happens once when the server no longer knows the sign-in. */
export function onSignInExpired(handler: () => Promise<void>) {
  signInExpired = handler
}

async function expire() {
  if (expiring) return
  expiring = true
  try {
    await signInExpired()
  } finally {
    expiries++
    expiring = false
  }
}

const saysNothingWasDone = (status: number, data?: { message?: string }) =>
  (status >= 400 && status < 500) || data?.message === expiredMessage

function judge(error: HttpError, options: RequestOptions, signIn: string) {
  if (!error.data || options.plain) return
  if (lacksSignIn(error)) {
    if (signIn === currentSignIn()) void expire()
    return
  }
  if (options.speaks && !isSilent(error)) tip.error(error.data.message || fallbackMessage)
}

type Params = Record<string, unknown>
/** What is sent under each of a request's names. */
type Sent<Field extends string> = { readonly [name in Field]?: unknown }

function withQuery(path: string, params: Params) {
  const query = new URLSearchParams()
  for (const [key, value] of Object.entries(params)) {
    if (value !== undefined && value !== null) query.append(key, String(value))
  }
  const text = query.toString()
  return path + (text && `?${text}`)
}

const gap = /[[,]\s*null\s*[\],]/
/** Lists come without their empty entries, which would break the pages that draw them. */
const withoutGaps = (_: string, value: unknown) =>
  Array.isArray(value) ? value.filter((entry) => entry !== null) : value

function parse(text: string) {
  try {
    // With a look at every value a long history takes three times as long to read.
    const data: unknown = JSON.parse(text, gap.test(text) ? withoutGaps : undefined)
    return typeof data === 'object' && data !== null ? data : undefined
  } catch {
    return undefined
  }
}

/** While nobody is signed in no request is sent; it fails with what the server would answer. */
const signedOut = () => new HttpError(500, { status: 500, message: expiredMessage }, true)

interface Answer {
  status: number
  text: string
  date: string | null
}

/** Brings a request to the server; anything but an `HttpError` means that no answer came. */
export type Way = (url: string, request: RequestInit, patience: number) => Promise<Answer>

const byFetch: Way = async (url, request, patience) => {
  const waiting = new AbortController()
  const timer = setTimeout(() => waiting.abort(), patience)
  try {
    const answer = await fetch(url, { ...request, signal: waiting.signal })
    const text = await answer.text()
    return { status: answer.status, text, date: answer.headers.get('Date') }
  } finally {
    clearTimeout(timer)
  }
}

/** With `body` as JSON, or a form with a file. */
export async function send<T>(
  method: string,
  path: string,
  body?: unknown,
  options: RequestOptions = {},
  way = byFetch,
): Promise<ApiResult<T>> {
  const signIn = currentSignIn()
  const token = storage.get<string>(tokenKey)
  if (settings()) await settings()
  const offline = !navigator.onLine
  const headers: HeadersInit = { 'X-Access-Token': token ?? '' }
  const isForm = body instanceof FormData
  if (body && !isForm) headers['Content-Type'] = 'application/json;charset=UTF-8'
  const request: RequestInit = {
    method,
    headers,
    body: isForm ? body : JSON.stringify(body),
    keepalive: options.outlivesApp,
    // A kept answer may be old, and the browser lets a request wait for an earlier one that hangs.
    cache: 'no-store',
  }
  try {
    if (!options.plain && !token) throw signedOut()
    const answer = await way(config.apiUrl + path, request, options.patience ?? networkTimeout)
    const { status, text, date } = answer
    const data = parse(text)
    // A gateway's page may be old, or the clock of the gateway wrong.
    if (data) hearServerTime(date)
    if (status === 200 && data) return data as ApiResult<T>
    // A gateway on the way answers with a page of its own in place of a record.
    const told = status === 403 ? { message: denied } : (data ?? (text ? { status } : undefined))
    throw new HttpError(status, told, saysNothingWasDone(status, data))
  } catch (failure) {
    const error =
      failure instanceof HttpError
        ? failure
        : new HttpError(undefined, undefined, offline && !navigator.onLine)
    judge(error, options, signIn)
    throw error
  }
}

/** Fills the `:name` parts of the path; gives the path and what is left to send. */
function fill({ path }: Request, sent: Params = {}) {
  const rest = { ...sent }
  const filled = path.replace(/:(\w+)/g, (_, name: string) => {
    const value = encodeURIComponent(String(rest[name] ?? ''))
    delete rest[name]
    return value
  })
  return [filled, rest] as const
}

const asks =
  (method: string, inAddress: boolean) =>
  <Field extends string, Result>(
    request: Request<Field, Result>,
    sent?: Sent<NoInfer<Field>>,
    options?: RequestOptions,
  ) => {
    const [path, rest] = fill(request, sent)
    return inAddress
      ? send<Result>(method, withQuery(path, rest), undefined, options)
      : send<Result>(method, path, rest, options)
  }

/**
 * Sends the requests that the features list in their `requests.ts`, with what each of them names:
 * `http.get(readUser, { id })`.
 */
export const http = {
  get: asks('GET', true),
  post: asks('POST', false),
  put: asks('PUT', false),
  delete: asks('DELETE', true),
}

/** What the server answered with; its refusal is a failure like any other. */
export function resultOf<T>({ success, message, result }: ApiResult<T>): T | undefined {
  if (!success) throw new HttpError(200, { message }, true)
  return result
}

interface RecordPage<T> {
  records?: T[]
}

/** The rows of a list answer, which comes as a page of records or as a plain list. */
export function recordsOf<T>(answer: ApiResult<RecordPage<T> | T[]>): T[] {
  const result = resultOf(answer)
  return listOf(Array.isArray(result) ? result : result?.records)
}

/** A list as it stands in an answer. Anything else there is a failure, not an empty list. */
export function listOf<T>(rows: T[] | undefined): T[] {
  if (!Array.isArray(rows ?? [])) throw new HttpError(200)
  return rows ?? []
}
