import { ref } from 'vue'
import { loadUserTaskInfo } from '@/shell/userTaskInfo'
import { companionOf, type Values } from './field'
import type { Form, PermitKind } from './kind'

/** Puts the user's department into the fields that start with it. */
export function useMyDepartment(
  { fields }: PermitKind,
  { starts }: Form,
  startWith: (values: Values) => void,
) {
  const keys = Object.entries(starts ?? {}).flatMap(([key, start]) =>
    start === 'my department' ? [key] : [],
  )
  const failed = ref(false)
  let isThere = !keys.length

  /** Asks for it until it is there. */
  async function load() {
    if (isThere) return
    failed.value = false
    const user = await loadUserTaskInfo()
    if (!user?.depart_id) return void (failed.value = !isThere)
    isThere = true
    for (const key of keys) {
      startWith({
        [key]: user.depart_id,
        [companionOf(key, fields[key]!)]: user.depart_name,
      })
    }
  }
  void load()

  return { failed, load }
}
