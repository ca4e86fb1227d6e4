/*
 * Renames a unit's fields to those that the pickers answer.
 */
import type { DepartEntry } from '.'
import type { Unit } from './requests'

export const unitEntry = ({ depId, depName }: Unit): DepartEntry => ({
  depID: depId,
  depname: depName,
})
