import { reactive, shallowRef } from 'vue'
import { reasonOf } from '@/shell/http'

export type FetchedData<Data> = ReturnType<typeof useFetched<Data>>

/** What the server gives in one go: on its way, here or failed. Answers to earlier questions are dropped. */
export function useFetched<Data>(fetch: () => Promise<Data>) {
  const data = shallowRef<Data>()
  const failed = shallowRef(false)
  const reason = shallowRef<string>()
  let latest = 0

  async function load() {
    const asked = ++latest
    failed.value = false
    try {
      const fetched = await fetch()
      if (asked === latest) data.value = fetched
    } catch (error) {
      if (asked !== latest) return
      reason.value = reasonOf(error)
      failed.value = true
    }
  }
  void load()

  return reactive({ data, failed, reason, load })
}
