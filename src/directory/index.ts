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
