import { open } from '@/shell/navigation'
import { tip } from '@/shell/tip'
import type { PagedListOf } from '@/ui/usePagedList'

/** Draws the rows of a list; one that has not arrived is no empty chart. */
export function openChart<Row>(
  list: PagedListOf<Row>,
  page: string,
  query: (rows: Row[]) => object,
) {
  if (list.isKnown) void open(page, query(list.rows))
  else tip.toast('数据尚未加载')
}
