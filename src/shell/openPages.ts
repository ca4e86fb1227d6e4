import { shallowReactive, type InjectionKey } from 'vue'
import { findPage, pages, type Page, type PageName } from '@/pages'
import { store } from './store'
import { ask, tip, type Question } from './tip'

/** A page that somebody has opened, with what it was told and what it answers. */
export interface OpenPage {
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
  /** The query came with the address, which anybody can write. */
  fromLink: boolean
  /** Path and query as they were asked for, and by whom. */
  asked: string
  /** Who was signed in when it was opened. */
  owner: string | undefined
  /** What it answers to the page that opened it, once it has gone. */
  answer: Promise<unknown>
  /** Only the first answer counts. */
  giveAnswer: (answer?: unknown) => void
  /** The pages that lay above it when a refresh ended the wait for their answers, the nearest first. */
  wereAbove: OpenPage[]
  /** Each runs when the page above has gone. */
  shown: Set<() => void>
  /** Each tells whether it holds something that would be lost, and has the question to ask then. */
  unsent: Map<() => boolean, Question>
  /** How many submits it has under way. */
  works: number
}

/** The pages that are open, the last one on top. Covered pages stay alive beneath. */
export const stack = shallowReactive<OpenPage[]>([])
/** Pages that the user left at work: they live on, out of sight, until that has ended. */
export const atWork = shallowReactive(new Set<OpenPage>())
export const pageKey: InjectionKey<OpenPage> = Symbol('page')
/** What the registry calls the page around a component, which may be a tab of another one. */
export const titleKey: InjectionKey<string> = Symbol('title')

let keys = 0

const askedNow = (path: string, query: object) => JSON.stringify([store.userid, path, query])

export function newPage(path: string, query = {}, known: Partial<OpenPage> = {}): OpenPage {
  const name = findPage(path)
  let giveAnswer: OpenPage['giveAnswer']
  const answer = new Promise<unknown>((resolve) => (giveAnswer = resolve))
  return {
    key: `${Date.now().toString(36)}.${keys++}`,
    depth: 0,
    beneath: undefined,
    path,
    name,
    page: name && pages[name],
    query,
    fromLink: false,
    asked: askedNow(path, query),
    owner: store.userid,
    answer,
    giveAnswer: giveAnswer!,
    wereAbove: [],
    shown: new Set(),
    unsent: shallowReactive(new Map()),
    works: 0,
    ...known,
  }
}

/** A page that is asked for while it is still at work comes back as it is: what it sends goes out once. */
export function pageFor(path: string, query: object) {
  const asked = askedNow(path, query)
  return [...atWork].find((page) => page.asked === asked) ?? newPage(path, query)
}

export const entryPage = pages.tabBar.path
export const signInPage = pages.signIn.path
const openWithoutSignIn = [signInPage, pages.signOut.path]

/** Where somebody lands who asks for a page: he may have to sign in first. */
export const allowed = (path: string) =>
  store.signedIn || openWithoutSignIn.includes(path) ? path : signInPage

/** The sign-in page above pages that wait for the same person: no way back leads past it before he is signed in. */
export const isGate = ({ path, beneath }: OpenPage) =>
  path === signInPage && Boolean(beneath) && !store.signedIn

/** Whether the way back leads to another page. */
export const leadsBack = (page: OpenPage) =>
  !isGate(page) && (page.depth > 0 || ![entryPage, ...openWithoutSignIn].includes(page.path))

const questionOf = ({ unsent }: OpenPage) => [...unsent].find(([holds]) => holds())?.[1]
export const holdsUnsent = (page: OpenPage) => questionOf(page) !== undefined

/** The user's pages, open or left at work, that would lose something now. */
export const unsentPages = () =>
  [...atWork, ...stack].filter((page) => page.owner === store.userid && holdsUnsent(page))

/** Asks before something is lost that was never sent. The button that stands out is the one that stays. */
async function mayLose(page: OpenPage | undefined) {
  const question = page && questionOf(page)
  return !question || (await ask(question)) === false
}

/** The user is asked before he leaves a page with what it holds. One at work lives on without him. */
export async function mayLeave(page: OpenPage | undefined) {
  if (!page?.works) return mayLose(page)
  tip.toast('正在提交，结果会提示您')
  return true
}

/** The user is asked before something ends all that he has begun. */
export const mayEnd = () => mayLose(unsentPages()[0])
