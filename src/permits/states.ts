/** The server's codes for how far an application is and how it ended. */
export const applicationStatus = { draft: 0, underWay: 1, ended: 2, withdrawn: 3 } as const
/**
 * Not to be mixed up with the status: 2 is `ended` there but `passed` here, and 3 is `withdrawn`
 * there but `rejected` here.
 */
export const applicationResult = { none: 0, underWay: 1, passed: 2, rejected: 3 } as const

/**
 * How one code is shown; `id` has to equal the number that the server sends.
 */
export interface State {
  id: number
  name: string
  colour: 'blue' | 'orange' | 'green' | 'red'
}

export const statuses: readonly State[] = [
  { id: applicationStatus.draft, name: '草稿', colour: 'blue' },
  { id: applicationStatus.underWay, name: '处理中', colour: 'orange' },
  { id: applicationStatus.ended, name: '已结束', colour: 'green' },
  { id: applicationStatus.withdrawn, name: '已撤回', colour: 'red' },
]
export const results: readonly State[] = [
  { id: applicationResult.none, name: '未提交', colour: 'blue' },
  { id: applicationResult.underWay, name: '处理中', colour: 'orange' },
  { id: applicationResult.passed, name: '通过', colour: 'green' },
  { id: applicationResult.rejected, name: '驳回', colour: 'red' },
]
/**
 * The same numbers go back to the server as `priority` when a task is passed or returned.
 */
export const priorities: readonly State[] = [
  { id: 0, name: '普通', colour: 'blue' },
  { id: 1, name: '重要', colour: 'orange' },
  { id: 2, name: '紧急', colour: 'red' },
]
