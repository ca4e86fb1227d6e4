import { shallowRef } from 'vue'
import { http, recordsOf } from '@/shell/http'
import { listPositions, type Person } from './requests'

export const displayName = ({ realname, username }: Person) => realname || username || ''

/** Tells a person's position, which the server gives as a code; until its name is known that stands there. */
export function usePositions() {
  const names = shallowRef<Record<string, string>>({})
  async function load() {
    const positions = recordsOf(await http.get(listPositions))
    names.value = Object.fromEntries(positions.map(({ code, name }) => [code, name]))
  }
  load().catch(() => {})
  return ({ post = '' }: Person) => names.value[post] ?? post
}
