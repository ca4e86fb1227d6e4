import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import type { PageName } from '@/pages'
import { atMost } from '@/shell/atMost'
import { emit, type Change } from '@/shell/events'
import { HttpError, reasonOf, type ApiResult } from '@/shell/http'
import { open, usePage } from '@/shell/navigation'
import { store } from '@/shell/store'
import { ask, tip, withReason } from '@/shell/tip'
import { useDraft } from './useDraft'
import { useUploads } from './useUpload'

export type Step = () => Promise<ApiResult>

export interface Submit<Entries> {
  /** All that the user can change on the form. He is asked before he leaves what was not sent. */
  entries: () => Entries
  /** Puts entries back: those that a refresh interrupted, such as the one that a phone's camera may cause. */
  restore?: (kept: Entries) => void
  /** Entries by the names that the user knows them by: he is told which ones did not arrive. */
  inWords?: (entries: Entries) => Record<string, unknown>
  /** The first thing that is wrong with the entries, if any; uploads have ended by then. */
  check?: () => string | undefined | Promise<string | undefined>
  /**
   * The requests, sent one after the other; each must be answered with success. The last one is the
   * submit itself. Those before it prepare it, and another try may send them again.
   */
  steps: (isFurther: boolean) => Step[]
  /**
   * Looks whether the server holds exactly these entries, whose answer got lost. Only a yes counts: what is
   * not there yet may still come.
   */
  arrived?: (sent: Entries) => Promise<boolean>
  /** Tells the user what the server holds when a try has arrived and he has changed the form since. */
  whatCounts?: (held: Entries) => string
  /**
   * The button that sends what has changed since a try that arrived, as one more record. Without it the
   * server takes only one.
   */
  another?: string
  /** The page where the user can look for himself. */
  list?: PageName
  /** Sending it twice does no harm: after a lost answer the next tap simply sends. */
  repeatable?: boolean
  /** What is left to be written once the server holds the submit; each may be sent again. */
  afterwards?: (held: Entries) => Step[]
  /** Whose lists load anew. */
  changes?: Change
  /** Runs after the last request, and after the notice; until it ends, another tap sends nothing. */
  done: (held: Entries) => void | Promise<void>
}

/** What is known of a form's last try. It outlives a refresh. */
export interface LastTry {
  /**
   * - `open`: there was none, or the server refused it.
   * - `unanswered`: nobody knows what became of it. Nothing is ever sent again by itself.
   * - `taken`: the server holds it; what follows on it is still to be done.
   * - `finished`: all is done.
   */
  state: 'open' | 'unanswered' | 'taken' | 'finished'
  /** Its entries; before it, the form as it came. */
  sent: string
  /** The entries of the tries before it whose answers got lost, too. */
  lost?: readonly string[]
  /** The server holds a record from this form: the next one is one more. */
  isFurther?: boolean
}

/** A look for lost entries that takes longer than this counts as a no. */
const patience = 20_000

/** What a request that failed tells: a refusal, or nothing. */
function answerIn(error: unknown): Partial<ApiResult> {
  if (!(error instanceof HttpError)) return {}
  const { refused, status } = error
  const message = reasonOf(error)
  if (!refused) return { message }
  return { success: false, message: status ? message : '当前没有网络' }
}

/**
 * Sends a form: one try at a time. Whatever goes wrong, the page keeps all that was entered, until the
 * server holds it or the user lets it go. Who leaves meanwhile is told how it ended, and may come back to
 * what did not arrive.
 */
