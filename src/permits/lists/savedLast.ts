import { shallowRef } from 'vue'
import type { Values } from '../field'

/** The permit that its applicant has saved last and not sent yet: his list shows it first. */
export const savedLast = shallowRef<{
  list: string
  id?: string
  /** What was sent for a new one, whose id the server does not tell. */
  added?: Values
}>()
