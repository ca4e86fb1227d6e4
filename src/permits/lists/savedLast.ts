import { shallowRef } from 'vue'
import { findRow } from '@/ui/findRow'
import { applicationStatus } from '../states'
import type { ListRow } from '../requests'

/** The permit that its applicant has saved last and not sent yet: his list shows it first. */
export const savedLast = shallowRef<{
  list: string
  table: string
  /** The server does not tell that of a new one. */
  id?: string
}>()

const { draft, underWay, ended } = applicationStatus

/** A new draft leads the list; where another order puts an older one there, nothing is taken for it. */
const findNew = ([first, ...others]: readonly ListRow[], table: string) =>
  first?.tableName === table &&
  first.status === draft &&
  others.every(({ createTime = '' }) => createTime <= (first.createTime ?? ''))
    ? first.id
    : undefined

/** A page of one of the user's own lists, with what he has saved last at the top, wherever it stood. */
export async function withSavedFirst(
  list: string,
  rows: ListRow[],
  pageNo: number,
  load: (pageNo: number) => Promise<ListRow[]>,
): Promise<ListRow[]> {
  const saved = savedLast.value
  if (saved?.list !== list) return rows
  saved.id ??= findNew(rows, saved.table)
  const others = rows.filter(({ id }) => id !== saved.id)
  if (pageNo > 1) return others
  const isSaved = ({ id }: ListRow) => id === saved.id
  const row = rows.find(isSaved) ?? (saved.id && (await findRow(load, isSaved)))
  if (row && row.status !== underWay && row.status !== ended)
    return [{ ...row, savedLast: true }, ...others]
  savedLast.value = undefined
  return rows
}
