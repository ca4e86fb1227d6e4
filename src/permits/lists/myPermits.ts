import { atMost } from '@/shell/atMost'
import { http, recordsOf } from '@/shell/http'
import { store } from '@/shell/store'
import { findRow } from '@/ui/findRow'
import type { Step } from '@/ui/useSubmit'
import { listApplications, listDoneTasks, listTasks, type ListRow } from '../requests'
import { applicationStatus } from '../states'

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

/** The applicant can change it and send it. */
export const isUnsent = ({ status }: ListRow) =>
  status === applicationStatus.draft || status === applicationStatus.withdrawn

/** Before anything is written: is it still in the user's hands? If no list tells, the server decides. */
export const lookFirst =
  (id: string | undefined, isTask: boolean): Step =>
  async () => {
    const look = async () => {
      const row = await findRow(isTask ? myTasks : myApplications, (one) => one.id === id)
      return Boolean(row && (isTask || isUnsent(row)))
    }
    const success = (await atMost(5000, look())) ?? true
    const message = isTask ? '该任务已由他人处理，或已被撤回' : '该申请已经提交，不能再更改'
    return success ? { success } : { success, message }
  }
