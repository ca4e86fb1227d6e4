/*
 * Declares the calls that permits make to the server: a path, the names of its parameters and,
 * where given, the type of the answer. Nothing is sent from here; callers hand a declaration to
 * `http`, as `myTasks` does with `listTasks`. In a `ListRow` everything but the id may be absent,
 * so readers have to cope with gaps.
 */
import { request } from '../shell/request'
import type { Values } from './field'

/**
 * A node can come without users; a rejection then names the people of the current node instead.
 */
interface Users {
  users?: { username: string; realname?: string }[]
}

/** A row of any of the four lists, as the server gives it. */
export interface ListRow {
  /**
   * The application's id in the user's own list, but the task's in the task lists, where `tableId`
   * tells the permit.
   */
  id: string
  tableId?: string
  tableName?: string
  businessTable?: string
  procDefId?: string
  procInstId?: string
  routeName?: string
  key?: string
  opinion?: string
  name?: string
  title?: string
  processName?: string
  currTaskName?: string
  description?: string
  version?: string | number
  owner?: string
  applyer?: string
  priority?: number
  isSuspended?: boolean
  deleteReason?: string
  comment?: string
  duration?: number | null
  status?: number
  result?: number
  createTime?: string
  updateTime?: string
  applyTime?: string
}

/**
 * Gives bare rows, whereas the lists below wrap them in `records`.
 */
export const listTemplates = request(
  '/activiti_process/listData',
  'status',
  'roles',
  'zx',
  'pageNo',
).gives<ListRow[]>()

export const listApplications = request(
  '/actBusiness/listData',
  'userId',
  'pageSize',
  'pageNo',
).gives<{ records: ListRow[] }>()
const searchTasks = (path: string) =>
  request(path, 'userId', 'name', 'needData', 'pageSize', 'pageNo').gives<{ records: ListRow[] }>()
export const listTasks = searchTasks('/actTask/todoList')
export const listDoneTasks = searchTasks('/actTask/doneList')

export const readPermit = request('/actBusiness/getForm', 'tableId', 'tableName').gives<Values>()

/** Beside these, a save sends the values of the fields that `filedNames` names. */
const save = (path: string) =>
  request<string>(path, 'procDefId', 'procDeTitle', 'tableName', 'tableId', 'filedNames')
/**
 * With `filedNames` as `analysis,test_time`, the same body also carries the keys `analysis` and
 * `test_time`.
 */
export const addPermit = save('/actBusiness/phoneAdd')
export const savePermit = save('/actBusiness/editFormPhone')

export const apply = request(
  '/actBusiness/applyPhone',
  'procDefId',
  'id',
  'title',
  'assignees',
  'firstGateway',
)
export const withdraw = request('/actBusiness/cancelPhone', 'procInstId', 'id', 'reason')

export const findFirstNode = request(
  '/actProcessIns/getFirstNode',
  'procDefId',
  'tableId',
  'tableName',
).gives<Users>()
export const readNode = request(
  '/activiti_process/getNode/',
  'nodeId',
  'tableName',
  'tableId',
).gives<Users>()

export interface HistoryStep {
  name?: string
  assignees?: { username?: string; realname?: string }[]
  /**
   * `stepState` takes a step for rejected when this contains 驳回.
   */
  deleteReason?: string
  comment?: string
  duration?: number | null
  createTime?: string
  /**
   * Empty while the step is still open.
   */
  endTime?: string | null
}

/**
 * The order differs between servers, so sort with `newestFirst` before reading steps by their
 * place.
 */
export const listHistory = request('/actTask/historicFlow/:process', 'process').gives<
  HistoryStep[]
>()
/** Where a task can be sent back to. */
export interface BackTarget {
  /**
   * The applicant's key is -1, as a number or as a string.
   */
  key: string | number
  name: string
}

export const listBackTargets = request('/actTask/getBackList/:process', 'process').gives<
  BackTarget[]
>()

export const passTask = request(
  '/actTask/passPhone',
  'id',
  'procInstId',
  'priority',
  'comment',
  'assignees',
  'backTaskKey',
  'sendEmail',
  'sendMessage',
  'sendSms',
  'type',
  'userId',
)
/**
 * `assignees` is null for the applicant; for a node it is usernames with a comma after each, as in
 * `zhao,li_si,`.
 */
const returnTask = (path: string) =>
  request(path, 'id', 'procInstId', 'procDefId', 'backTaskKey', 'assignees', 'priority', 'comment')
export const returnToApplicant = returnTask('/actTask/backPhone')
export const returnToNode = returnTask('/actTask/backToTaskPhone')
export const keepOpinion = request(
  '/actTask/updateOpinion',
  'tableName',
  'tableId',
  'field',
  'comment',
)

/** Renews the printed permit; every kind has a path of its own for it. */
export const renewReport = (path: string) => request(path, 'id')
