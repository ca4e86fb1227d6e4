import { percentage } from '../percentage.ts'
import type { Danger } from './danger.ts'

/** Period codes: 1 to 12 a month, 13 to 16 a quarter, 17 the whole year. */
function monthsOf(period: number): [first: number, last: number] {
  if (period > 16) return [1, 12]
  if (period > 12) return [(period - 13) * 3 + 1, (period - 12) * 3]
  return [period, period]
}

/** Counts the dangers found in a period; mended ones count by the day on which they were last mended. */
export function statistics(dangers: Danger[], year: number, period: number) {
  const [first, last] = monthsOf(period)
  const found = dangers.filter(({ findTime }) => {
    const month = Number(findTime.slice(5, 7))
    return Number(findTime.slice(0, 4)) === year && month >= first && month <= last
  })
  const mended = found.filter(({ state }) => state !== '1')
  const onTime = mended.filter(
    ({ rectify, rectifyCloseTime }) =>
      !rectifyCloseTime || (rectify[0]?.handleTime ?? '').slice(0, 10) <= rectifyCloseTime,
  )
  const late = mended.length - onTime.length
  return {
    total: found.length,
    already_rectify: mended.length,
    not_rectify: found.length - mended.length,
    rectify_ratio: percentage(mended.length, found.length),
    ontime_rectify: onTime.length,
    ontime_rectify_ratio: percentage(onTime.length, mended.length),
    not_ontime_rectify: late,
    not_ontime_rectify_ratio: percentage(late, mended.length),
  }
}
