import { onMounted } from 'vue'
import type { AnswerOf, PageName } from '@/pages'
import { back, giveWay, usePage } from '@/shell/navigation'
import { useSubmit, type Submit } from './useSubmit'

interface End {
  /** What the page answers to the one that opened it. */
  answer?: () => AnswerOf<PageName>
  /** The page that comes then, whichever page opened this one. */
  next?: PageName
}

/** Ends a page whose form is sent. One that lies beneath another page by then goes when it is uncovered. */
export function usePageEnd({ answer, next }: End) {
  const page = usePage()

  async function end() {
    if (page.isLeft()) page.giveAnswer(answer?.())
    else if (!page.isTop.value) page.keep({ submitted: true })
    else await (next ? giveWay(next) : back(answer?.()))
  }

  const endLate = () => page.query.submitted === true && void end()
  page.onShow(endLate)
  // The page above may have been refreshed meanwhile.
  onMounted(endLate)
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
