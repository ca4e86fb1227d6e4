import { usePage } from '@/shell/navigation'

/**
 * The user is asked before he leaves entries that differ from how they stood at first, or when the
 * function that this gives was last called: the server has them then.
 */
export function useUnsaved(entries: () => unknown): () => void {
  const written = () => JSON.stringify(entries())
  let safe = written()
  usePage().confirmLeave(() => written() !== safe)
  return () => {
    safe = written()
  }
}
