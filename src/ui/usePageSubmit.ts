import type { AnswerOf, PageName } from '@/pages'
import { back, giveWay, usePage } from '@/shell/navigation'
import { tip } from '@/shell/tip'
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
  let leave: (() => Promise<void>) | undefined
  page.onShow(() => void leave?.())

  return useSubmit({
    ...form,
    done(held) {
      leave = () => (next ? giveWay(next) : back(answer?.(held)))
      const rest = remains?.()
      if (rest) tip.success(`提交成功\n${rest}`)
      return page.isTop.value ? leave() : undefined
    },
  })
}
