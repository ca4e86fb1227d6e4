import { http, resultOf } from '@/shell/http'
import { store } from '@/shell/store'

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

/** The signed-in user's own record. */
export async function loadUser(): Promise<UserRecord> {
  const params = { id: store.userid }
  const answer = await http.get<UserRecord>('/sys/user/queryById', params)
  const record = resultOf(answer)
  if (!record) throw new Error('The server does not give the record')
  return record
}
