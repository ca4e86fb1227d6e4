import { config, networkTimeout, settings } from './config'
import type { Request } from './request'
import { storeFile } from './requests'
import { hearServerTime } from './serverTime'
import { storage } from './storage'
import { tip } from './tip'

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
  onProgress?: (part: number) => void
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

/** What the server gives as its reason, where it has refused. */
export const refusalOf = (error: unknown) => (saidNo(error) ? error.data?.message : undefined)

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
  const { status, message } = error.data
  if (lacksSignIn(error)) {
    if (signIn === currentSignIn()) void expire()
    return
  }
  if (!options.speaks || [401, 404, 500, 504].includes(Number(status))) return
  tip.error(status === 403 ? '拒绝访问' : message || fallbackMessage)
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

async function send<T>(method: string, path: string, body?: unknown, options: RequestOptions = {}) {
  const { patience = networkTimeout, onProgress } = options
  const signIn = currentSignIn()
  const token = storage.get<string>(tokenKey)
  if (settings()) await settings()
  return new Promise<ApiResult<T>>((resolve, reject) => {
    const request = new XMLHttpRequest()
    const offline = !navigator.onLine
    const fail = (error: HttpError) => {
      judge(error, options, signIn)
      reject(error)
    }
    if (!options.plain && !token) return fail(signedOut())
    request.open(method, config.apiUrl + path)
    request.timeout = patience
    request.setRequestHeader('X-Access-Token', token ?? '')
    request.onload = () => {
      const { status, responseText } = request
      const data = parse(responseText)
      // A gateway's page may be old, or the clock of the gateway wrong.
      if (data) hearServerTime(request.getResponseHeader('Date'))
      if (status === 200 && data) return resolve(data as ApiResult<T>)
      // A gateway on the way answers with a page of its own in place of a record.
      const told = data ?? (responseText ? { status } : undefined)
      fail(new HttpError(status, told, saysNothingWasDone(status, data)))
    }
    request.onerror = () => fail(new HttpError(undefined, undefined, offline && !navigator.onLine))
    request.ontimeout = request.onabort = () => fail(new HttpError())
    if (onProgress) {
      const begun = performance.now()
      request.upload.onprogress = ({ loaded, total }) => {
        // A picture that still moves on a weak network is given its time.
        request.timeout = performance.now() - begun + patience
        onProgress(loaded / (total || 1))
      }
    }
    if (body instanceof FormData) {
      request.send(body)
    } else if (body === undefined) {
      request.send()
    } else {
      request.setRequestHeader('Content-Type', 'application/json;charset=UTF-8')
      request.send(JSON.stringify(body))
    }
  })
}

/** Fills the parts of the path that stand for something sent, and gives the rest of it. */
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

  /** Sends something whose answer nobody reads, even while the app is being closed. */
  async tell<Field extends string>(request: Request<Field>, sent: Sent<NoInfer<Field>>) {
    if (!storage.get(tokenKey)) throw signedOut()
    const { ok, status } = await fetch(config.apiUrl + request.path, {
      method: 'POST',
      keepalive: true,
      headers: {
        'X-Access-Token': storage.get<string>(tokenKey) ?? '',
        'Content-Type': 'application/json;charset=UTF-8',
      },
      body: JSON.stringify(sent),
    })
    if (!ok) throw new HttpError(status, undefined, saysNothingWasDone(status))
  },

  /** Stores a file on the server and gives its stored path. */
  async upload(file: Blob, options: RequestOptions = {}): Promise<string> {
    const form = new FormData()
    const name = file instanceof File ? file.name : 'picture.png'
    // The stored path carries the name: records join paths with commas, addresses end at #, ? and ;, and
    // a portrait with a bracket in its path counts as none.
    form.append('file', file, name.replace(/[,;#?%[\]]/g, '_'))
    const answer = await send('POST', storeFile.path, form, options)
    if (!answer.success || !answer.message) throw new HttpError(200, answer, true)
    return answer.message
  },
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
