import { open } from '@/shell/navigation'

export { readCompany, type ContactEntry } from './requests'

/** What the department picker (`bumenlist`) and the company picker (`gongsilist`) answer. */
export interface DepartEntry {
  depID: string
  depname: string
}

/** The user picks a colleague; nothing when he comes back without one. */
export const choosePerson = () => open('tongxunlu')

/** The same for a department. */
export const chooseDepartment = () => open('bumenlist')
