/**
 * Whether a record holds what was entered: a code, words, or several names, which servers write as one
 * text with commas.
 */
export const isSame = (held: unknown, entered: unknown) => plain(held) === plain(entered)

const plain = (value: unknown) =>
  String(value ?? '')
    .split(',')
    .map((part) => part.trim())
    .filter(Boolean)
    .join()
