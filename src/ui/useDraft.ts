import { onUnmounted, watch, type Ref } from 'vue'
import { usePage } from '@/shell/navigation'

/** What is known of a form's last try. */
export interface LastTry {
  /**
   * - `open`: there was none, or the server refused it. The next tap sends.
   * - `unanswered`: nobody knows what became of it. The next tap looks whether the server holds it, and
   *   asks the user where it does not see it there. Nothing is ever sent again by itself.
   * - `taken`: the server holds it. The next tap goes on with what is left: what follows on it
   *   (`afterwards`), and the user's word on what he has changed since.
   * - `finished`: all is done. The next tap sends only what has changed since.
   */
  state: 'open' | 'unanswered' | 'taken' | 'finished'
  /** Its entries; before it, the form as it came. */
  sent: string | undefined
  /** The server holds an earlier record from the same form. */
  isFurther?: boolean
}

interface Draft<Entries> extends LastTry {
  entries: Entries
}

interface Form<Entries> {
  entries: () => Entries | undefined
  restore: (kept: Entries) => void
  lastTry: Ref<LastTry>
  isUnsent: () => boolean
}

/**
 * Entries that outlive a refresh, also the one that a phone makes when its camera needed the memory, and
 * with them what is known of their last try. The page's entry in the browser's history keeps them, for the
 * same person, until they are sent or given up.
 */
export function useDraft<Entries>({ entries, restore, lastTry, isUnsent }: Form<Entries>) {
  const page = usePage()
  const { draft } = page.query as { draft?: Draft<Entries> | null }

  function putBack() {
    // An address may bring a `draft` too: a mere text, without entries.
    if (draft?.entries === undefined) return
    const { entries: kept, ...known } = draft
    restore(kept)
    lastTry.value = known
  }
  if (entries() !== undefined) putBack()
  else watch(entries, putBack, { once: true, flush: 'post' })

  const unsent = () => (isUnsent() ? { ...lastTry.value, entries: entries()! } : null)

  let pause = 0
  let last = 0
  function keep() {
    clearTimeout(pause)
    last = Date.now()
    page.keep({ draft: unsent() })
  }
  // Browsers refuse more than a few changes of the history a second.
  function keepSoon() {
    clearTimeout(pause)
    pause = window.setTimeout(keep, Math.max(0, last + 500 - Date.now()))
  }
  watch(unsent, keepSoon, { deep: true })
  watch(lastTry, keep, { flush: 'sync' })
  page.onCovered(keep)
  page.onShow(keep)
  onUnmounted(() => {
    clearTimeout(pause)
    page.keep({ draft: null })
  })
}
