import { onUnmounted } from 'vue'
import { emit } from '@/shell/events'
import { back, usePage } from '@/shell/navigation'
import { useSubmit, type Submit } from '@/ui/useSubmit'
import { useUnsaved } from '@/ui/useUnsaved'

/**
 * A submit that ends its page. The lists load anew, also when the user leaves after a failure: the
 * answer may have got lost. A page that lies beneath another one goes when it is uncovered.
 */
export function usePermitSubmit({
  entries = () => undefined,
  ...submission
}: Omit<Submit, 'done'> & {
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
    if (sent && !finished) emit('permits')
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
      emit('permits')
      return page.isTop.value ? back() : undefined
    },
  })
}
