import type { Control } from './requests'
import { isDanger, type ResultCode } from './results'

/** One check of a patrol, as the form shows it and the server stores it. */
export interface Check {
  /** The place in the list, from 0. */
  id: number
  number: number
  fxgkcsid: string | number
  info?: string
  reason?: string
  /** Whether the officer has given a result. */
  fxradio: boolean
  xjresult: ResultCode
}

/** What the page of one check is told, and what it notes itself. */
export interface CheckQuery {
  fengxianid: string
  fxczid: number
  fxczinfo: string
  fxczreason: string
  xjresult: ResultCode
  /** The officer has chosen a result on this visit. */
  chosen: boolean
}

/** What the page of one check answers. */
export interface Found {
  fxczid: number
  fxczres: ResultCode
}

/** The results given so far, by the place of the check. */
export type Marks = Record<number, ResultCode>

export const checklist = (controls: Control[], marks: Marks): Check[] =>
  controls.map(({ fxgkcsid, content, reason }, id) => ({
    id,
    number: id + 1,
    fxgkcsid,
    info: content,
    reason,
    fxradio: id in marks,
    xjresult: marks[id] ?? 0,
  }))

/** How many checks showed a new danger, and how many did not, among them those never made. */
export function dangerCounts(rows: Check[]) {
  const hasyhnum = rows.filter(({ xjresult }) => isDanger(xjresult)).length
  return { hasyhnum, noyhnum: rows.length - hasyhnum }
}
