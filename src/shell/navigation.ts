import { computed, inject, nextTick, onUnmounted } from 'vue'
import { pages, type AnswerOf, type PageName, type QueryOf } from '@/pages'
import {
  allowed,
  atWork,
  entryPage,
  holdsUnsent,
  isGate,
  mayLeave,
  newPage,
  pageFor,
  pageKey,
  stack,
  titleKey,
  unsentPages,
  type OpenPage,
} from './openPages'
import { closeOverlays, closeTopOverlay, isOverlayOpen } from './overlays'
import {
  currentDepth,
  leftBefore,
  onTravelled,
  pageAtAddress,
  remember,
  rememberAlone,
  rememberQuery,
  travelTo,
} from './pageHistory'
import type { Question } from './tip'

/** How one gets from page to page: `open`, `replace`, `back`, `restart`, and the phone's own way back. */

/** The browser needs a moment for a move through its history; the next move waits for it. */
let moves: Promise<unknown> = Promise.resolve()

function inTurn<Result>(move: () => Result | Promise<Result>): Promise<Result> {
  const turn = moves.then(move)
  moves = turn.catch(() => {})
  return turn
}

/** A query as it can be kept: without functions and links to living objects. */
const plain = (query: object) => JSON.parse(JSON.stringify(query)) as Record<string, unknown>

/** Opens a page on top; the promise ends when that page has gone, with its answer. */
export async function open<Name extends PageName>(name: Name, query: QueryOf<Name> = {}) {
  const given = plain(query)
  const { answer } = await inTurn(() => putOnTop(pageFor(pages[name].path, given)))
  return answer as Promise<AnswerOf<Name>>
}

function putOnTop(page: OpenPage) {
  const { depth = -1, path: beneath } = stack.at(-1) ?? {}
  Object.assign(page, { depth: depth + 1, beneath })
  atWork.delete(page)
  remember(page, 'pushState')
  stack.push(page)
  return page
}

/** Takes pages off the stack. One at work answers when that has ended. */
function takeOff(from: number) {
  for (const page of stack.splice(from).reverse()) {
    if (page.works) atWork.add(page)
    else page.giveAnswer()
  }
}

/** Puts another page in the place of the top one. */
export async function replace<Name extends PageName>(name: Name, query: QueryOf<Name> = {}) {
  const given = plain(query)
  await inTurn(() => replaceTop(pages[name].path, given))
}

function replaceTop(path: string, query = {}) {
  const { depth = 0, beneath } = stack.at(-1) ?? {}
  const next = Object.assign(pageFor(path, query), { depth, beneath })
  takeOff(stack.length - 1)
  atWork.delete(next)
  stack.push(next)
  remember(next)
}

let leaving = false

/** Leaves the top page, which may answer the page that opened it. */
export async function back(answer?: AnswerOf<PageName>) {
  if (leaving) return
  leaving = true
  await inTurn(async () => {
    const top = stack.at(-1)
    if (top?.depth) {
      // A question about the page goes with it.
      closeOverlays()
      await travelTo(top.depth - 1)
      // Without an answer now, a page at work may still give one.
      if (answer) top.giveAnswer(answer)
    }
    leaving = false
    if (top?.depth) showAddress()
    else if (top?.path !== entryPage) replaceTop(entryPage)
  })
}

/** The top page has done its work and gives way to another one: to the one beneath, where that is it. */
export function giveWay(name: PageName) {
  return stack.at(-1)?.beneath === pages[name].path ? back() : replace(name)
}

/** The user wants to leave the top page. */
export async function leave() {
  const top = stack.at(-1)
  // The page may have gone by itself while the question stood.
  if ((await mayLeave(top)) && stack.at(-1) === top) await back()
}

/** Drops all pages and starts again with one. */
export function restart(name: PageName = 'tabBar') {
  return inTurn(async () => {
    const first = newPage(allowed(pages[name].path))
    const isFirst = !stack.at(-1)?.depth
    takeOff(0)
    stack.push(first)
    await nextTick()
    closeOverlays()
    if (!isFirst) await travelTo(0)
    rememberAlone(first)
  })
}

