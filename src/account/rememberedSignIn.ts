import { secureStore } from '@/platform/secureStore'
import { storage } from '@/shell/storage'

interface Account {
  username: string
  password: string
}

const passwordKey = 'userPsw'

/** The name and password of the last sign-in that the user wanted remembered. */
export async function recall(): Promise<Account | undefined> {
  const username = storage.get<string>('userName')
  if (!username || !storage.get('issavepsw')) return undefined
  return { username, password: (await secureStore.get(passwordKey)) ?? '' }
}

/** Remembers an account, or forgets the last one. The password never lies in plain storage. */
export async function remember(account: Account | undefined) {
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
