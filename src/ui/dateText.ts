/** How far a date field goes; the texts read "2026-03", "2026-03-07", "2026-03-07 08:05", "2026-03-07 08:05:00". */
export type DatePrecision = 'month' | 'day' | 'minute' | 'second'

interface DateColumns {
  date: string[]
  time: string[]
}

const lengths: Record<DatePrecision, [date: number, time: number]> = {
  month: [2, 0],
  day: [3, 0],
  minute: [3, 2],
  second: [3, 3],
}

const written = /^\s*(\d{4})-(\d{1,2})(?:-(\d{1,2})(?:[T\s]+(\d{1,2}):(\d{1,2})(?::(\d{1,2}))?)?)?/

/** Where the wheels of a date field stand for a text; for an empty or unreadable one they stand at now. */
export function dateColumns(
  text: string | null | undefined,
  precision: DatePrecision,
  now = new Date(),
): DateColumns {
  const match = written.exec(text ?? '')
  const parts = match
    ? [match[1], match[2], match[3] ?? 1, match[4] ?? 0, match[5] ?? 0, match[6] ?? 0]
    : [
        now.getFullYear(),
        now.getMonth() + 1,
        now.getDate(),
        now.getHours(),
        now.getMinutes(),
        now.getSeconds(),
      ]
  const columns = parts.map((part) => String(part).padStart(2, '0'))
  const [date, time] = lengths[precision]
  return { date: columns.slice(0, date), time: columns.slice(3, 3 + time) }
}

export function dateText({ date, time }: DateColumns): string {
  return [date.join('-'), time.join(':')].filter(Boolean).join(' ')
}

/** This month, day, minute or second. */
export const dateNow = (precision: DatePrecision) => dateText(dateColumns('', precision))
