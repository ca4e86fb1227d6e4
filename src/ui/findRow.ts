/** Looks for one row in all pages of a list. Some lists have no pages and come whole each time. */
export async function findRow<Row>(
  load: (pageNo: number) => Promise<Row[]>,
  isIt: (row: Row) => boolean,
) {
  let former = ''
  for (let pageNo = 1; ; pageNo++) {
    const rows = await load(pageNo)
    const found = rows.find(isIt)
    const text = JSON.stringify(rows)
    if (found || !rows.length || text === former) return found
    former = text
  }
}
