import { shallowRef, watch } from 'vue'
import { http, recordsOf } from '@/shell/http'
import { usePagedList } from '@/ui/usePagedList'
import { listPositions, searchPeople, type Person } from './requests'

/** The names of the positions by their codes; people are shown without waiting for them. */
const positions = shallowRef<Map<string, string>>()

async function loadPositions() {
  const known = await http
    .get(listPositions)
    .then(recordsOf)
    .catch(() => [])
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

/** Everybody in whose names the keyword stands. Here the server names a department by its code alone. */
export async function findPeople(keyword: string): Promise<Person[]> {
  const found = recordsOf(await http.get(searchPeople, { keyword }))
  return found.map((person) => ({ ...person, departName: person.orgCode }))
}

export const displayName = ({ realname, username }: Person) => realname || username || ''
