import { config } from './config'

/** The address of a stored file, whatever signs its name holds; a record may also name a whole address. */
export function storedFile(path: string | null | undefined): string | undefined {
  if (!path) return undefined
  if (/^https?:\/\//i.test(path)) return path
  const names = path.split('/')
  // A link may name any path, but leads only to what is stored.
  if (names.includes('..')) return undefined
  return `${config.staticDomainURL}/${names.map(encodeURIComponent).join('/')}`
}

/** A record names several files as one text, joined by commas. */
export function storedFiles(paths: string | null | undefined): string[] {
  return (paths ?? '')
    .split(',')
    .map((path) => storedFile(path.trim()))
    .filter((address) => address !== undefined)
}
