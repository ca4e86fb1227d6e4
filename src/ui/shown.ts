export const noData = '暂无数据'

/** A stored value as the screen shows it. 0 is a value. */
export function shown(value: unknown): string {
  return value === undefined || value === null || value === '' ? noData : String(value)
}

/** The date of a stored time; nothing when there is none. */
export const day = (time: unknown) => (typeof time === 'string' ? time.slice(0, 10) : undefined)

/** The beginning of a long text, for a line in a list. */
export const short = (text: string, longest = 13) =>
  text.length > longest ? `${text.slice(0, longest)}...` : text
