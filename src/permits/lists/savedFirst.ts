import { atMost } from '@/shell/atMost'
import { http } from '@/shell/http'
import { findRow } from '@/ui/findRow'
import { readNames } from '../codecs'
import type { Values } from '../field'
import { readPermit, type ListRow } from '../requests'
import { applicationStatus } from '../states'
import { myApplications } from './myPermits'
import { savedLast } from './savedLast'

const { draft, underWay, ended } = applicationStatus

/** Numbers may come back written otherwise: "8.50" as 8.5. */
const isSame = (one: unknown, other: unknown) =>
  String(one ?? '') === String(other ?? '') || Number(one ?? '') === Number(other ?? '')

/** The draft that holds what was sent for a new permit. Another one of the same minute may lead the list. */
async function findAdded(rows: readonly ListRow[], added: Values) {
  for (const row of rows) {
    const { tableId, tableName, status } = row
    if (tableName !== added.tableName || status !== draft) continue
    const answer = await http.get(readPermit, { tableId, tableName }).catch(() => undefined)
    const record = answer?.result
    if (record && readNames(added.filedNames).every((key) => isSame(record[key], added[key])))
      return row
  }
  return undefined
}

/** Whether the server holds what was sent for a new permit. */
export const isAdded = async (added: Values) =>
  Boolean(await findAdded(await myApplications(1), added))

/** A page of one of the user's own lists, with what he has saved last at the top, wherever it stood. */
export async function withSavedFirst(
  list: string,
  rows: ListRow[],
  pageNo: number,
  load: (pageNo: number) => Promise<ListRow[]>,
): Promise<ListRow[]> {
  const saved = savedLast.value
  if (saved?.list !== list) return rows
  const isSaved = ({ id }: ListRow) => id === saved.id
  const others = () => rows.filter((row) => !isSaved(row))
  if (pageNo > 1) return others()

  const find = async () => {
    if (saved.added) saved.id ??= (await findAdded(rows, saved.added))?.id
    return rows.find(isSaved) ?? (saved.id ? findRow(load, isSaved) : undefined)
  }
  // The list does not wait long for the mark.
  const row = await atMost(5000, find())
  if (row && row.status !== underWay && row.status !== ended)
    return [{ ...row, savedLast: true }, ...others()]
  if (savedLast.value === saved) savedLast.value = undefined
  return rows
}
