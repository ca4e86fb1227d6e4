import { http, resultOf } from '@/shell/http'
import { store } from '@/shell/store'
import { readUser } from './requests'

/** The signed-in user's own record. */
export async function loadUser(options?: { speaks: boolean }) {
  const record = resultOf(await http.get(readUser, { id: store.userid }, options))
  if (!record) throw new Error('The server does not give the record')
  return record
}

/** By their codes; not every record has one. */
export const sexes = ['', '男', '女']
