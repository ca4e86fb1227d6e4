import { onUnmounted } from 'vue'
import { emit, type Change } from '@/shell/events'
import { back, giveWay, usePage } from '@/shell/navigation'
import { useSubmit, type Submit } from './useSubmit'
import { useUnsaved } from './useUnsaved'

/**
 * A submit that ends its page. The user is asked before he leaves entries that were not sent. The lists
 * load anew, also when he leaves after a failure: the answer may have got lost. A page that lies beneath
 * another one goes when it is uncovered.
 */
export function usePageSubmit<Entries>({
  changes,
  answer,
  next,
  ...form
}: Omit<Submit<Entries>, 'done'> & {
  /** Whose lists load anew. */
  changes?: Change
  /** What the page leaves to the one that opened it. */
  answer?: () => unknown
  /** Where the user stands then, whichever page opened this one. */
  next?: string
}) {
  const page = usePage()
  const { entries, steps, showTaken } = form
  const safe = useUnsaved(() => entries?.())
  let sent = false
  let finished = false

  const leave = () => (next ? giveWay(next) : back(answer?.()))
  const renewLists = () => changes && emit(changes)
  page.onShow(() => {
    if (finished) void leave()
  })
  onUnmounted(() => {
    if (sent && !finished) renewLists()
  })

  const submission = useSubmit({
    ...form,
    steps() {
      sent = true
      return steps()
    },
    showTaken:
      showTaken &&
      (async () => {
        await showTaken()
        safe()
      }),
    done() {
      finished = true
      safe()
      renewLists()
      return page.isTop.value ? leave() : undefined
    },
  })
  page.confirmLeave(() => submission.state.value === 'taken')
  return submission
}
