import { findPage, pages } from '@/pages'
import {
  allowed,
  atWork,
  entryPage,
  newPage,
  signInPage,
  stack,
  unsentPages,
  type OpenPage,
} from './openPages'
import { store } from './store'

/**
 * What the browser's history keeps of an open page, so that a refresh brings it back. Each page has an entry
 * of its own there, and only this file touches them.
 */
interface Entry extends Pick<
  OpenPage,
  'key' | 'depth' | 'beneath' | 'query' | 'fromLink' | 'asked'
> {
  /** Who was signed in: to anybody else the entry is an address without a query. */
  owner: string | undefined
  /** Queries of the pages beneath, by their keys. */
  changedBeneath: Record<string, OpenPage['query']>
  /** The forms that were left at work, the last one first. */
  left: Pick<OpenPage, 'path' | 'query' | 'asked'>[]
}

/** The entry that the browser stands on. There is none yet where an address has just been typed. */
const current = () => (history.state ?? {}) as Partial<Entry>

/** How many pages lie beneath the one that the browser stands on. An address that was just typed lies on top. */
export const currentDepth = () => current().depth ?? (stack.at(-1)?.depth ?? -1) + 1

/** Whether the pages that are open were opened by the person who is signed in. */
export const ownsPages = () => current().owner === store.userid

/** The browser changes only the entry that it stands on: that one keeps what changes beneath. */
let changedBeneath: Entry['changedBeneath'] = {}

export function remember(page: OpenPage, how: 'pushState' | 'replaceState' = 'replaceState') {
  const { key, depth, beneath, query, fromLink, asked, path } = page
  const owner = store.userid
  const left = [...atWork]
    .filter((one) => one.query.draft && one.owner === owner)
    .map(({ path, query, asked }) => ({ path, query, asked }))
    .reverse()
  delete changedBeneath[key]
  const entry = { key, depth, beneath, query, fromLink, asked, owner, changedBeneath, left }
  const isAddress = fromLink && pathInAddress() === path
  history[how](entry satisfies Entry, '', isAddress ? undefined : `#/${path}`)
}

/** Keeps the changed query of a page, which may lie beneath others. */
export function rememberQuery(page: OpenPage) {
  if (stack.includes(page)) changedBeneath[page.key] = page.query
  remember(stack.at(-1)!)
}

/** Keeps the first page of a new start. */
export function rememberAlone(page: OpenPage) {
  changedBeneath = {}
  remember(page)
}

/** Whether anything that the user has begun waits for him, also where the code of its page has yet to come. */
export const holdsAnything = () =>
  unsentPages().length > 0 ||
  [...stack.map(({ query }) => query), ...Object.values(changedBeneath)].some(({ draft }) => draft)

/** The forms of this person that a refresh has ended at work. */
export function leftBefore() {
  const { owner, left = [] } = current()
  return store.signedIn && owner === store.userid ? left : []
}

const pathInAddress = () => location.hash.replace(/^#\/?|\?.*$/g, '')

const queryInAddress = () =>
  Object.fromEntries(new URLSearchParams(location.hash.split('?').slice(1).join('?')))

/** The page that the address bar names, with the query that its entry keeps or the address gives. */
export function pageAtAddress() {
  const depth = currentDepth()
  const { beneath, owner, ...entry } = current()
  const kept: Partial<Entry> = owner === store.userid ? entry : {}
  const named = pathInAddress() || entryPage
  const name = findPage(named)
  // Signing out was meant for who was signed in then, not for whoever is when the browser comes back there.
  const isPast = entry.key && name === 'signOut'
  const path = allowed(isPast ? entryPage : name ? pages[name].path : named)
  Object.assign(changedBeneath, kept.changedBeneath)
  const latest = changedBeneath[kept.key ?? ''] ?? kept.query
  const query = path === signInPage ? {} : { ...queryInAddress(), ...latest }
  const { fromLink = location.hash.includes('?'), key, asked } = kept
  return newPage(path, query, { depth, beneath, fromLink, ...(key && { key, asked }) })
}

/** While the app itself moves through the history: hears of each move. */
let arrive: (() => void) | undefined

/** The browser needs a moment. Where the user moves in it, too, the way begins anew from there. */
export async function travelTo(depth: number) {
  let isDisturbed = true
  while (isDisturbed && currentDepth() !== depth) {
    isDisturbed = false
    let here = currentDepth()
    const way = depth - here
    await new Promise<void>((resolve) => {
      arrive = () => {
        const moved = currentDepth() - here
        here += moved
        if (moved === way) resolve()
        else isDisturbed = true
      }
      setTimeout(resolve, 1000)
      history.go(way)
    })
  }
  arrive = undefined
}

/** Tells when the user has moved through the history, by the phone's way back or a link. */
export const onTravelled = (travelled: () => void) =>
  window.addEventListener('popstate', () => (arrive ? arrive() : travelled()))
