import { onUnmounted, watch, type Ref } from 'vue'
import { usePage } from '@/shell/navigation'
import type { SubmitState } from './useSubmit'

interface Draft<Entries> {
  entries: Entries | undefined
  state: SubmitState
  sent: string
}

interface Form<Entries> {
  entries: () => Entries | undefined
  restore: (kept: Entries) => void
  state: Ref<SubmitState>
  sent: Ref<string>
  isUnsent: () => boolean
}

/**
 * Entries that outlive a refresh, also the one that a phone makes when its camera needed the memory, and
 * with them what is known of their last try. The page's entry in the browser's history keeps them, for the
 * same person, until they are sent or given up.
 */
export function useDraft<Entries>({ entries, restore, state, sent, isUnsent }: Form<Entries>) {
  const page = usePage<{ draft: Draft<Entries> | null }>()
  const { draft } = page.query

  function putBack() {
    // A link can put nothing but text in its place.
    if (!draft?.entries) return
    restore(draft.entries)
    sent.value = draft.sent
    state.value = draft.state
  }
  if (entries()) putBack()
  else watch(entries, putBack, { once: true, flush: 'post' })

  const unsent = () =>
    isUnsent() ? { entries: entries(), state: state.value, sent: sent.value } : null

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
