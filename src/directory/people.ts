import { shallowRef } from 'vue'
import { http, recordsOf } from '@/shell/http'
import { listPositions, type Person } from './requests'

export const displayName = ({ realname, username }: Person) => realname || username || ''

/** Names a person's position; until the names have come, the server's code stands there. */
export function usePositions() {
  const names = shallowRef<Record<string, string>>({})
  async function load() {
    const positions = recordsOf(await http.get(listPositions))
    names.value = Object.fromEntries(positions.map(({ code, name }) => [code, name]))
  }
  load().catch(() => {})
  return ({ post = '' }: Person) => names.value[post] ?? post
}
