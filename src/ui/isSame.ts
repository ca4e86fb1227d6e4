/**
 * Whether a record holds what was entered: a code, words, a number, which may come back as "8.5" for "8.50",
 * or several names, which servers write as one text with commas.
 */
export const isSame = (held: unknown, entered: unknown) => plain(held) === plain(entered)

const plain = (value: unknown) =>
  String(value ?? '')
    .split(',')
    .map((part) => part.trim().replace(/^(\d+)(?:\.0*|(\.\d*[1-9])0*)$/, '$1$2'))
    .filter(Boolean)
    .join()
