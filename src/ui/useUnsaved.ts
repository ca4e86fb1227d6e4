import { watch } from 'vue'
import { usePage } from '@/shell/navigation'

/**
 * The user is asked before he leaves entries that differ from how they stood when they were first there,
 * or when the function that this gives was last called: the server has them then.
 */
export function useUnsaved(entries: () => unknown): () => void {
  const written = () => JSON.stringify(entries())
  let safe = written()
  if (safe === undefined) watch(written, (first) => (safe = first), { once: true })
  usePage().confirmLeave(() => written() !== safe)
  return () => {
    safe = written()
  }
}
