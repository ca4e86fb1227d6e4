/** Nobody waits for a search through more pages than this. */
export const mostPages = 100

/** Looks for one row in all pages of a list. Some lists have no pages and come whole each time. */
export async function findRow<Row extends { id?: unknown }>(
  load: (pageNo: number) => Promise<Row[]>,
  isIt: (row: Row) => boolean,
) {
  const seen = new Set<unknown>()
  for (let pageNo = 1; pageNo <= mostPages; pageNo++) {
    const rows = await load(pageNo)
    const found = rows.find(isIt)
    const before = seen.size
    for (const { id } of rows) seen.add(id)
    if (found || seen.size === before) return found
  }
  return undefined
}
