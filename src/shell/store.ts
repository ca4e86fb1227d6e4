import { atMost } from './atMost'
import { http, tokenKey, type ApiResult } from './http'
import { storage } from './storage'

interface UserInfo {
  id: string
  username: string
  realname: string
  avatar?: string
}

interface SignIn {
  token: string
  userInfo: UserInfo
}

const userKey = 'USER_INFO'

/** Who is signed in. The record outlives an expired sign-in; only signing out forgets it. */
export const store = {
  get signedIn() {
    return Boolean(storage.get(tokenKey) && store.userid)
  },
  get userid() {
    return storage.get<UserInfo>(userKey)?.id
  },
  get username() {
    return storage.get<UserInfo>(userKey)?.username
  },
  get realname() {
    return storage.get<UserInfo>(userKey)?.realname
  },

  async mLogin(account: { username: string; password: string }): Promise<ApiResult<SignIn>> {
    const answer = await http.post<SignIn>('/sys/login', account, { plain: true })
    if (Number(answer.code) === 200 && answer.result) {
      storage.set(tokenKey, answer.result.token)
      storage.set(userKey, answer.result.userInfo)
    }
    return answer
  },

  /** Forgets the token here at once and tells the server; nobody waits long for one that does not answer. */
  async Logout() {
    const answered = http.post('/sys/logout', {}, { plain: true })
    storage.remove(tokenKey)
    await atMost(patience, answered)
  },
}

const patience = 3000
