import { open } from '@/shell/navigation'

export { displayName } from './people'
export { readCompany, type ContactEntry } from './requests'

/** What the pickers `chooseDepartment` and `chooseCompany` answer. */
export interface DepartEntry {
  depID: string
  depname: string
}

/** The user picks a colleague; nothing when he comes back without one. */
export const choosePerson = () => open('choosePerson')

/** The same for a department. */
export const chooseDepartment = () => open('chooseDepartment')
