import { shallowRef, watch } from 'vue'
import { http, recordsOf } from '@/shell/http'
import { usePagedList } from '@/ui/usePagedList'

/** A person as the server's address book lists him. */
export interface Person {
  id?: string
  username?: string
  realname?: string
  avatar?: string
  sex?: string | number
  /** The name of his position, as soon as it is known; the server gives its code. */
  post?: string
  postCode?: string
  phone?: string
  email?: string
  orgCode?: string
  departName?: string
}

interface Position {
  code: string
  name: string
}

/** The names of the positions by their codes; people are shown without waiting for them. */
const positions = shallowRef<Map<string, string>>()

async function loadPositions() {
  const known = await http
    .get<{ records?: Position[] }>('/sys/position/list', undefined)
    .then(recordsOf<Position>)
    .catch((): Position[] => [])
  positions.value = new Map(known.map(({ code, name }) => [code, name]))
}

/** The people of one department, all at once. What the server calls no position by stays a code. */
export function useStaff(load: () => Promise<Person[]>) {
  function named(person: Person): Person {
    const { postCode = person.post ?? '' } = person
    const post = positions.value && (positions.value.get(postCode) ?? postCode)
    return postCode === person.postCode && post === person.post
      ? person
      : { ...person, postCode, post }
  }
  const staff = usePagedList(async () => (await load()).map(named), { pageSize: Infinity })
  watch(positions, () => (staff.rows = staff.rows.map(named)))
  void loadPositions()
  return staff
}

export const displayName = ({ realname, username }: Person) => realname || username || ''
