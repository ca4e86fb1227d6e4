/** In milliseconds. */
export const minute = 60_000
export const hour = 60 * minute
export const day = 24 * hour

const two = (number: number) => String(number).padStart(2, '0')

/** The server's text of a moment: "2024-05-06 07:08:09". */
export function dateTime(moment: Date | number = new Date()): string {
  const at = new Date(moment)
  const date = `${at.getFullYear()}-${two(at.getMonth() + 1)}-${two(at.getDate())}`
  return `${date} ${two(at.getHours())}:${two(at.getMinutes())}:${two(at.getSeconds())}`
}

/** A moment some days before now (after it, when negative), so that practice records are never old. */
export function daysAgo(days: number): string {
  return dateTime(Date.now() - days * day)
}

/** The same without the time: "2024-05-06". */
export const dateAgo = (days: number) => daysAgo(days).slice(0, 10)
