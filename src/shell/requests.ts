import { request } from './request'

export interface UserInfo {
  id: string
  username: string
  realname: string
}

export const signIn = request('/sys/login', 'username', 'password').gives<{
  token: string
  userInfo: UserInfo
}>()
export const signOut = request('/sys/logout')

/** The answer's message is the stored path. */
export const storeFile = request('/sys/common/upload', 'file')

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

export const readUserTaskInfo = request(
  '/dp/dpDangerList/getUserTaskInfo',
  'userId',
).gives<UserTaskInfo>()
