import { onMounted } from 'vue'
import type { AnswerOf, PageName } from '@/pages'
import { back, giveWay, usePage } from '@/shell/navigation'
import { usePageWork } from './pageWork'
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
  const pageWork = usePageWork()
  let leave: (() => Promise<void>) | undefined
  page.onShow(() => void leave?.())

  async function end() {
    if (pageWork.isLeft()) return pageWork.leaveAnswer(answer?.())
    leave = () => (next ? giveWay(next) : back(answer?.()))
    if (page.isTop.value) return leave()
    page.keep({ submitted: true })
  }

  // The page above may have been refreshed meanwhile.
  const { submitted } = page.query
  onMounted(() => submitted === true && void end())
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
