/** The server's codes for how far an application is and how it ended. */
export const applicationStatus = { draft: 0, underWay: 1, ended: 2, withdrawn: 3 } as const
export const applicationResult = { none: 0, underWay: 1, passed: 2, rejected: 3 } as const

export interface State {
  id: number
  name: string
  color: 'blue' | 'orange' | 'green' | 'red'
}

export const statuses: readonly State[] = [
  { id: applicationStatus.draft, name: '草稿', color: 'blue' },
  { id: applicationStatus.underWay, name: '处理中', color: 'orange' },
  { id: applicationStatus.ended, name: '已结束', color: 'green' },
  { id: applicationStatus.withdrawn, name: '已撤回', color: 'red' },
]
export const results: readonly State[] = [
  { id: applicationResult.none, name: '未提交', color: 'blue' },
  { id: applicationResult.underWay, name: '处理中', color: 'orange' },
  { id: applicationResult.passed, name: '通过', color: 'green' },
  { id: applicationResult.rejected, name: '驳回', color: 'red' },
]
export const priorities: readonly State[] = [
  { id: 0, name: '普通', color: 'blue' },
  { id: 1, name: '重要', color: 'orange' },
  { id: 2, name: '紧急', color: 'red' },
]
