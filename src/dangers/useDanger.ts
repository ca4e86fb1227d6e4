import { computed } from 'vue'
import { http, listOf, resultOf } from '@/shell/http'
import { usePage } from '@/shell/navigation'
import { useRecord } from '@/ui/useRecord'
import { latest } from './danger'
import { readDanger } from './requests'

/** The danger that a page was opened for, how it was mended and what was said about that. */
export function useDanger() {
  const { yhzlid } = usePage<'dangerToMend' | 'dangerToAccept' | 'dangerAccepted'>().query
  async function read() {
    const found = resultOf(await http.get(readDanger, { id: yhzlid }))
    return { ...found, rectify: listOf(found?.rectify), check: listOf(found?.check) }
  }
  const record = useRecord(async () => {
    const found = await read()
    return found.danger && found
  })
  const mending = computed(() => latest(record.data?.rectify))
  const acceptance = computed(() => mending.value && latest(record.data?.check))
  return { yhzlid, read, record, mending, acceptance }
}