export function useSubmit<Entries>(form: Submit<Entries>) {
  const { entries, restore, check, steps, arrived, repeatable, afterwards, done } = form
  const { another = repeatable && '再次提交' } = form
  const page = usePage()
  const uploads = useUploads()
  const owner = store.userid
  const busy = ref(false)

  /** Whether a look for lost entries has not ended. */
  let looking = false

  const written = () => JSON.stringify(entries())
  const read = (text: string) => JSON.parse(text) as Entries

  const lastTry = shallowRef<LastTry>({ state: 'open', sent: written() })
  const know = (more: Partial<LastTry>) => (lastTry.value = { ...lastTry.value, ...more })
  const state = computed(() => lastTry.value.state)
  const isAsSent = () => written() === lastTry.value.sent && !uploads.isPending()
  /** The server holds the last try, and the form says something else by now. */
  const changedSince = computed(() => state.value === 'taken' && !isAsSent())

  const isOpenEnded = () => state.value === 'unanswered' || state.value === 'taken'
  const isOnItsWay = () => busy.value && state.value !== 'finished'
  const holdsUnsent = () => isOpenEnded() || !isAsSent()
  page.confirmLeave(() => isOnItsWay() || (isOpenEnded() && !changedSince.value), {
    message: '提交还没有完成，离开后它仍可能生效。',
    confirm: '留下',
    cancel: '离开',
  })
  page.confirmLeave(holdsUnsent)

  const renewLists = () => form.changes && emit(form.changes)
  onScopeDispose(() => isOpenEnded() && renewLists())

  /** Why the last try has not ended well. */
  let problem = ''
  const tell = (text: string, reason?: string) => tip.toast((problem = withReason(text, reason)))

  async function submit() {
    if (busy.value) return
    busy.value = true
    await page.outlive(run().finally(() => (busy.value = false)))
  }

  async function run() {
    await attempt()
    // Who is elsewhere by now does not tap again: perhaps only the answer got lost.
    if (!page.isTop.value && state.value === 'unanswered' && (await hasCome())) await finish()
    await callBack()
  }

  async function attempt(): Promise<void> {
    if (await isHeld()) return finish()
    const wrong = (await uploads.settled()) ?? (await check?.())
    if (wrong) return tell(wrong)
    if (state.value === 'unanswered' && !repeatable) {
      if (!(await mayRepeat())) return
      // It may have arrived while he was asked.
      if (await hasCome()) return finish()
    }
    await send()
  }

  /**
   * Whether the server holds the last try, or an earlier one whose answer got lost, too: that one then counts
   * as the last. Where it does not tell two of them apart, the steps before the submit have stored the later one.
   */
  async function isHeld(limit = patience) {
    if (state.value === 'taken') return true
    // It would find the earlier record and take it for this one.
    if (!arrived || lastTry.value.isFurther) return false
    const tries = unanswered()
    const looks = tries.map((sent) => arrived(read(sent)))
    looking = true
    void Promise.allSettled(looks).then(() => (looking = false))
    const found = await Promise.all(looks.map((look) => atMost(limit, look)))
    const sent = tries[found.lastIndexOf(true)]
    if (sent) know({ sent })
    return Boolean(sent)
  }

  /** Looks again; where the look before still hangs, this one has only a moment. */
  const hasCome = () => isHeld(looking ? 3000 : patience)

  /** The entries of all tries of which nobody knows what became. */
  function unanswered() {
    const { state, sent, lost = [] } = lastTry.value
    return state === 'unanswered' ? [...new Set([...lost, sent])] : []
  }

  async function mayRepeat() {
    const title = '没有收到上次提交的结果'
    if (page.isLeft()) return void tell(title)
    const again = await ask({
      title,
      message: '它可能已经生效，请先到列表中核对。',
      confirm: '再次提交',
      cancel: form.list ? '查看列表' : '取消',
    })
    if (again === false && form.list) void open(form.list)
    return again
  }

  async function send() {
    const earlier = lastTry.value
    const preparing = steps(Boolean(earlier.isFurther))
    const submission = preparing.pop()!
    if (!(await allDone(preparing))) return
    know({ state: 'unanswered', sent: written(), lost: unanswered() })
    const end = await request(submission)
    if (end === 'done') await finish()
    // What is known of the tries before this one still holds.
    if (end === 'refused') lastTry.value = earlier
  }

  async function allDone(all: Step[]) {
    for (const step of all) if ((await request(step)) !== 'done') return false
    return true
  }

  async function request(step: Step): Promise<'done' | 'refused' | 'unknown'> {
    // An answer may come after somebody else has signed in: the rest would go out in his name.
    if (store.signedIn && store.userid !== owner) return 'unknown'
    const { success, message } = await step().catch(answerIn)
    if (success) return 'done'
    if (success === undefined) {
      tell('没有收到提交结果，请重试', message)
      return 'unknown'
    }
    tell('提交失败，请重试', message)
    // Somebody else may have handled the record meanwhile.
    if (navigator.onLine) renewLists()
    return 'refused'
  }

  /** The server holds the last try: what follows on it is done, and what has changed since is settled. */
  async function finish(): Promise<void> {
    know({ state: 'taken', isFurther: true })
    const held = read(lastTry.value.sent)
    if (!(await allDone(afterwards?.(held) ?? []))) return
    renewLists()
    // A picture may have been chosen meanwhile.
    await uploads.settled()
    if (!isAsSent()) {
      const choice = await askAboutChanges(held)
      if (!choice) return
      if (choice === 'send') {
        know({ state: 'open' })
        return attempt()
      }
      restore?.(held)
    }
    know({ state: 'finished', sent: written() })
    tip.success('提交成功')
    await done(held)
  }

  /** What the user has changed since is his: until he sends it or lets it go, it stays. */
  async function askAboutChanges(held: Entries): Promise<'send' | 'drop' | undefined> {
    const title = form.whatCounts?.(held) ?? '上次的提交已经生效'
    const message = `服务器上没有找到以下内容：\n${missingFrom(held) || '您之后的修改'}`
    if (!page.isTop.value) return void tell(title, message)
    const confirm = another || '留在本页'
    const sends = await ask({ title, message, confirm, cancel: '放弃这些内容' })
    if (sends === false) return 'drop'
    return sends && another ? 'send' : undefined
  }

  function missingFrom(held: Entries) {
    const [there = {}, here = {}] = [held, read(written())].map((one) => form.inWords?.(one))
    return Object.entries(here)
      .filter(([name, value]) => JSON.stringify(value) !== JSON.stringify(there[name]))
      .map(([name, value]) => (typeof value === 'string' ? `${name}：${value || '（空）'}` : name))
      .join('\n')
  }

  /** Somebody who has gone on meanwhile says what becomes of a form that did not arrive. */
  async function callBack() {
    const isHis = () => page.isLeft() && store.userid === owner
    if (!isHis() || state.value === 'finished') return
    const message = `${problem}\n“${page.title}”中的内容还在。`
    // Where the sign-in has ended, it waits beneath the sign-in page.
    const givesUp =
      store.signedIn && (await ask({ message, confirm: '返回查看', cancel: '放弃' })) === false
    if (!givesUp && isHis()) await page.comeBack()
  }

  if (restore) useDraft({ entries, restore, lastTry, holdsUnsent })
  return { busy, state, changedSince, submit }
}
