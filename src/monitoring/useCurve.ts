import { ref, watch } from 'vue'
import type { PageTaking } from '@/pages'
import { atMost } from '@/shell/atMost'
import { open, usePage } from '@/shell/navigation'
import { tip } from '@/shell/tip'
import type { PagedListOf } from '@/ui/usePagedList'
import type { ChartQuery } from './charts'

/** How long a curve waits for the rest of its period. */
const patience = 8_000

const nextState = <Row>(list: PagedListOf<Row>) =>
  new Promise((resolve) => watch(() => list.state, resolve, { once: true }))

/**
 * Draws the readings of a list: those of the whole period that was asked for, as far as they arrive in time.
 * The page that draws them hears it when some are missing.
 */
export function useCurve<Row>(
  list: PagedListOf<Row>,
  page: PageTaking<ChartQuery>,
  query: (rows: Row[]) => Partial<ChartQuery>,
  hasPeriod: () => boolean,
) {
  const { isTop } = usePage()
  const gathering = ref(false)

  async function gather() {
    gathering.value = true
    const begun = performance.now()
    for (let left = patience; left > 0; left = begun + patience - performance.now()) {
      if (!isTop.value || !['idle', 'loading'].includes(list.state)) break
      await atMost(left, list.state === 'loading' ? nextState(list) : list.more())
    }
    gathering.value = false
  }

  async function openCurve() {
    if (!list.isKnown) return tip.toast('数据尚未加载')
    if (hasPeriod()) await gather()
    if (!isTop.value) return
    const note = hasPeriod() && list.state !== 'end' ? '所选时间内的读数没有取全' : undefined
    await open(page, { ...query(list.rows), note })
  }

  return { gathering, openCurve }
}
