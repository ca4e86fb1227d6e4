import { watch } from 'vue'
import { tip } from '@/shell/tip'
import { noData } from './shown'
import { useFetched } from './useFetched'

/** The record that a page shows. When the server has none a toast says so, and the record is empty. */
export function useRecord<Row extends object>(fetch: () => Promise<Row | undefined>) {
  let none: Partial<Row> | undefined
  const record = useFetched(async (): Promise<Partial<Row>> => (await fetch()) ?? (none = {}))
  watch(
    () => record.data,
    (data) => data && data === none && tip.toast(noData),
  )
  return record
}
