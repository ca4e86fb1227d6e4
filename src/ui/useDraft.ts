import { onUnmounted, watch, type Ref } from 'vue'
import { usePage } from '@/shell/navigation'
import type { LastTry } from './useSubmit'

interface Draft<Entries> extends LastTry {
  entries: Entries
}

interface Form<Entries> {
  entries: () => Entries
  restore: (kept: Entries) => void
  lastTry: Ref<LastTry>
  holdsUnsent: () => boolean
}

/**
 * Entries that outlive a refresh, also the one that a phone makes when its camera needed the memory, and
 * with them what is known of their last try. The page's entry in the browser's history keeps them, for the
 * same person, until they are sent or given up.
 */
export function useDraft<Entries>({ entries, restore, lastTry, holdsUnsent }: Form<Entries>) {
  const page = usePage()
  const { draft } = page.query as { draft?: Draft<Entries> | null }

  // An address may bring a `draft` too: a mere text, without entries.
  if (draft?.entries !== undefined) {
    const { entries: kept, ...known } = draft
    restore(kept)
    lastTry.value = known
  }

  const unsent = () => (holdsUnsent() ? { ...lastTry.value, entries: entries() } : null)

  let pause = 0
  let last = -Infinity
  function keep() {
    clearTimeout(pause)
    last = performance.now()
    page.keep({ draft: unsent() })
  }
  // Browsers refuse more than a few changes of the history a second.
  function keepSoon() {
    clearTimeout(pause)
    pause = window.setTimeout(keep, Math.max(0, last + 500 - performance.now()))
  }
  watch(unsent, keepSoon, { deep: true })
  watch([lastTry, () => page.isTop.value], keep, { flush: 'sync' })
  onUnmounted(() => {
    clearTimeout(pause)
    page.keep({ draft: null })
  })
}
