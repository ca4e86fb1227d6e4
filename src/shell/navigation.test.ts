/*
 * Plays moves against a fake browser history and fake timers, and checks that the stack of pages
 * and the history entries agree afterwards. The tests start `open` without awaiting it first,
 * since its promise ends only when the page has gone; `settled` lets the queued moves run. Each
 * test gets a fresh history and a stack with one page, but `atWork`, `tipState` and the storage
 * are shared.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { pages, type PageName } from '@/pages'
import { back, open, replace, restart, startNavigation } from './navigation'
import { stack } from './openPages'
import { storage } from './storage'
import { tipState } from './tip'

/** A browser's history: moving through it takes a moment, and adding an entry drops those ahead. */
class FakeHistory {
  entries: Array<{ state: unknown; hash: string }> = [{ state: null, hash: '' }]
  at = 0
  delay = 10

  get state() {
    return structuredClone(this.entries[this.at]?.state)
  }
  replaceState(state: unknown, _: string, hash = location.hash) {
    this.entries[this.at] = { state: structuredClone(state), hash }
    vi.stubGlobal('location', { hash })
  }
  pushState(state: unknown, _: string, hash?: string) {
    // From entry 1 of 0 to 3, `at` becomes 2 and the length is cut to 2, which drops entries 2 and
    // 3; `replaceState` then writes the new entry 2.
    this.entries.length = ++this.at
    this.replaceState(state, '', hash)
  }
  go(delta: number) {
    // The target is worked out when the timer fires, so two quick `go(-1)` add up. A move past
    // either end sends no popstate.
    setTimeout(() => {
      if (!this.entries[this.at + delta]) return
      this.at += delta
      vi.stubGlobal('location', { hash: this.entries[this.at]!.hash })
      window.dispatchEvent(new Event('popstate'))
    }, this.delay)
  }
}

let browser: FakeHistory
vi.useFakeTimers()
startNavigation()

beforeEach(async () => {
  storage.set('ACCESS_TOKEN', 'token')
  storage.set('USER_INFO', { id: '1001' })
  browser = new FakeHistory()
  vi.stubGlobal('history', browser)
  vi.stubGlobal('location', { hash: '' })
  // With an empty stack `restart` skips `travelTo`, so nothing here waits for the fake timers.
  stack.length = 0
  await restart()
})

const settled = () => vi.advanceTimersByTimeAsync(100)
const names = () => stack.map(({ name }) => name)
const addresses = () => browser.entries.slice(0, browser.at + 1).map(({ hash }) => hash.slice(-9))

/** Nobody calls it: the type check sees that none of these mistakes compiles. */
export async function mistakes() {
  // @ts-expect-error no page has this name
  void open('yhzhilii')
  // @ts-expect-error it takes `yhzlid`
  void replace('dangerToMend', { yhzlId: '7' })
  // @ts-expect-error it takes nothing
  void open('dangers', { yhzlid: '7' })
  // @ts-expect-error nobody answers so
  void back({ username: 'zhangwei' })
  // @ts-expect-error it answers a person
  const department: { depID: string } | undefined = await open('choosePerson')
  return department
}

test('a page answers the one that opened it', async () => {
  const answer = open('choosePerson')
  const person = { username: 'zhangwei', realname: '张伟', depart_name: '安环部' }
  void back(person)
  await settled()
  expect(await answer).toEqual(person)
  const nothing = open('choosePerson')
  await settled()
  browser.go(-1)
  await settled()
  expect(await nothing).toBeUndefined()
})

// Each row starts from tabBar, permitMenu and permitTemplates at depths 0 to 2. `inTurn` makes the
// second move wait for the first: `back` leads to permitMenu, then `open` puts dangers at depth 2.
// A second `back` finds `leaving` set and returns at once, so one page goes.
test.each<[what: string, moves: () => void, left: PageName[]]>([
  ['back and open', () => void [back(), open('dangers')], ['tabBar', 'permitMenu', 'dangers']],
  ['back twice at once', () => void [back(), back()], ['tabBar', 'permitMenu']],
  [
    'open and replace',
    () => void [open('dangers'), replace('permitTasks')],
    ['tabBar', 'permitMenu', 'permitTemplates', 'permitTasks'],
  ],
  ['back and restart', () => void [back(), restart()], ['tabBar']],
  ['restart and open', () => void [restart(), open('dangers')], ['tabBar', 'dangers']],
])('%s, one right after the other', async (_, moves, left) => {
  void open('permitMenu')
  void open('permitTemplates')
  await settled()
  moves()
  await settled()
  expect(names()).toEqual(left)
  expect(browser.at).toBe(left.length - 1)
  expect(addresses().at(-1)).toContain(pages[left.at(-1)!].path.slice(-5))
})

