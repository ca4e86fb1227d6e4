import { secureStore } from '@/platform/secureStore'
import { storage } from '@/shell/storage'

const passwordKey = 'userPsw'

/** The name and password of the last sign-in that the user wanted remembered. */
export async function recall() {
  const username = storage.get<string>('userName')
  const password = await secureStore.get(passwordKey)
  return username && password ? { username, password } : undefined
}

/** Remembers an account, or forgets the last one. The password never lies in plain storage. */
export async function remember(account?: { username: string; password: string }) {
  if (account) {
    storage.set('userName', account.username)
    storage.set('issavepsw', true)
    await secureStore.set(passwordKey, account.password)
  } else {
    storage.remove('userName')
    storage.remove('issavepsw')
    await secureStore.remove(passwordKey)
  }
}
