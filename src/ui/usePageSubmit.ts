import { onMounted } from 'vue'
import type { AnswerOf, PageName } from '@/pages'
import { back, giveWay, usePage } from '@/shell/navigation'
import { tip } from '@/shell/tip'
import { usePageWork } from './pageWork'
import { useSubmit, type Submit } from './useSubmit'

/** A submit that ends its page. One that lies beneath another page by then goes when it is uncovered. */
export function usePageSubmit<Entries>({
  answer,
  next,
  remains,
  ...form
}: Omit<Submit<Entries>, 'done'> & {
  /** What the page leaves to the one that opened it. */
  answer?: (held: Entries) => AnswerOf<PageName>
  /** Where the user stands then, whichever page opened this one. */
  next?: PageName
  /** What is still to be done, said beneath the success. */
  remains?: () => string
}) {
  const page = usePage()
  const pageWork = usePageWork()
  let leave: (() => Promise<void>) | undefined
  page.onShow(() => void leave?.())

  async function end(held: Entries) {
    if (pageWork.isLeft()) return pageWork.leaveAnswer(answer?.(held))
    leave = () => (next ? giveWay(next) : back(answer?.(held)))
    if (page.isTop.value) return leave()
    page.keep({ submitted: { held } })
  }

  // The page above may have been refreshed meanwhile.
  const { submitted } = page.query as { submitted?: { held: Entries } }
  onMounted(() => submitted?.held && void end(submitted.held))

  return useSubmit({
    ...form,
    done(held) {
      const rest = remains?.()
      if (rest) tip.success(`提交成功\n${rest}`)
      return end(held)
    },
  })
}
