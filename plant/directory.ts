import { userRecord } from './account.ts'
import type { Person } from './people.ts'
import { ok, type Plant } from './plant.ts'

interface TreeNode {
  id: string
  key: string
  title: string
  orgCode: string
  children?: TreeNode[]
}

/** Search for people and departments, the department tree and who works where. */
export function directory(plant: Plant): void {
  const listed = (person: Person) => ({
    ...userRecord(plant, person),
    sex: String(person.sex),
    departName: plant.departmentOf(person)?.name,
  })

  plant.get('/sys/user/getAllUsers', (call) => {
    const name = call.optional('realname')
    const found = plant.people.filter((person) => person.realname.includes(name))
    return ok(
      call.page(found).map((person) => ({
        username: person.username,
        realname: person.realname,
        depart_name: plant.departmentOf(person)?.name,
      })),
    )
  })

  plant.get('/dp/dpDangerList/getAllDeparts', (call) => {
    const name = call.optional('departName')
    const found = plant.departments.filter((department) => department.name.includes(name))
    return ok(call.page(found).map(({ id, name }) => ({ depId: id, depName: name })))
  })

  plant.get('/sys/sysDepart/queryTreeByKeyWord', () => {
    const branch = (parentId: string): TreeNode[] | undefined => {
      const children = plant.departments.filter((one) => one.parentId === parentId)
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

  plant.get('/sys/user/appQueryByDepartId', (call) => {
    const id = call.optional('departId')
    return ok(plant.people.filter((person) => person.departId === id).map(listed))
  })

  plant.get('/sys/user/queryByOrgCodeForAddressList', (call) => {
    const orgCode = call.text('orgCode')
    const name = call.optional('realname')
    const records = plant.people
      .filter((person) => plant.departmentOf(person)?.orgCode === orgCode)
      .filter((person) => person.realname.includes(name))
      .map(listed)
    return ok({ records, total: records.length })
  })

  plant.get('/sys/position/list', () =>
    ok({ records: plant.positions, total: plant.positions.length }),
  )

  plant.get('/sys/user/appQueryUser', (call) => {
    const keyword = call.optional('keyword')
    const texts = ({ realname, username, phone }: Person) => [realname, username, phone]
    const found = plant.people.filter((one) => texts(one).some((text) => text.includes(keyword)))
    return ok(found.map(listed))
  })
}
