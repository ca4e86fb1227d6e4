/** The server sends numbers, numeric texts, nothing, or signs such as "--". */
export function numberOf(sent: unknown): number | undefined {
  const text = String(sent ?? '').trim()
  return text && Number.isFinite(Number(text)) ? Number(text) : undefined
}

/** With so many decimals, and never "-0"; nothing where no number was sent. */
export function rounded(sent: unknown, decimals: number) {
  const text = numberOf(sent)?.toFixed(decimals)
  return Number(text) === 0 ? text?.replace('-', '') : text
}
