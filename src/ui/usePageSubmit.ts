import { back, giveWay, usePage } from '@/shell/navigation'
import { useSubmit, type Submit } from './useSubmit'

/** A submit that ends its page. One that lies beneath another page by then goes when it is uncovered. */
export function usePageSubmit<Entries>({
  answer,
  next,
  ...form
}: Omit<Submit<Entries>, 'done'> & {
  /** What the page leaves to the one that opened it. */
  answer?: () => unknown
  /** Where the user stands then, whichever page opened this one. */
  next?: string
}) {
  const page = usePage()
  let finished = false

  const leave = () => (next ? giveWay(next) : back(answer?.()))
  page.onShow(() => {
    if (finished) void leave()
  })

  return useSubmit({
    ...form,
    done() {
      finished = true
      return page.isTop.value ? leave() : undefined
    },
  })
}
