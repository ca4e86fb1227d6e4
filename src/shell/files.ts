import { config } from './config'

/** The address at which a stored file can be shown. */
export function getFileAccessHttpUrl(path: string | null | undefined): string | undefined {
  if (!path) return undefined
  if (path.startsWith('http')) return path
  if (path.includes('[')) return undefined
  // A name may hold signs that mean something else in an address.
  return `${config.staticDomainURL}/${path.replace(/[%?#]/g, encodeURIComponent)}`
}

/** A record names several pictures as one text, joined by commas. */
export function storedFiles(paths: string | null | undefined): string[] {
  return (paths ?? '')
    .split(',')
    .map((path) => getFileAccessHttpUrl(path.trim()))
    .filter((address) => address !== undefined)
}