/** Starts the app anew where it stands: all that was entered comes back. */
export function reload() {
  for (const { unsent } of [...atWork, ...stack]) unsent.clear()
  location.reload()
}

/** Pages that were left at work come back on top. */
const bringBack = (...left: OpenPage[]) =>
  inTurn(() => left.filter((page) => atWork.has(page)).forEach(putOnTop))

/** What the user has left unsent comes to lie as it lay: what he left first was on top. */
export const bringBackUnsent = () => bringBack(...unsentPages().reverse())

/** The user has moved through the browser's history, by the phone's way back or by a link. */
function follow() {
  const top = stack.at(-1)
  const closes = isOverlayOpen()
  const goesBack = top && currentDepth() < top.depth
  // Past the sign-in page leads no link, either.
  if (top && (isGate(top) || (goesBack && (closes || holdsUnsent(top))))) {
    void inTurn(async () => {
      await travelTo(top.depth)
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
  const named = pageAtAddress()
  // The way forward may lead back to a page that is still at work.
  const page = [...atWork, ...stack].find(({ key }) => key === named.key) ?? named
  const isOpen = stack.includes(page)
  const kept = isOpen
    ? stack.indexOf(page) + 1
    : stack.filter((one) => one.depth < page.depth).length
  const above = stack[kept]
  takeOff(kept)
  if (!isOpen) {
    page.wereAbove = above ? [above, ...above.wereAbove] : []
    atWork.delete(page)
    stack.push(page)
  }
  remember(page)
  if (isOpen && above) void nextTick(() => page.shown.forEach((shown) => shown()))
}

export function startNavigation() {
  const left = leftBefore()
  showAddress()
  // A refresh has ended what was left at work: the user finds it on top, as he left it.
  for (const { path, query, asked } of left) {
    const page = newPage(path, query, { asked })
    for (const { wereAbove } of stack) wereAbove.push(page)
    putOnTop(page)
  }
  onTravelled(follow)
  window.addEventListener('beforeunload', (event) => {
    // Older phones ask only when there is a value.
    if (unsentPages().length) event.returnValue = true
  })
}

/** The page that a component stands on. */
export function usePage<Name extends PageName>() {
  const page = inject(pageKey)
  if (!page?.page) throw new Error('usePage() belongs into the set-up of a page')
  return {
    query: page.query as QueryOf<Name>,
    name: page.name as Name,
    title: inject(titleKey, ''),
    pullDown: page.page.pullDown,
    fromLink: page.fromLink,
    wereAbove: page.wereAbove,
    isTop: computed(() => stack.at(-1) === page),
    /** Whether the user has left the page while it was at work. */
    isLeft: () => atWork.has(page),
    /** Changes the query, so that a refresh comes back to what the page shows now. */
    keep(changes: QueryOf<Name>) {
      Object.assign(page.query, plain(changes))
      void inTurn(() => rememberQuery(page))
    },
    /** Runs each time the page above has gone. */
    onShow(shown: () => void) {
      page.shown.add(shown)
      onUnmounted(() => page.shown.delete(shown))
    },
    /** While `holds` says so, the user is asked before he leaves, and the page outlives the sign-in. */
    confirmLeave(
      holds: () => boolean,
      question: Question = { message: '放弃已填写的内容？', confirm: '继续填写', cancel: '放弃' },
    ) {
      page.unsent.set(holds, question)
      onUnmounted(() => page.unsent.delete(holds))
    },
    mayLeave: () => mayLeave(page),
    /** The page lives on until `work` has ended, also when the user leaves it. */
    async outlive(work: Promise<unknown>) {
      page.works++
      await work.finally(() => {
        if (!--page.works && atWork.delete(page)) page.giveAnswer()
      })
    },
    /** Answers for a page that was left: nobody taps there any more. */
    giveAnswer: (answer?: AnswerOf<PageName>) => page.giveAnswer(answer),
    /** Brings a page that was left back to the user. */
    comeBack: () => bringBack(page),
  }
}
