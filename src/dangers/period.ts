export const firstYear = 2010
export const lastYear = 2050

/** In the order of their codes, which count from 1. */
export const periodNames = [
  ...Array.from({ length: 12 }, (_, month) => `${month + 1}月`),
  ...['一季度', '二季度', '三季度', '四季度', '全年'],
]

/** The year and month in which the statistics open. */
export function thisMonth(today = new Date()) {
  const year = today.getFullYear()
  return {
    year: year < firstYear || year > lastYear ? lastYear : year,
    period: today.getMonth() + 1,
  }
}
