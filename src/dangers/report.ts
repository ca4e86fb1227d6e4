import type { ContactEntry, DepartEntry } from '@/directory'
import { http } from '@/shell/http'
import { isSame } from '@/ui/isSame'
import { day } from '@/ui/shown'
import { loadDangers } from './danger'
import { readDanger, type DictEntry } from './requests'

/** An entry of a list, kept whole: after a refresh the list may not come again. */
export interface Choice extends DictEntry {
  parentId?: DictEntry['id']
  /** When the main class changes, the new list's subclass at this place is chosen. */
  place: number
}

/** All that the user says in a report. */
export const newReport = () => ({
  depart: null as DepartEntry | null,
  degree: 2,
  photos: [] as string[],
  details: '',
  consequences: [] as readonly DictEntry[],
  rectifyType: null as Choice | null,
  mainClass: null as Choice | null,
  subclass: null as Choice | null,
  deadline: null as string | null,
  demand: '',
  rectifier: null as ContactEntry | null,
  acceptor: null as ContactEntry | null,
})

export type Report = ReturnType<typeof newReport>

/** What either side leaves out is no difference; a person goes by two names. */
const agree = (held: unknown, ...said: unknown[]) =>
  held === undefined || said.some((name) => name === undefined || isSame(held, name))

/** Whether the report is among the latest dangers that the user has found. */
export async function isReported(report: Report) {
  const { photos, details, degree, mainClass, subclass, rectifier } = report
  const found = await loadDangers({ statusId: '1', sourceId: '2', levelId: '1' }, 1)
  const alike = found.filter(
    ({ dangerImage, dispict, dangerDegree }) =>
      isSame(dangerImage, photos) && isSame(dispict, details) && isSame(dangerDegree, degree - 1),
  )
  const records = await Promise.all(alike.map(({ id }) => http.get(readDanger, { id })))
  return records.some(({ result }, place) => {
    const held = { ...alike[place], ...result?.danger }
    const consequences = report.consequences.map(({ name }) => name)
    return (
      agree(held.result, consequences) &&
      agree(held.rectifyType, report.rectifyType?.name) &&
      agree(held.dangerClass, mainClass?.name) &&
      // Since the main class changed, the report does not know the subclass that it sent.
      (subclass?.parentId !== mainClass?.id || agree(held.dangerSubclass, subclass?.name)) &&
      agree(day(held.rectifyCloseTime), report.deadline ?? undefined) &&
      agree(held.zgyqinfo, report.demand) &&
      agree(held.rectifyOfficer, rectifier?.realname, rectifier?.username) &&
      agree(held.csrnameid, report.acceptor?.username)
    )
  })
}
