import { onUnmounted } from 'vue'
import { emit, type Change } from '@/shell/events'
import { back, usePage } from '@/shell/navigation'
import { useSubmit, type Submit } from './useSubmit'
import { useUnsaved } from './useUnsaved'

/**
 * A submit that ends its page. The lists load anew, also when the user leaves after a failure: the
 * answer may have got lost. A page that lies beneath another one goes when it is uncovered.
 */
export function usePageSubmit({
  changes,
  entries = () => undefined,
  ...submission
}: Omit<Submit, 'done'> & {
  /** Whose lists load anew. */
  changes: Change
  /** What the user would lose if he left now. */
  entries?: () => unknown
}) {
  const page = usePage()
  const safe = useUnsaved(entries)
  let sent = false
  let finished = false

  page.onShow(() => {
    if (finished) void back()
  })
  onUnmounted(() => {
    if (sent && !finished) emit(changes)
  })

  return useSubmit({
    ...submission,
    steps() {
      sent = true
      return submission.steps()
    },
    done() {
      finished = true
      safe()
      emit(changes)
      return page.isTop.value ? back() : undefined
    },
  })
}
