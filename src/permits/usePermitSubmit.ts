import { onUnmounted } from 'vue'
import { emit } from '@/shell/events'
import { back, usePage } from '@/shell/navigation'
import { useSubmit, type Submit } from '@/ui/useSubmit'

/**
 * A submit that ends its page. The lists load anew, also when the user leaves after a failure: the
 * answer may have got lost. A page that lies beneath another one goes when it is uncovered.
 */
export function usePermitSubmit({
  unsent = () => false,
  ...submission
}: Omit<Submit, 'done'> & {
  /** Whether the user would lose an entry if he left now. */
  unsent?: () => boolean
}) {
  const page = usePage()
  let sent = false
  let finished = false

  page.confirmLeave(() => !finished && unsent())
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
      emit('permits')
      return page.isTop.value ? back() : undefined
    },
  })
}
