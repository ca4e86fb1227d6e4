/** These name something without an id. Their pages ask the server about it, or check what they got. */
const names = ['cur', 'item', 'orgCode', 'pdfurl', 'shituno', 'subUrl', 'vidurl', 'zskstime']

/**
 * What a page takes from a link. Anybody can write one, and what stands on a page is read as the plant's own
 * word: so a link says by ids what a page is about, and nothing about it. That comes from the server, or
 * from the page of the app that opens this one.
 */
export function linkQuery(address: string): Record<string, string> {
  const given = [...new URLSearchParams(address.split('?')[1])]
  const isFit = ([key, value]: [string, string]) =>
    /id$/i.test(key) ? hasNoWords(value) : names.includes(key)
  return Object.fromEntries(given.filter(isFit))
}

/** Some pages show the number of what they do not find. */
const hasNoWords = (id: string) => /^[\w:.-]*$/.test(id)
