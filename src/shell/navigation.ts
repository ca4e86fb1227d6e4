import {
  computed,
  inject,
  nextTick,
  onUnmounted,
  shallowReactive,
  watch,
  type InjectionKey,
  type Ref,
} from 'vue'
import { entryPage, findPage, signInPage, type PageEntry } from '@/pages'
import { storage } from './storage'
import { tokenKey } from './http'
import { tip } from './tip'

/**
 * The pages that are open, the last one on top. Covered pages stay alive beneath. Each has an entry
 * in the browser's history, which keeps its query, so that a refresh brings the top page back.
 */
export interface StackEntry {
  key: string
  /** How many pages lie beneath, also those that a refresh has unloaded. */
  depth: number
  path: string
  page: PageEntry | undefined
  query: Record<string, unknown>
  leaving: boolean
  shown: Set<() => void>
  close: (answer?: unknown) => void
}

interface HistoryState {
  key: string
  depth: number
  query: Record<string, unknown>
}

export const stack = shallowReactive<StackEntry[]>([])
export const entryKey: InjectionKey<StackEntry> = Symbol('page')

const openWithoutSignIn = [signInPage, 'pages/common/exit']

let keys = 0

function createEntry(path: string, depth: number, query = {}, key?: string): StackEntry {
  return {
    key: key ?? `${Date.now().toString(36)}.${keys++}`,
    depth,
    path,
    page: findPage(path),
    query,
    leaving: false,
    shown: new Set(),
    close: () => {},
  }
}

function allowed(path: string) {
  return storage.get(tokenKey) || openWithoutSignIn.includes(path) ? path : signInPage
}

function remember(entry: StackEntry, how: 'pushState' | 'replaceState' = 'replaceState') {
  const { key, depth, query, path } = entry
  const state: HistoryState = { key, depth, query }
  history[how](state, '', pathInAddress() === path ? undefined : `#/${path}`)
}

function pathInAddress() {
  return location.hash.replace(/^#\/?|\?.*$/g, '')
}

/** The page that the address bar names, with the query that its history entry keeps or the address gives. */
function entryFromAddress(depthOfNew: number): StackEntry {
  const state = history.state as Partial<HistoryState> | null
  const named = pathInAddress() || entryPage
  const path = allowed(findPage(named)?.path ?? named)
  const typed = new URLSearchParams(location.hash.split('?')[1])
  const query = { ...Object.fromEntries(typed), ...state?.query }
  return createEntry(path, state?.depth ?? depthOfNew, path === signInPage ? {} : query, state?.key)
}

/** Moving through the browser's history takes a moment; what opens pages waits for `moving`. */
let moving = Promise.resolve()
let arrive: (() => void) | undefined

function travel(delta: number, then = () => {}) {
  moving = new Promise<void>((resolve) => {
    const arrived = () => {
      if (arrive === arrived) arrive = undefined
      then()
      resolve()
    }
    arrive = arrived
    setTimeout(() => arrive === arrived && arrived(), 1000)
    history.go(delta)
  })
  return moving
}

/** Opens a page on top; the promise ends when that page has gone, with the answer it left. */
export async function open<Answer = void>(
  page: string,
  query: object = {},
): Promise<Answer | undefined> {
  const entry = findPage(page)
  if (!entry) {
    tip.toast('页面不存在')
    return undefined
  }
  const plain = JSON.parse(JSON.stringify(query)) as Record<string, unknown>
  await moving
  const opened = createEntry(entry.path, (stack.at(-1)?.depth ?? -1) + 1, plain)
  remember(opened, 'pushState')
  const answer = new Promise<Answer | undefined>((resolve) => {
    opened.close = (value) => resolve(value as Answer | undefined)
  })
  stack.push(opened)
  return answer
}

/** Puts another page in the place of the top one. */
export async function replace(page: string, query: object = {}) {
  const entry = findPage(page)
  if (!entry) return
  await moving
  const old = stack.pop()
  const next = createEntry(entry.path, old?.depth ?? 0, JSON.parse(JSON.stringify(query)))
  stack.push(next)
  remember(next)
  old?.close()
}

/** Leaves the top page, which may leave an answer to the page that opened it. */
export async function back(answer?: unknown) {
  const top = stack.at(-1)
  if (!top || top.leaving) return
  if (top.depth === 0) {
    if (top.path !== entryPage) await replace(entryPage)
    return
  }
  top.leaving = true
  const { close } = top
  top.close = () => close(answer)
  await moving
  await travel(-1, showAddress)
  top.leaving = false
}

/** Drops all pages and starts again with one. */
export async function restart(page = entryPage) {
  await moving
  const root = createEntry(allowed(findPage(page)?.path ?? entryPage), 0)
  const closed = stack.splice(0, stack.length, root)
  const depth = closed.at(-1)?.depth ?? 0
  if (depth > 0) await travel(-depth)
  remember(root)
  closed.forEach((entry) => entry.close())
}

/** Open sheets and dialogs, the last one on top: the way back closes them before it leaves a page. */
const overlays: Array<() => void> = []

/** The phone's back gesture closes what `show` opens. */
export function useBackCloses(show: Ref<boolean>) {
  const close = () => (show.value = false)
  const forget = () => {
    const index = overlays.indexOf(close)
    if (index >= 0) overlays.splice(index, 1)
  }
  watch(show, (shown) => (shown ? overlays.push(close) : forget()), { immediate: true })
  onUnmounted(forget)
}

function onTravelled() {
  if (arrive) return arrive()
  const top = stack.at(-1)
  const overlay = overlays.at(-1)
  const depth = (history.state as Partial<HistoryState> | null)?.depth
  if (top && overlay && depth !== undefined && depth < top.depth) {
    overlay()
    void travel(top.depth - depth)
  } else {
    showAddress()
  }
}

/** Brings the stack in line with the history entry that the browser now stands on. */
function showAddress() {
  const target = entryFromAddress((stack.at(-1)?.depth ?? -1) + 1)
  const beneath = stack.findIndex((entry) => entry.key === target.key)
  const keep =
    beneath >= 0 ? beneath + 1 : stack.filter((entry) => entry.depth < target.depth).length
  const closed = stack.splice(keep)
  if (beneath < 0) {
    stack.push(target)
    remember(target)
  }
  void nextTick(() => {
    closed.reverse().forEach((entry) => entry.close())
    if (beneath >= 0) stack[beneath]?.shown.forEach((shown) => shown())
  })
}

export function startNavigation() {
  showAddress()
  window.addEventListener('popstate', onTravelled)
}

/** The page that a component stands on. */
export function usePage<Query extends object = Record<string, string>>() {
  const entry = inject(entryKey)
  if (!entry) throw new Error('usePage() belongs into the set-up of a page')
  return {
    query: entry.query as Partial<Query>,
    path: entry.path,
    name: entry.page?.name ?? entry.path,
    pullDown: entry.page?.pullDown ?? false,
    isTop: computed(() => stack.at(-1) === entry),
    /** Runs each time the page above has gone. */
    onShow(shown: () => void) {
      entry.shown.add(shown)
      onUnmounted(() => entry.shown.delete(shown))
    },
  }
}
