import { shallowRef } from 'vue'
import { http, recordsOf, type ApiResult } from '@/shell/http'
import { listPositions, type Person, type Records } from './requests'

export const displayName = ({ realname, username }: Person) => realname || username || ''

/** All entries of a list, also where the server gives them page by page. */
export async function allRecords<Row>(load: (pageNo?: number) => Promise<ApiResult<Records<Row>>>) {
  const first = await load()
  const records = recordsOf(first)
  const pages = Math.ceil((first.result?.total ?? 0) / (records.length || Infinity))
  const further = Array.from({ length: pages - 1 }, (_, index) => load(index + 2))
  return [records, ...(await Promise.all(further)).map(recordsOf)].flat()
}

/** Names a person's position; until the names have come, the server's code stands there. */
export function usePositions() {
  const names = shallowRef<Record<string, string>>({})
  async function load() {
    const positions = await allRecords((pageNo) => http.get(listPositions, { pageNo }))
    names.value = Object.fromEntries(positions.map(({ code, name }) => [code, name]))
  }
  load().catch(() => {})
  return ({ post = '' }: Person) => names.value[post] ?? post
}
