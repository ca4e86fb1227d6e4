import { open } from '@/shell/navigation'

export { readCompany } from './requests'

/** What the contacts picker (`tongxunlu`) answers. */
export interface ContactEntry {
  username: string
  realname: string
  depart_name: string
}

/** What the department picker (`bumenlist`) and the company picker (`gongsilist`) answer. */
export interface DepartEntry {
  depID: string
  depname: string
}

/** The user picks a colleague; nothing when he comes back without one. */
export const choosePerson = () => open('tongxunlu')

/** The same for a department. */
export const chooseDepartment = () => open('bumenlist')
