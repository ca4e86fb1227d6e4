import { HttpError } from './http'

const arrivals = new Map<string, Promise<void>>()
/** Files that did not come when a link asked for them. */
const failed = new Set<string>()

for (const { href } of document.querySelectorAll<HTMLLinkElement>('link[rel=modulepreload]'))
  arrivals.set(href, Promise.resolve())
for (const { dataset } of document.querySelectorAll<HTMLElement>('style[data-href]'))
  arrivals.set(new URL(dataset.href!, location.href).href, Promise.resolve())

/** Puts a file into the browser's cache. */
export async function fetchScript(href: string) {
  const answer = await fetch(href)
  if (!answer.ok) throw new HttpError(answer.status, undefined, answer.status < 500)
  await answer.arrayBuffer()
}

const isStyle = (href: string) => href.endsWith('.css')

/** Adds styles, or asks for a script: the browser itself hands it to the import, also where it may cache nothing. */
function addLink(href: string) {
  return new Promise<void>((resolve, reject) => {
    const link = document.createElement('link')
    const kind = isStyle(href) ? { rel: 'stylesheet' } : { rel: 'preload', as: 'script' }
    Object.assign(link, { ...kind, crossOrigin: '', href })
    link.onload = () => resolve()
    link.onerror = () => {
      link.remove()
      failed.add(href)
      reject(new Error('no answer'))
    }
    document.head.append(link)
  })
}

/** Safari repeats the failure of a file, until that was fetched in another way. */
async function bring(href: string) {
  const hasFailed = failed.has(href)
  if (hasFailed) await fetchScript(href)
  if (!hasFailed || isStyle(href)) await addLink(href)
}

function arrival(href: string) {
  const arriving = arrivals.get(href) ?? bring(href)
  arrivals.set(href, arriving)
  arriving.catch(() => arrivals.delete(href))
  return arriving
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
  // For each file that has failed, Chrome fails once more before it asks for it again.
  return addresses
    .filter((address) => failed.delete(address))
    .reduce((part) => part.catch(load), load())
}
