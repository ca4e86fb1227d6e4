import type { DepartEntry } from '.'

/** A company or department as the server lists it. */
export interface Unit {
  depId: string
  depName: string
}

export const unitEntry = ({ depId, depName }: Unit): DepartEntry => ({
  depID: depId,
  depname: depName,
})
