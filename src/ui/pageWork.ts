import { inject } from 'vue'
import type { AnswerOf, PageName } from '@/pages'
import { atWork, bringBack, entryKey } from '@/shell/navigation'

/** What a page has sent off: it is finished also when the user has left the page. */
export function usePageWork() {
  const entry = inject(entryKey)!
  return {
    /** Whether the user has left the page while it was at work. */
    isLeft: () => atWork.has(entry),
    /** The page lives on until `work` has ended. */
    async outlive(work: Promise<unknown>) {
      entry.works++
      await work.finally(() => {
        if (!--entry.works && atWork.delete(entry)) entry.close()
      })
    },
    /** What a page that was left answers when its work ends. */
    leaveAnswer(answer?: AnswerOf<PageName>) {
      entry.leaves = answer
    },
    /** Brings a page that was left back to the user. */
    comeBack: () => bringBack(entry),
  }
}
