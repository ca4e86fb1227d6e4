import { HttpError } from './http'

declare global {
  interface Window {
    /** The files of the first page, which the document has asked for before the app runs. */
    firstFiles?: [file: string, asked: Promise<Response>][]
  }
}

const arrivals = new Map<string, Promise<void>>()

for (const { href } of document.querySelectorAll<HTMLLinkElement>('link[rel=modulepreload]'))
  arrivals.set(href, Promise.resolve())
for (const { dataset } of document.querySelectorAll<HTMLElement>('style[data-href]'))
  arrivals.set(new URL(dataset.href!, location.href).href, Promise.resolve())

/** Puts a script into the browser's cache, where its import finds it. */
export async function fetchScript(href: string, asked = fetch(href)) {
  const answer = await asked
  if (!answer.ok) throw new HttpError(answer.status, undefined, answer.status < 500)
  await answer.arrayBuffer()
}

function addStyles(href: string) {
  return new Promise<void>((resolve, reject) => {
    const link = document.createElement('link')
    link.rel = 'stylesheet'
    link.crossOrigin = ''
    link.href = href
    link.onload = () => resolve()
    link.onerror = () => {
      link.remove()
      reject(new Error('no answer'))
    }
    document.head.append(link)
  })
}

function remember(href: string, arriving: Promise<void>) {
  arrivals.set(href, arriving)
  arriving.catch(() => arrivals.delete(href))
  return arriving
}

const arrival = (href: string) =>
  arrivals.get(href) ?? remember(href, href.endsWith('.css') ? addStyles(href) : fetchScript(href))

for (const [file, asked] of window.firstFiles ?? []) {
  const { href } = new URL(file, location.href)
  const arriving = fetchScript(href, asked)
  void remember(href, href.endsWith('.css') ? arriving.then(() => addStyles(href)) : arriving)
}

/** Waits until what has changed stands on the screen, a moment at most: a tab that nobody sees paints nothing. */
const painted = () =>
  new Promise<unknown>((resolve) => {
    // It reports after the next frame.
    const sight = new IntersectionObserver(() => resolve(sight.disconnect()))
    sight.observe(document.body)
    setTimeout(resolve, 100)
  })

/**
 * What every `import()` of the built app goes through: a part starts once all its files are there.
 * Safari and Firefox never ask again for a script whose import has failed, however good the network
 * has become since.
 */
export async function loadWithFiles<Part>(
  load: () => Promise<Part>,
  files: string[] = [],
  from?: string,
): Promise<Part> {
  const addresses = files.map((file) => new URL(file, from).href)
  // To ask for them keeps a slow phone busy: first it shows what the tap has changed.
  if (!addresses.every((address) => arrivals.has(address))) await painted()
  await Promise.all(addresses.map(arrival))
  return load()
}
