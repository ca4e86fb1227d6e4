import { computed, inject, nextTick, onUnmounted, shallowReactive, type InjectionKey } from 'vue'
import { findPage, pages, type AnswerOf, type Page, type PageName, type QueryOf } from '@/pages'
import { closeOverlays, closeTopOverlay, isOverlayOpen } from './overlays'
import { store } from './store'
import { ask, tip, type Question } from './tip'

/**
 * The pages that are open, the last one on top. Covered pages stay alive beneath. Each has an entry
 * in the browser's history, which keeps its query, so that a refresh brings the top page back.
 */
export interface StackEntry {
  key: string
  /** How many pages lie beneath, also those that a refresh has unloaded. */
  depth: number
  /** The path of the page right beneath, which a refresh may have unloaded. */
  beneath: string | undefined
  path: string
  /** Nothing where the path leads to no page. */
  name: PageName | undefined
  page: Page | undefined
  query: Record<string, unknown>
  /** What was asked for, and by whom. */
  asked: string
  /** Who was signed in when it was opened. */
  owner: string | undefined
  /** The query came with the address, which anybody can write. */
  fromLink: boolean
  /** What the page above leaves, when a refresh has ended the wait for it. */
  answer?: Promise<unknown>
  shown: Set<() => void>
  /** Each tells whether it holds something that would be lost, and has the question to ask then. */
  unsent: Map<() => boolean, Question>
  /** How many submits it has under way. */
  works: number
  /** What it leaves to the page that opened it. */
  leaves?: unknown
  /** Ends with what it leaves, when it has gone. */
  ended: Promise<unknown>
  close: () => void
}

interface HistoryState {
  key: string
  depth: number
  beneath: string | undefined
  query: Record<string, unknown>
  asked: string
  fromLink: boolean
  /** Who was signed in: to anybody else the entry is an address without a query. */
  owner: string | undefined
  /** Queries of the pages beneath, by their keys. */
  changedBeneath: Record<string, Record<string, unknown>>
  /** The forms that were left at work, the last one first. */
  left: Pick<StackEntry, 'path' | 'query' | 'asked'>[]
}

export const stack = shallowReactive<StackEntry[]>([])
/** Pages that the user left at work: they live on, out of sight, until that has ended. */
export const atWork = shallowReactive(new Set<StackEntry>())
export const pageKey: InjectionKey<StackEntry> = Symbol('page')
/** What the registry calls the page around a component, which may be a tab of another one. */
export const titleKey: InjectionKey<string> = Symbol('title')

const entryPage = pages.tabBar.path
const signInPage = pages.signIn.path
const openWithoutSignIn = [signInPage, pages.signOut.path]

let keys = 0

const askedNow = (path: string, query: object) => JSON.stringify([store.userid, path, query])

function createEntry(
  path: string,
  depth: number,
  query = {},
  kept: Partial<HistoryState> = {},
): StackEntry {
  const name = findPage(path)
  let close = () => {}
  const ended = new Promise<unknown>((resolve) => (close = () => resolve(entry.leaves)))
  const entry: StackEntry = {
    key: kept.key ?? `${Date.now().toString(36)}.${keys++}`,
    depth,
    beneath: kept.beneath,
    path,
    name,
    page: name && pages[name],
    query,
    asked: kept.asked ?? askedNow(path, query),
    owner: store.userid,
    fromLink: kept.fromLink ?? false,
    shown: new Set(),
    unsent: shallowReactive(new Map()),
    works: 0,
    ended,
    close,
  }
  return entry
}

/** The query as the browser's history keeps it: without functions and links to living objects. */
const plain = (query: object) => JSON.parse(JSON.stringify(query)) as Record<string, unknown>

function allowed(path: string) {
  return store.signedIn || openWithoutSignIn.includes(path) ? path : signInPage
}

/** The browser changes only the history entry that it stands on: that one keeps what changes beneath. */
let changedBeneath: HistoryState['changedBeneath'] = {}

