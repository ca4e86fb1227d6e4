import { http, recordsOf } from '@/shell/http'
import { store } from '@/shell/store'

/** A row of any of the four lists, as the server gives it. */
export interface ListRow {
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
  /** The applicant has saved it last and not sent it yet. */
  savedLast?: boolean
}

const pageSize = 10

const rows = async (path: string, search: object, pageNo: number) =>
  recordsOf(
    await http.get<{ records: ListRow[] }>(path, {
      userId: store.userid,
      ...search,
      pageSize,
      pageNo,
    }),
  )

/** The signed-in user's permits and tasks, page by page. */
export const myApplications = (pageNo: number) => rows('/actBusiness/listData', {}, pageNo)
export const myTasks = (pageNo: number, name = '') =>
  rows('/actTask/todoList', { name, needData: true }, pageNo)
export const myDoneTasks = (pageNo: number, name = '') =>
  rows('/actTask/doneList', { name, needData: true }, pageNo)

/** The task among those that the user has handled last. */
export const findHandled = async (id?: string) =>
  (await myDoneTasks(1)).find((one) => one.id === id)
