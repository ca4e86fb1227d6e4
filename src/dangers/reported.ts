import type { ContactEntry } from '@/directory'
import { http, resultOf } from '@/shell/http'
import { isSame } from '@/ui/isSame'
import { day } from '@/ui/shown'
import { loadDangers } from './danger'
import { readDanger, type DangerRecord, type DangerRow } from './requests'

type Recorded = DangerRow & NonNullable<DangerRecord['danger']>
/** What a report says, by the fields of the record that it becomes; nothing where nothing was chosen. */
type Said = { [Field in keyof Recorded]?: unknown } & {
  rectifyOfficer?: ContactEntry
  csrnameid?: ContactEntry
}

/** Whether a danger that says all this stands among the latest of the user's own. */
export async function isReported(said: Said) {
  const rows = await loadDangers({ statusId: '1', sourceId: '2', levelId: '1' }, 1)
  const withItsPhotos = rows.filter(({ dangerImage }) => isSame(dangerImage, said.dangerImage))
  const records = await Promise.all(
    withItsPhotos.map(async (row): Promise<Recorded> => {
      const record = resultOf(await http.get(readDanger, { id: row.id }))
      return { ...row, ...record?.danger, rectifyCloseTime: day(row.rectifyCloseTime) }
    }),
  )
  const fields = Object.keys(said) as (keyof Recorded)[]
  return records.some((record) => fields.every((field) => holds(record, field, said[field])))
}

function holds(record: Recorded, field: keyof Recorded, entered: unknown) {
  const held = record[field]
  // What nobody chose the server may fill in itself, and some servers tell nothing of these.
  const isOpen = ['yhbmname', 'zgyqinfo', 'csrnameid'].includes(field) && held === undefined
  if (entered === undefined || isOpen) return true
  const { username, realname } = Object(entered) as Partial<ContactEntry>
  return [realname ?? entered, username ?? entered].some((name) => isSame(held, name))
}
