import type { PageTaking } from '@/pages'
import { http, recordsOf } from '@/shell/http'
import { usePage } from '@/shell/navigation'
import { store } from '@/shell/store'
import { findRow } from '@/ui/findRow'
import type { Step } from '@/ui/useSubmit'
import type { PermitQuery } from './permitPages'
import { listApplications, listDoneTasks, listTasks } from './requests'

const pageSize = 10

const page = (pageNo: number, more?: { name: string; needData: boolean }) => ({
  userId: store.userid,
  ...more,
  pageSize,
  pageNo,
})

/** The signed-in user's permits and tasks, page by page. */
export const myApplications = async (pageNo: number) =>
  recordsOf(await http.get(listApplications, page(pageNo)))
export const myTasks = async (pageNo: number, name = '') =>
  recordsOf(await http.get(listTasks, page(pageNo, { name, needData: true })))
export const myDoneTasks = async (pageNo: number, name = '') =>
  recordsOf(await http.get(listDoneTasks, page(pageNo, { name, needData: true })))

export const findApplication = (id?: string) => findRow(myApplications, (one) => one.id === id)

/** The task among those that the user has handled last. */
export const findHandled = async (id?: string) =>
  (await myDoneTasks(1)).find((one) => one.id === id)

/**
 * Anybody can write a link that shows one permit and names the task of another. A task that is not in the
 * user's own list is left to the server.
 */
export function useLinkCheck(list: typeof myApplications): Step[] {
  const { query, fromLink } = usePage<PageTaking<PermitQuery>>()
  const check: Step = async () => {
    const row = await findRow(list, ({ id }) => id === query.zypid).catch(() => undefined)
    const isOther = row?.tableId && row.tableId !== query.tableid
    return isOther ? { success: false, message: '该链接指向的是另一张作业票' } : { success: true }
  }
  return fromLink ? [check] : []
}
