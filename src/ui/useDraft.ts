import { onUnmounted, watch } from 'vue'
import { usePage } from '@/shell/navigation'

/**
 * Entries that outlive a refresh, also the one that a phone makes when its camera needed the memory:
 * the page's entry in the browser's history keeps them.
 */
export function useDraft<Draft extends object>() {
  const page = usePage<{ draft: Draft }>()
  const { draft } = page.query
  let pause = 0

  return {
    /** What was kept. A link can put nothing but text in its place. */
    kept: (typeof draft === 'object' ? draft : {}) as Partial<Draft>,
    /** Keeps what `read` gives from now on, soon after each change. The function that this gives keeps it at once. */
    keep(read: () => Draft) {
      const now = () => {
        clearTimeout(pause)
        page.keep({ draft: read() })
      }
      // Browsers refuse more than a few changes of the history a second.
      watch(
        read,
        () => {
          clearTimeout(pause)
          pause = window.setTimeout(now, 400)
        },
        { deep: true },
      )
      page.onShow(now)
      onUnmounted(() => clearTimeout(pause))
      return now
    },
  }
}