test.each([
  ['keeps', false, ['tabBar', 'permitMenu']],
  ['gives up', true, ['tabBar']],
])('on the way back the user %s what he has entered', async (_, givesUp, left) => {
  void open('permitMenu')
  await settled()
  stack.at(-1)!.unsent.set(() => true, { message: '放弃？' })
  browser.go(-1)
  await settled()
  expect(names()).toEqual(['tabBar', 'permitMenu'])
  // `true` means staying: `mayLose` lets the page go only on `false`.
  tipState.questions.shift()!.answer(!givesUp)
  await settled()
  expect(names()).toEqual(left)
  expect(browser.at).toBe(left.length - 1)
})

test('two quick ways back leave a filled form where it is', async () => {
  for (const name of ['permitMenu', 'permitTemplates', 'dangers'] as const) void open(name)
  await settled()
  stack.at(-1)!.unsent.set(() => true, { message: '放弃？' })
  browser.go(-1)
  // Half the delay of 10: the first move lands on entry 2 at 10 ms, the second on entry 1 at 15
  // ms, while the app is still undoing the first.
  await vi.advanceTimersByTimeAsync(5)
  browser.go(-1)
  await settled()
  expect(names().at(-1)).toBe('dangers')
  expect(browser.at).toBe(3)
  tipState.questions.shift()!.answer(true)
})

test('one way back leads to one page, however long the browser takes', async () => {
  for (const name of ['permitMenu', 'permitTemplates'] as const) void open(name)
  await settled()
  browser.delay = 1500
  void back()
  await vi.advanceTimersByTimeAsync(5000)
  expect(names()).toEqual(['tabBar', 'permitMenu'])
  expect(browser.at).toBe(1)
})

test('a page that is opened again while it is at work comes back as it was left', async () => {
  const opened = open('dangerToMend', { yhzlid: '7' })
  await settled()
  const [, left] = stack
  // Stands for a submit under way, as `outlive` counts it: `takeOff` moves the page to `atWork`
  // and leaves its promise open.
  left!.works = 1
  void back()
  await settled()
  void open('dangerToMend', { yhzlid: '8' })
  await settled()
  // `asked` holds the user id beside path and query, so the same request from 1002 gets a new
  // page.
  storage.set('USER_INFO', { id: '1002' })
  void open('dangerToMend', { yhzlid: '7' })
  await settled()
  expect(stack).not.toContain(left)
  storage.set('USER_INFO', { id: '1001' })
  void open('dangerToMend', { yhzlid: '7' })
  await settled()
  expect(stack.at(-1)).toBe(left)
  left!.works = 0
  void back()
  await settled()
  expect(await opened).toBeUndefined()
})

/**
 * Plays a refresh: the pages go, the history entries stay, and `showAddress` builds the current
 * page from its entry. The stack then holds that one page, whatever its depth. `atWork` is not
 * emptied.
 */
async function refresh() {
  stack.length = 0
  window.dispatchEvent(new Event('popstate'))
  await settled()
  return stack.at(-1)
}

test('a page that is left at work after a refresh is found again, and answers when it has ended', async () => {
  const check = { fengxianid: '7', fxczid: 0 }
  const found = { fxczid: 0, fxczres: 3 } as const
  void open('patrolRound')
  void open('patrolCheck', check)
  await settled()
  const left = await refresh()
  left!.works = 1
  void back()
  await settled()
  expect(names()).toEqual(['patrolRound'])
  // This round was built by `showAddress` on the way back. The promise of the first `open` belongs
  // to the round that is gone, so the new one reaches the check through `wereAbove`.
  const [round] = stack
  void open('patrolCheck', check)
  await settled()
  expect(stack.at(-1)).toBe(left)
  left!.works = 0
  void back(found)
  await settled()
  expect(await round!.wereAbove[0]!.answer).toEqual(found)
})

test('what a page was told and has kept is not for the next person', async () => {
  void replace('dangerToMend', { yhzlid: '7' })
  await settled()
  expect((await refresh())?.query).toEqual({ yhzlid: '7' })
  storage.set('USER_INFO', { id: '1002' })
  expect((await refresh())?.query).toEqual({})
})

test('a page tells a query that came with its address from one that the app gave it', async () => {
  browser.pushState(null, '', '#/zypdbgczst?zypid=7&opinion=safety_opinion')
  expect(await refresh()).toMatchObject({ fromLink: true, query: { zypid: '7' } })
  // `showAddress` has meanwhile passed the page to `remember`, so `fromLink` has to survive in
  // what was kept.
  expect(await refresh()).toMatchObject({ fromLink: true })
  void replace('workAtHeightApprovers', { zypid: '8' })
  await settled()
  expect(await refresh()).toMatchObject({ fromLink: false, query: { zypid: '8' } })
  // `toMatchObject` passes over extra keys, so a leftover `opinion` needs its own check.
  expect(stack.at(-1)?.query).not.toHaveProperty('opinion')
})
