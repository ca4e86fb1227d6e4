import { onUnmounted, watch, type Ref } from 'vue'
import { usePage } from '@/shell/navigation'
import type { SubmitState } from './useSubmit'

interface Draft<Entries> {
  entries: Entries
  state: SubmitState
  sent: string
}

/**
 * Entries that outlive a refresh, also the one that a phone makes when its camera needed the memory, and
 * with them what is known of their last try. The page's entry in the browser's history keeps them, for the
 * same person, until they are sent or given up.
 */
export function useDraft<Entries>(
  entries: () => Entries | undefined,
  restore: (kept: Entries) => void,
  { state, sent }: { state: Ref<SubmitState>; sent: Ref<string> },
) {
  const page = usePage<{ draft: Draft<Entries> | null }>()
  const { draft } = page.query

  function putBack(kept: Draft<Entries>) {
    restore(kept.entries)
    sent.value = kept.sent
    state.value = kept.state
  }
  // A link can put nothing but text in its place.
  if (draft?.entries) {
    if (entries()) putBack(draft)
    else watch(entries, () => putBack(draft), { once: true, flush: 'post' })
  }

  function unsent() {
    const now = entries()
    const isSent = state.value === 'finished' && JSON.stringify(now) === sent.value
    return now && !isSent ? { entries: now, state: state.value, sent: sent.value } : null
  }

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
  // Before another page opens on top.
  watch(state, keep, { flush: 'sync' })
  page.onShow(keep)
  onUnmounted(() => {
    clearTimeout(pause)
    page.keep({ draft: null })
  })
}