function remember(entry: StackEntry, how: 'pushState' | 'replaceState' = 'replaceState') {
  const { key, depth, beneath, query, asked, fromLink, path } = entry
  delete changedBeneath[key]
  const owner = store.userid
  const state: HistoryState = {
    ...{ key, depth, beneath, query, asked, fromLink, owner, changedBeneath },
    left: [...atWork]
      .filter((one) => one.query.draft && one.owner === owner)
      .map(({ path, query, asked }) => ({ path, query, asked }))
      .reverse(),
  }
  const isAddress = fromLink && pathInAddress() === path
  history[how](state, '', isAddress ? undefined : `#/${path}`)
}

function pathInAddress() {
  return location.hash.replace(/^#\/?|\?.*$/g, '')
}

const queryInAddress = () =>
  Object.fromEntries(new URLSearchParams(location.hash.split('?').slice(1).join('?')))

/** The page that the address bar names, with the query that its history entry keeps or the address gives. */
function entryFromAddress(depthOfNew: number): StackEntry {
  const state = history.state as Partial<HistoryState> | null
  const kept = state?.owner === store.userid ? state : null
  const named = pathInAddress() || entryPage
  const name = findPage(named)
  // Signing out was meant for who was signed in then, not for whoever is when the browser comes back there.
  const isPast = state && name === 'signOut'
  const path = allowed(isPast ? entryPage : name ? pages[name].path : named)
  Object.assign(changedBeneath, kept?.changedBeneath)
  const latest = changedBeneath[kept?.key ?? ''] ?? kept?.query
  const query = path === signInPage ? {} : { ...queryInAddress(), ...latest }
  const fromLink = kept?.fromLink ?? location.hash.includes('?')
  const { depth = depthOfNew, beneath } = state ?? {}
  return createEntry(path, depth, query, { key: kept?.key, asked: kept?.asked, beneath, fromLink })
}

/** The browser needs a moment for a move through its history; the next move waits for it. */
let moves: Promise<unknown> = Promise.resolve()

function inTurn<Result>(move: () => Result | Promise<Result>): Promise<Result> {
  const turn = moves.then(move)
  moves = turn.catch(() => {})
  return turn
}

let arrive: (() => void) | undefined

async function travel(delta: number) {
  await new Promise<void>((resolve) => {
    arrive = resolve
    setTimeout(resolve, 1000)
    history.go(delta)
  })
  arrive = undefined
}

/** A page that is asked for while it is still at work comes back as it is: what it sends goes out once. */
function pageFor(path: string, query: object) {
  const asked = askedNow(path, query)
  return [...atWork].find((entry) => entry.asked === asked) ?? createEntry(path, 0, query)
}

/** Opens a page on top; the promise ends when that page has gone, with the answer it left. */
export async function open<Name extends PageName>(page: Name, query: QueryOf<Name> = {}) {
  const given = plain(query)
  const { ended } = await inTurn(() => {
    const opened = pageFor(pages[page].path, given)
    putOnTop(opened)
    return opened
  })
  return ended as Promise<AnswerOf<Name>>
}

function putOnTop(entry: StackEntry) {
  atWork.delete(entry)
  const { depth = -1, path: beneath } = stack.at(-1) ?? {}
  Object.assign(entry, { depth: depth + 1, beneath })
  remember(entry, 'pushState')
  stack.push(entry)
}

/** Takes pages off the stack, and gives what ends them. Those at work end when that is done. */
function takeOff(from: number) {
  const left = stack.splice(from).reverse()
  left.forEach((entry) => entry.works && atWork.add(entry))
  return () => left.forEach((entry) => entry.works || entry.close())
}

/** Pages that were left at work come back on top. */
function bringBack(...entries: StackEntry[]) {
  return inTurn(() => entries.filter((entry) => atWork.has(entry)).forEach(putOnTop))
}

/** Puts another page in the place of the top one. */
export async function replace<Name extends PageName>(page: Name, query: QueryOf<Name> = {}) {
  const given = plain(query)
  await inTurn(() => replaceTop(pages[page].path, given))
}

function replaceTop(path: string, query = {}) {
  const { depth = 0, beneath } = stack.at(-1) ?? {}
  const next = Object.assign(pageFor(path, query), { depth, beneath })
  const end = takeOff(stack.length - 1)
  atWork.delete(next)
  stack.push(next)
  remember(next)
  end()
}

let leaving = false

/** Leaves the top page, which may leave an answer to the page that opened it. */
export async function back(answer?: AnswerOf<PageName>) {
  if (leaving) return
  leaving = true
  await inTurn(async () => {
    const top = stack.at(-1)
    if (top?.depth) {
      // A question about the page goes with it.
      closeOverlays()
      top.leaves = answer
      await travel(-1)
    }
    leaving = false
    if (top?.depth) showAddress()
    else if (top?.path !== entryPage) replaceTop(entryPage)
  })
}

/** The sign-in page above pages that wait for the same person: no way back leads past it before he is signed in. */
const isGate = ({ path, beneath }: StackEntry) =>
  path === signInPage && Boolean(beneath) && !store.signedIn

/** Whether the way back leads to another page. */
export const leadsBack = (entry: StackEntry) =>
  !isGate(entry) && (entry.depth > 0 || ![entryPage, ...openWithoutSignIn].includes(entry.path))

/** The top page has done its work and gives way to another one: to the one beneath, where that is it. */
export function giveWay(page: PageName) {
  return stack.at(-1)?.beneath === pages[page].path ? back() : replace(page)
}

const questionOf = ({ unsent }: StackEntry) => [...unsent].find(([holds]) => holds())?.[1]
const holdsUnsent = (entry: StackEntry) => questionOf(entry) !== undefined

/** Asks before something is lost that was never sent. The button that stands out is the one that stays. */
async function mayLeave(entry: StackEntry | undefined, ends = false) {
  if (entry?.works && !ends) {
    tip.toast('正在提交，结果会提示您')
    return true
  }
  const question = entry && questionOf(entry)
  return !question || (await ask(question)) === false
}

/** The user wants to leave the top page. */
export async function leave() {
  const top = stack.at(-1)
  // The page may have gone by itself while the question stood.
  if ((await mayLeave(top)) && stack.at(-1) === top) await back()
}

/** Drops all pages and starts again with one. */
export function restart(page: PageName = 'tabBar') {
  return inTurn(async () => {
    const root = createEntry(allowed(pages[page].path), 0)
    const depth = stack.at(-1)?.depth ?? 0
    const end = takeOff(0)
    stack.push(root)
    await nextTick()
    closeOverlays()
    if (depth > 0) await travel(-depth)
    changedBeneath = {}
    remember(root)
    end()
  })
}

/** Whether the pages that are open were opened by the person who is signed in. */
export const ownsPages = () => (history.state as HistoryState).owner === store.userid

/** The user's pages, open or left at work, that would lose something now. */
const unsentPages = () =>
  [...atWork, ...stack].filter((entry) => entry.owner === store.userid && holdsUnsent(entry))

/** What the user has left unsent comes to lie as it lay: what he left first was on top. */
export const bringBackUnsent = () => bringBack(...unsentPages().reverse())

/** Whether anything that the user has begun waits for him, also where the code of its page has yet to come. */
export const holdsAnything = () =>
  unsentPages().length > 0 ||
  [...stack.map(({ query }) => query), ...Object.values(changedBeneath)].some(({ draft }) => draft)

/** The user is asked before something ends all that he has begun. */
export const mayEnd = () => mayLeave(unsentPages()[0], true)

/** Starts the app anew where it stands: all that was entered comes back. */
export function reload() {
  for (const { unsent } of [...atWork, ...stack]) unsent.clear()
  location.reload()
}

function onTravelled() {
  if (arrive) return arrive()
  const depth = (history.state as Partial<HistoryState> | null)?.depth
  const top = stack.at(-1)
  const goesBack = top && depth !== undefined && depth < top.depth
  const closes = isOverlayOpen()
  if (goesBack && (closes || isGate(top) || holdsUnsent(top))) {
    void inTurn(async () => {
      await travel(top.depth - depth)
      showAddress()
    })
    if (closes) closeTopOverlay()
    else if (!isGate(top)) void leave()
  } else {
    closeOverlays()
    showAddress()
  }
}

/** Brings the stack in line with the history entry that the browser now stands on. */
function showAddress() {
  const next = entryFromAddress((stack.at(-1)?.depth ?? -1) + 1)
  // The way forward may lead back to a page that is still at work.
  const target = [...atWork].find(({ key }) => key === next.key) ?? next
  atWork.delete(target)
  const living = stack.findIndex((entry) => entry.key === target.key)
  const keep = living >= 0 ? living + 1 : stack.filter((entry) => entry.depth < target.depth).length
  const above = stack[keep]
  const end = takeOff(keep)
  if (living < 0) {
    target.answer = above?.ended
    stack.push(target)
  }
  remember(stack.at(-1)!)
  void nextTick(() => {
    end()
    if (living >= 0 && above) stack[living]?.shown.forEach((shown) => shown())
  })
}

/** A refresh has ended what was left at work: the user finds it on top, as he left it. */
function bringBackUnloaded({ owner, left = [] }: Partial<HistoryState>) {
  if (!store.signedIn || owner !== store.userid) return
  for (const { path, query, asked } of left) {
    const entry = createEntry(path, 0, query, { asked })
    stack.at(-1)!.answer = entry.ended
    putOnTop(entry)
  }
}

export function startNavigation() {
  const state = (history.state ?? {}) as Partial<HistoryState>
  showAddress()
  bringBackUnloaded(state)
  window.addEventListener('popstate', onTravelled)
  window.addEventListener('beforeunload', (event) => {
    // Older phones ask only when there is a value.
    if (unsentPages().length) event.returnValue = true
  })
}

/** The page that a component stands on. */
export function usePage<Name extends PageName>() {
  const entry = inject(pageKey)
  if (!entry?.page) throw new Error('usePage() belongs into the set-up of a page')
  return {
    query: entry.query as QueryOf<Name>,
    path: entry.path,
    name: entry.name as Name,
    title: inject(titleKey, ''),
    pullDown: entry.page.pullDown,
    fromLink: entry.fromLink,
    answer: entry.answer,
    isTop: computed(() => stack.at(-1) === entry),
    /** Whether the user has left the page while it was at work. */
    isLeft: () => atWork.has(entry),
    /** Changes the query, so that a refresh comes back to what the page shows now. */
    keep(changes: QueryOf<Name>) {
      Object.assign(entry.query, plain(changes))
      void inTurn(() => {
        if (stack.includes(entry)) changedBeneath[entry.key] = entry.query
        remember(stack.at(-1)!)
      })
    },
    /** Runs each time the page above has gone. */
    onShow(shown: () => void) {
      entry.shown.add(shown)
      onUnmounted(() => entry.shown.delete(shown))
    },
    /** While `holds` says so, the user is asked before he leaves, and the page outlives the sign-in. */
    confirmLeave(
      holds: () => boolean,
      question: Question = { message: '放弃已填写的内容？', confirm: '继续填写', cancel: '放弃' },
    ) {
      entry.unsent.set(holds, question)
      onUnmounted(() => entry.unsent.delete(holds))
    },
    mayLeave: () => mayLeave(entry),
    /** The page lives on until `work` has ended, also when the user leaves it. */
    async outlive(work: Promise<unknown>) {
      entry.works++
      await work.finally(() => {
        if (!--entry.works && atWork.delete(entry)) entry.close()
      })
    },
    /** What a page that was left answers when its work ends. */
    leaveAnswer(answer?: AnswerOf<PageName>) {
      entry.leaves = answer
    },
    /** Brings a page that was left back to the user. */
    comeBack: () => bringBack(entry),
  }
}
