import { config } from './config'

/** A name that was cut in the middle of an emoji ends in half of it, which has no place in an address. */
const encoded = (name: string) => encodeURIComponent(name.replace(/\p{Surrogate}/gu, '\ufffd'))

/** The address of a stored file, whatever signs its name holds; a record may also name a whole address. */
export function storedFile(stored: unknown): string | undefined {
  const path = String(stored ?? '')
  if (!path) return undefined
  if (/^https?:\/\//i.test(path)) return path
  const names = path.split('/')
  // A path from a link must not lead out of the folder of stored files.
  if (names.includes('..')) return undefined
  return `${config.staticDomainURL}/${names.map(encoded).join('/')}`
}

/** A record names several files as one text, joined by commas. */
export const storedNames = (list: unknown) => String(list ?? '').split(',')

export function storedFiles(list: unknown): string[] {
  return storedNames(list)
    .map((path) => storedFile(path.trim()))
    .filter((address) => address !== undefined)
}
