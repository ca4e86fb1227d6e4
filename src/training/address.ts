/** The address of something on the web, percent-encoded; nothing where it is of another kind. */
export function webAddress(text: string | null | undefined): string | undefined {
  if (!text) return undefined
  try {
    const { protocol, href } = new URL(text, location.href)
    return /^https?:$/.test(protocol) ? href : undefined
  } catch {
    return undefined
  }
}

/** A value of the page's address; one that is not encoded as it should be is taken as it stands. */
export function getQuery(name: string, search = location.search): string | null {
  const start = `${name}=`
  const value = search
    .replace(/^\?/, '')
    .split('&')
    .find((part) => part.startsWith(start))
  if (value === undefined) return null
  const text = value.slice(start.length)
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
