import type { ContactEntry, DepartEntry } from '@/directory'
import { http } from '@/shell/http'
import { dateNow } from '@/ui/dateText'
import { isSame } from '@/ui/isSame'
import { loadDangers } from './danger'
import { readDanger, type DictEntry } from './requests'

import type { Choice } from './useClassification'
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
  deadline: dateNow('day'),
  demand: '',
  rectifier: null as ContactEntry | null,
  acceptor: null as ContactEntry | null,
})

export type Report = ReturnType<typeof newReport>

/** Whether it stands among the latest dangers that the user has found. */
export async function isReported({ photos, details, degree, demand }: Report) {
  const found = await loadDangers({ statusId: '1', sourceId: '2', levelId: '1' }, 1)
  const alike = found.filter(
    ({ dangerImage, dispict, dangerDegree }) =>
      isSame(dangerImage, photos) && isSame(dispict, details) && isSame(dangerDegree, degree - 1),
  )
  const records = await Promise.all(alike.map(({ id }) => http.get(readDanger, { id })))
  return records.some(({ result }) => isSame(result?.danger?.zgyqinfo ?? demand, demand))
}
