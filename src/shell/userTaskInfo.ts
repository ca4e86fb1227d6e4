import { http } from './http'
import { store } from './store'

/** The server's summary of the signed-in user. */
export interface UserTaskInfo {
  realname?: string
  username?: string
  depart_name?: string
  depart_id?: string
  post?: string
  phone?: string
  not_patrol_num?: number
  not_rectify_num?: number
  not_check_num?: number
}

export async function loadUserTaskInfo(): Promise<UserTaskInfo | undefined> {
  const params = { userId: store.userid }
  const answer = await http
    .get<UserTaskInfo>('/dp/dpDangerList/getUserTaskInfo', params)
    .catch(() => undefined)
  return answer?.success ? answer.result : undefined
}
