import { http, resultOf } from './http'
import { store } from './store'

/** The server's summary of the signed-in user and his open tasks. */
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

/** Nothing when the server does not give it. */
export async function loadUserTaskInfo(): Promise<UserTaskInfo | undefined> {
  return http
    .get<UserTaskInfo>(
      '/dp/dpDangerList/getUserTaskInfo',
      { userId: store.userid },
      { speaks: true },
    )
    .then(resultOf)
    .catch(() => undefined)
}
