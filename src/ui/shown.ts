export const missing = '暂无数据'

/** A stored value as the screen shows it. 0 is a value. */
export function shown(value: unknown): string {
  return value === undefined || value === null || value === '' ? missing : String(value)
}
