/*
 * Answers the searches for people and departments from the plant's lists held in memory. Each
 * handler filters with the call's parameters, shapes the matches and wraps them with `ok`, and
 * none of them changes the lists. The handlers differ in whether they send a page, records or
 * everything found.
 */
import {
  listContacts,
  listDepartments,
  listMembers,
  listPositions,
  listStaff,
  readCompany,
  readDepartTree,
  searchPeople,
  type DepartTreeNode,
} from '../src/directory/requests.ts'
import { userRecord } from './account.ts'
import type { Person } from './people.ts'
import { ok, type Plant } from './plant.ts'

/** Search for people and departments, the department tree and who works where. */
export function directory(plant: Plant): void {
  // The spread comes first, so the sex as text replaces whatever the user record holds under that
  // name. A person without a known department gets an undefined `departName`.
  const listed = (person: Person) => ({
    ...userRecord(plant, person),
    sex: String(person.sex),
    departName: plant.departmentOf(person)?.name,
  })

  plant.get(listContacts, (call) => {
    const name = call.optional('realname')
    // An empty name matches everybody, because every string includes the empty one.
    const found = plant.people.filter((person) => person.realname.includes(name))
    return ok(
      call.page(found).map((person) => ({
        username: person.username,
        realname: person.realname,
        depart_name: plant.departmentOf(person)?.name,
      })),
    )
  })

  plant.get(listDepartments, (call) => {
    const name = call.optional('departName')
    const found = plant.departments.filter((department) => department.name.includes(name))
    return ok(call.page(found).map(({ id, name }) => ({ depId: id, depName: name })))
  })

  plant.get(readCompany, (call) => {
    call.mine()
    return ok({ depart: '岚泽化纤' })
  })

  plant.get(readDepartTree, () => {
    const branch = (parentId: string): DepartTreeNode[] | undefined => {
      const children = plant.departments.filter((one) => one.parentId === parentId)
      // A leaf gets undefined instead of an empty array, and this also ends the recursion.
      if (!children.length) return undefined
      return children.map(({ id, name, orgCode }) => ({
        id,
        key: id,
        title: name,
        orgCode,
        children: branch(id),
      }))
    }
    return ok({ departList: branch('') })
  })

  plant.get(listStaff, (call) => {
    const id = call.optional('departId')
    // Only an exact match counts, so the people of departments below this one are not listed.
    return ok(plant.people.filter((person) => person.departId === id).map(listed))
  })

  plant.get(listMembers, (call) => {
    const orgCode = call.text('orgCode')
    const name = call.optional('realname')
    const members = plant.people
      .filter((person) => plant.departmentOf(person)?.orgCode === orgCode)
      .filter((person) => person.realname.includes(name))
      .map(listed)
    return ok(call.records(members))
  })

  plant.get(listPositions, (call) => ok(call.records(plant.positions)))

  plant.get(searchPeople, (call) => {
    const keyword = call.optional('keyword')
    const texts = ({ realname, username, phone }: Person) => [realname, username, phone]
    // One matching text of the three is enough, and part of a phone number will do.
    const found = plant.people.filter((one) => texts(one).some((text) => text.includes(keyword)))
    return ok(found.map(listed))
  })
}
