import { randomUUID } from 'node:crypto'
import { Hono, type Context } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import type { Request } from '../src/shell/request.ts'
import { practiceDangers } from './dangers/practice.ts'
import { dateTime, daysAgo } from './dates.ts'
import {
  practiceDepartments,
  practicePeople,
  practicePositions,
  type Department,
  type Duty,
  type Person,
} from './people.ts'

export interface ApiResult<Result = unknown> {
  success: boolean
  message: string
  code: number
  result: Result
}

export function ok<Result>(result: Result, message = '操作成功'): ApiResult<Result> {
  return { success: true, message, code: 200, result }
}

class Refusal extends Error {}

/** Ends the call with `success` false: `const task = tasks.get(id) ?? refuse('任务不存在')`. */
export function refuse(message: string): never {
  throw new Refusal(message)
}

/** One request of a signed-in person, with what he sent. */
export class Call {
  constructor(
    readonly me: Person,
    readonly context: Context,
    /** Path and query parameters and the fields of a JSON body, all in one. */
    readonly sent: Record<string, unknown>,
  ) {}

  /** A text (or number, as text) that must be there. */
  text(name: string): string {
    return this.optional(name) || refuse(`缺少参数 ${name}`)
  }

  /** The same, '' where it is missing. */
  optional(name: string): string {
    const value = this.sent[name]
    if (value === undefined || value === null) return ''
    if (typeof value === 'object') refuse(`参数 ${name} 格式错误`)
    return String(value).trim()
  }

  number(name: string, fallback?: number): number {
    const text = this.optional(name)
    if (text === '' && fallback !== undefined) return fallback
    const number = Number(text)
    return text === '' || !Number.isFinite(number) ? refuse(`参数 ${name} 格式错误`) : number
  }

  /** Refuses when the named parameter (a user id) is somebody else's. */
  mine(name = 'userId'): void {
    const id = this.optional(name)
    if (id && id !== this.me.id) refuse('无权操作他人的数据')
  }

  /** From when on a list is wanted, by its date range `riqiquj`; '' when from the beginning. */
  since(): string {
    const range = this.optional('riqiquj') || '1'
    const days = { 1: Infinity, 2: 7, 3: 30 }[range] ?? refuse('日期区间不存在')
    return days === Infinity ? '' : daysAgo(days)
  }

  /** The part of the rows that `pageNo` and `pageSize` ask for, as a plain list. */
  page<Row>(rows: Row[]): Row[] {
    const { pageNo, pageSize } = this.paging()
    return rows.slice((pageNo - 1) * pageSize, pageNo * pageSize)
  }

  /** The same as a record page. */
  records<Row>(rows: Row[]) {
    const { pageNo, pageSize } = this.paging()
    return { records: this.page(rows), total: rows.length, size: pageSize, current: pageNo }
  }

  private paging() {
    const pageNo = Math.trunc(this.number('pageNo', 1))
    if (pageNo < 1) refuse('页码从 1 开始')
    const pageSize = Math.min(200, Math.max(1, Math.trunc(this.number('pageSize', 10))))
    return { pageNo, pageSize }
  }
}

/** Without `fields` the handler itself judges what is sent. */
type Asked = Pick<Request, 'path'> & Partial<Request>

type Handler = (call: Call) => ApiResult | Response | Promise<ApiResult | Response>

/** An announcement or system message as it lies in one person's box. */
export interface Message {
  id: string
  anntId: string
  userId: string
  titile: string
  msgCategory: '1' | '2'
  msgAbstract: string
  msgContent: string
  sender: string
  sendTime: string
  readFlag: '0' | '1'
  openType?: string
  openPage?: string
  emailTitle?: string
  busId?: string
}

/** One person studying one material. */
export interface Study {
  id: string
  userId: string
  docId: string
  startTime: string
  endTime?: string
}

export type Counter = 'not_patrol_num' | 'not_rectify_num' | 'not_check_num'

const expired = { status: 500, message: 'Token失效，请重新登录' }

/** The practice plant: people, sign-ins and a registry of paths, all in memory. */
export class Plant {
  readonly app = new Hono({ strict: false })
  readonly people = practicePeople()
  readonly departments = practiceDepartments()
  readonly positions = practicePositions()
  readonly messages: Message[] = []
  readonly dangers = practiceDangers()
  /** The counters on a person's home card; the subject that knows a number puts its rule here. */
  readonly counters: Partial<Record<Counter, (person: Person) => number>> = {}
  /** Who studied which training material from when to when. */
  readonly studies: Study[] = []
  /** Stored files by their path. */
  readonly files = new Map<string, Uint8Array>()

  private readonly tokens = new Map<string, Person>()
  private readonly listeners = new Set<(userId: string, cmd: string) => void>()

