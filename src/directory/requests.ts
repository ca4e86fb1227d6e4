import { request } from '../shell/request'

/** A person as the address book lists him. */
export interface Person {
  id?: string
  username?: string
  realname?: string
  avatar?: string
  sex?: string | number
  /** The code of his position. */
  post?: string
  phone?: string
  email?: string
  orgCode?: string
  departName?: string
}

export interface Records<Row> {
  records?: Row[]
  /** How many there are on all pages. */
  total?: number
}

export const searchPeople = request('/sys/user/appQueryUser', 'keyword').gives<Person[]>()

export const listStaff = request('/sys/user/appQueryByDepartId', 'departId').gives<Person[]>()

export const listMembers = request(
  '/sys/user/queryByOrgCodeForAddressList',
  'orgCode',
  'realname',
  'pageNo',
).gives<Records<Person>>()

export const listPositions = request('/sys/position/list', 'pageNo').gives<
  Records<{ code: string; name: string }>
>()

export interface DepartTreeNode {
  id: string
  key: string
  title: string
  orgCode: string
  children?: DepartTreeNode[] | null
}

export const readDepartTree = request('/sys/sysDepart/queryTreeByKeyWord').gives<{
  departList?: DepartTreeNode[]
}>()

export interface ContactEntry {
  username: string
  realname: string
  depart_name: string
}

/** The contacts, page by page. */
export const listContacts = request('/sys/user/getAllUsers', 'realname', 'pageNo').gives<
  ContactEntry[]
>()

/** A company or department as lists of units give it. */
export interface Unit {
  depId: string
  depName: string
}

export const listDepartments = request(
  '/dp/dpDangerList/getAllDeparts',
  'departName',
  'pageNo',
).gives<Unit[]>()

const companies = request('/dp/dpDangerList/getDepartAndRole', 'userId')

/** The company of the signed-in user; some servers list several. */
export const readCompany = companies.gives<{ depart?: string }>()
export const listCompanies = companies.gives<Unit[]>()
