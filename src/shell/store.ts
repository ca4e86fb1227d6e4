import { atMost } from './atMost'
import { http, tokenKey } from './http'
import { signIn, signOut, type UserInfo } from './requests'
import { storage } from './storage'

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

  async mLogin(account: { username: string; password: string }) {
    const answer = await http.post(signIn, account, { plain: true })
    if (Number(answer.code) === 200 && answer.result) {
      storage.set(tokenKey, answer.result.token)
      storage.set(userKey, answer.result.userInfo)
    }
    return answer
  },

  /** Forgets the token here at once and tells the server; nobody waits long for one that does not answer. */
  async Logout() {
    const answered = http.post(signOut, {}, { plain: true })
    storage.remove(tokenKey)
    await atMost(patience, answered)
  },
}

const patience = 3000