  constructor() {
    this.app.use(
      bodyLimit({
        maxSize: 12 * 1024 * 1024,
        onError: (context) => context.json({ status: 413, message: '文件过大' }, 413),
      }),
    )
    this.app.notFound((context) =>
      this.signedIn(context)
        ? context.json({ status: 404, message: '路径不存在' }, 404)
        : context.json(expired, 500),
    )
    this.app.onError((error, context) => {
      console.error(context.req.method, context.req.path, error)
      return context.json({ status: 500, message: '服务器内部错误' }, 500)
    })
  }

  get = (request: Asked, handler: Handler) => this.register('GET', request, handler)
  post = (request: Asked, handler: Handler) => this.register('POST', request, handler)
  put = (request: Asked, handler: Handler) => this.register('PUT', request, handler)
  delete = (request: Asked, handler: Handler) => this.register('DELETE', request, handler)

  private register(method: string, { path, fields }: Asked, handler: Handler): void {
    // The router takes the last slash off an address before it looks that up.
    this.app.on(method, path.replace(/\/$/, ''), async (context) => {
      const me = this.signedIn(context)
      if (!me) return context.json(expired, 500)
      const body = await jsonBody(context)
      if (!body) return context.json({ status: 400, message: '请求格式错误' }, 400)
      const sent = { ...body, ...context.req.query(), ...context.req.param() }
      return answer(context, () => {
        const unknown = Object.keys(sent).find((name) => fields && !fields.includes(name))
        return unknown ? refuse(`没有参数 ${unknown}`) : handler(new Call(me, context, sent))
      })
    })
  }

  signIn(username: string, password: string): { token: string; person: Person } {
    const person = this.people.find((one) => one.username === username)
    if (!person || person.password !== password) refuse('用户名或密码错误')
    const token = randomUUID()
    this.tokens.set(token, person)
    return { token, person }
  }

  signOut(token: string): void {
    this.tokens.delete(token)
  }

  signedIn(context: Context): Person | undefined {
    return this.tokens.get(context.req.header('X-Access-Token') ?? '')
  }

  person(username: string): Person | undefined {
    return this.people.find((one) => one.username === username)
  }

  /** People who have left are shown by their user names. */
  nameOf(username: string): string {
    return this.person(username)?.realname ?? username
  }

  withDuty(duty: Duty): Person[] {
    return this.people.filter((one) => one.duties.includes(duty))
  }

  department(id: string): Department | undefined {
    return this.departments.find((one) => one.id === id)
  }

  departmentOf(person: Person): Department | undefined {
    return this.department(person.departId)
  }

  /** Whether a department is this unit or belongs to it. */
  within(departId: string, unitId: string): boolean {
    for (let id = departId; id; id = this.department(id)?.parentId ?? '')
      if (id === unitId) return true
    return false
  }

  /** The unit at the top, such as a workshop, to which a department belongs. */
  workshopOf(departId: string): string {
    const above = this.department(departId)?.parentId
    return above ? this.workshopOf(above) : departId
  }

  positionOf(person: Person): string {
    return this.positions.find((one) => one.code === person.post)?.name ?? person.post
  }

  storeDrawings(drawings: Iterable<readonly [path: string, svg: string]>): void {
    for (const [path, svg] of drawings) this.files.set(path, new TextEncoder().encode(svg))
  }

  /** Sends a notice over the web socket to every phone on which this person is signed in. */
  push(userId: string, cmd: 'topic' | 'user' | 'email'): void {
    for (const listener of this.listeners) listener(userId, cmd)
  }

  onPush(listener: (userId: string, cmd: string) => void): () => void {
    this.listeners.add(listener)
    return () => this.listeners.delete(listener)
  }

  /** Puts a message into somebody's box and tells his phone; a system message unless told otherwise. */
  notify(person: Person, title: string, html: string, more: Partial<Message> = {}): void {
    const message: Message = {
      id: randomUUID(),
      anntId: randomUUID(),
      userId: person.id,
      titile: title,
      msgCategory: '2',
      msgAbstract: '',
      msgContent: html,
      sender: '系统',
      sendTime: dateTime(),
      readFlag: '0',
      ...more,
    }
    this.messages.unshift(message)
    this.push(person.id, message.msgCategory === '1' ? 'topic' : 'user')
  }
}

/** Runs a handler; what it refuses becomes an answer with `success` false. */
export async function answer(
  context: Context,
  work: () => ApiResult | Response | Promise<ApiResult | Response>,
): Promise<Response> {
  try {
    const result = await work()
    return result instanceof Response ? result : context.json(result)
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return context.json({ success: false, message: error.message, code: 500, result: null })
  }
}

/** The fields of a JSON body; {} without one, nothing when it is no JSON object. */
export async function jsonBody(context: Context): Promise<Record<string, unknown> | undefined> {
  if (context.req.header('Content-Type')?.startsWith('multipart/')) return {}
  const text = await context.req.text()
  if (!text.trim()) return {}
  try {
    const body: unknown = JSON.parse(text)
    if (body && typeof body === 'object' && !Array.isArray(body)) return { ...body }
  } catch {
    // Answered like any other that is no object.
  }
  return undefined
}
