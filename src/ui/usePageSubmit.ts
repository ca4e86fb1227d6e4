import type { AnswerOf, PageName } from '@/pages'
import { back, giveWay, usePage } from '@/shell/navigation'
import { useSubmit, type Submit } from './useSubmit'

interface End {
  /** What the page leaves to the one that opened it. */
  answer?: () => AnswerOf<PageName>
  /** Where the user stands then, whichever page opened this one. */
  next?: PageName
}

/** Ends a page whose form is sent. One that lies beneath another page by then goes when it is uncovered. */
export function usePageEnd({ answer, next }: End) {
  const page = usePage()
  let isLate = false

  async function end() {
    isLate = !page.isTop.value
    if (page.isLeft()) page.leaveAnswer(answer?.())
    else if (!isLate) await (next ? giveWay(next) : back(answer?.()))
  }

  page.onShow(() => isLate && void end())
  return end
}

/** A submit that ends its page. */
export function usePageSubmit<Entries>({
  next,
  ...form
}: Omit<Submit<Entries>, 'done'> & Pick<End, 'next'>) {
  const end = usePageEnd({ next })
  return useSubmit({ ...form, done: end })
}
