import { computed } from 'vue'
import { http, resultOf } from '@/shell/http'
import { usePage } from '@/shell/navigation'
import { useRecord } from '@/ui/useRecord'
import { readDanger } from './requests'

/** The danger that a page was opened for, how it was mended and what was said about that. */
export function useDanger() {
  const { yhzlid } = usePage<'dangerToMend' | 'dangerToAccept' | 'dangerAccepted'>().query
  const read = async () => resultOf(await http.get(readDanger, { id: yhzlid }))
  const record = useRecord(async () => {
    const found = await read()
    return found?.danger && found
  })
  const mending = computed(() => record.data?.rectify?.[0])
  const acceptance = computed(() => mending.value && record.data?.check?.[0])
  return { yhzlid, read, record, mending, acceptance }
}
