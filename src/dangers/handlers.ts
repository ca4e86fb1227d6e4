import { reactive } from 'vue'
import type { ContactEntry, DepartEntry } from '@/directory'

/** Where a danger is to be mended, by whom, and who accepts that. */
export interface Handlers {
  depart: DepartEntry | undefined
  rectifier: ContactEntry | undefined
  acceptor: ContactEntry | undefined
}

export const noHandlers = () =>
  reactive<Handlers>({ depart: undefined, rectifier: undefined, acceptor: undefined })
