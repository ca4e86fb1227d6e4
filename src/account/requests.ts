import { request } from '../shell/request'

/** The server's record of a user, as far as he may see and change it himself. */
export interface UserRecord {
  id: string
  username: string
  realname: string
  /** The stored path of the picture. */
  avatar: string | null
  /** 1 男, 2 女 */
  sex: number | null
  birthday: string | null
  orgCode: string | null
  workNo: string | null
  phone: string | null
  telephone: string | null
  email: string | null
  post: string | null
  departIds: string | null
  /** 1 普通成员, 2 上级 */
  identity: number | null
  /** 1 正常, 2 冻结 */
  status: number | null
}

export const readUser = request('/sys/user/queryById', 'id').gives<UserRecord>()

export const editUser = request(
  '/sys/user/appEdit',
  'id',
  'username',
  'realname',
  'avatar',
  'sex',
  'birthday',
  'orgCode',
  'workNo',
  'phone',
  'telephone',
  'email',
  'post',
  'departIds',
  'identity',
  'status',
)

export const changePassword = request('/sys/user/modifyPassword', 'userId', 'password')
