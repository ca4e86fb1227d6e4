import { http, recordsOf } from '@/shell/http'
import { store } from '@/shell/store'
import { listApplications, listDoneTasks, listTasks } from '../requests'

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

/** The task among those that the user has handled last. */
export const findHandled = async (id?: string) =>
  (await myDoneTasks(1)).find((one) => one.id === id)
