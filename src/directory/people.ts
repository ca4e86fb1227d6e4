import { getFileAccessHttpUrl } from '@/shell/files'
import { http, recordsOf } from '@/shell/http'

/** A person as the server's address book lists him. */
export interface Person {
  id?: string
  username?: string
  realname?: string
  avatar?: string
  sex?: string | number
  post?: string
  phone?: string
  email?: string
  orgCode?: string
  departName?: string
}

interface Position {
  code: string
  name: string
}

/** The people with the names of their positions in place of the codes, as far as the server knows them. */
export async function withPositions(people: Promise<Person[]>): Promise<Person[]> {
  const positions = http
    .get<{ records?: Position[] }>('/sys/position/list', undefined, { quiet: true })
    .then(recordsOf<Position>)
    .catch((): Position[] => [])
  const [found, known] = await Promise.all([people, positions])
  const names = new Map(known.map(({ code, name }) => [code, name]))
  return found.map((person) => ({ ...person, post: names.get(person.post ?? '') ?? person.post }))
}

export const displayName = ({ realname, username }: Person) => realname || username || ''

export const isWoman = ({ sex }: Person) => String(sex) === '2'

/** The person's own picture, else a drawn one. */
export function portrait(person: Person): string {
  const own = getFileAccessHttpUrl(person.avatar)
  return own ?? `static/avatar_${isWoman(person) ? 'girl' : 'boy'}.svg`
}
