import { onMounted } from 'vue'
import { usePage } from '@/shell/navigation'

/**
 * A field that is filled on another page, which `choose` opens. A refresh there ends the wait for the
 * answer, which then finds its field by the name.
 */
export function useChoice<Answer, Part extends unknown[]>(
  field: string,
  choose: () => Promise<Answer | undefined>,
  take: (answer: Answer, ...part: Part) => void,
) {
  const page = usePage()
  const query = page.query as { asks?: { field: string; part: Part } | null }

  onMounted(async () => {
    const { asks } = query
    if (asks?.field !== field) return
    const answer = (await page.wereAbove[0]?.answer) as Answer | undefined
    if (answer) take(answer, ...asks.part)
    page.keep({ asks: null })
  })

  return async (...part: Part) => {
    page.keep({ asks: { field, part } })
    const answer = await choose()
    page.keep({ asks: null })
    if (answer) take(answer, ...part)
  }
}
