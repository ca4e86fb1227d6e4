import { computed, onScopeDispose, ref, shallowReactive, shallowRef, watch } from 'vue'
import type { PageName } from '@/pages'
import { atMost } from '@/shell/atMost'
import { emit, type Change } from '@/shell/events'
import { HttpError, type ApiResult } from '@/shell/http'
import { open, usePage } from '@/shell/navigation'
import { store } from '@/shell/store'
import { ask, denied, tip, type Question } from '@/shell/tip'
import { usePageWork } from './pageWork'
import {
  isFurther,
  next,
  type LastTry,
  type Outcome,
  type SubmitState,
  type Work,
} from './submitState'
import { useDraft } from './useDraft'
import { useUploads } from './useUpload'

/** `isFinal`: another try is of no use. */
export type Step = () => Promise<ApiResult & { isFinal?: boolean }>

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
   * Looks whether the server holds exactly these entries, whose answer got lost, or gives those that it
   * holds in their place. Only a yes counts: what is not there yet may still come.
   */
  arrived?: (sent: Entries) => Promise<boolean | Entries>
  /** What it sends, where other forms send the same: only one of them does, and all know what became of it. */
  subject?: string
  /** What is still to be done, said beneath the success: the subject itself has not been sent then. */
  remains?: () => string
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

/** A look for lost entries that takes longer than this counts as a no. */
const patience = 10_000

/** How far the tries are with what several forms send. */
const subjects = shallowReactive(new Map<string, 'busy' | LastTry['state']>())

function outcomeOf(error: unknown): Partial<Awaited<ReturnType<Step>>> {
  if (!(error instanceof HttpError)) return {}
  const { refused, status, data } = error
  if (!refused) return { message: data?.message }
  return { success: false, message: status ? data?.message : '当前没有网络' }
}

/**
 * Sends a form: one try at a time. Whatever goes wrong, the page keeps all that was entered, until the
 * server holds it or the user lets it go. Who leaves meanwhile is told how it ended, and may come back to
 * what did not arrive.
 */
export function useSubmit<Entries>(form: Submit<Entries>) {
  const { entries, check, steps, arrived, repeatable, afterwards, subject = '', done } = form
  const { another = repeatable && '再次提交', remains = () => '' } = form
  const page = usePage()
  const pageWork = usePageWork()
  const uploads = useUploads()
  const owner = store.userid

  const written = () => JSON.stringify(entries())
  const read = (text: string) => JSON.parse(text) as Entries

  const now = shallowRef<SubmitState>({ lastTry: { state: 'open', sent: written() } })
  const lastTry = computed({
    get: () => now.value.lastTry,
    set: (known) => (now.value = { lastTry: known }),
  })
  const state = computed(() => lastTry.value.state)
  const isAsSent = () => written() === lastTry.value.sent && !uploads.isPending()

  const isAtWork = ref(false)
  const busy = computed(() => isAtWork.value || subjects.get(subject) === 'busy')
  // What another form has sent this one need not send: it goes on from there.
  watch(
    () => subjects.get(subject),
    (told) => {
      if (isAtWork.value || (state.value !== 'open' && state.value !== 'unanswered')) return
      if (told === 'unanswered' || told === 'taken')
        lastTry.value = { ...lastTry.value, state: told }
      if (told === 'taken') void submit()
    },
    { immediate: true, flush: 'sync' },
  )

  /** A try has arrived, and the form says something else by now. */
  const changedSince = computed(() => state.value === 'taken' && !isAsSent())

  const isOpenEnded = () => state.value === 'unanswered' || state.value === 'taken'
  const isUnsent = () => isOpenEnded() || !isAsSent()
  const isOnItsWay = () => isAtWork.value && state.value !== 'finished'
  page.confirmLeave(() => isOnItsWay() || (isOpenEnded() && !changedSince.value), {
    message: '提交还没有完成，离开后它仍可能生效。',
    confirm: '留下',
    cancel: '离开',
  })
  page.confirmLeave(isUnsent)

  const renewLists = () => form.changes && emit(form.changes)
  onScopeDispose(() => isOpenEnded() && renewLists())

  let told: Question = { message: '' }
  function tell(title: string, reason?: string) {
    told = reason === denied ? { message: denied } : { title, message: reason ?? '' }
    tip.toast(title, reason)
  }

  /** Whether the server did it; nothing when nobody knows. */
  async function request(step: Step) {
    // An answer may come after somebody else has signed in: the rest would go out in his name.
    if (store.signedIn && store.userid !== owner) return undefined
    const { success, message, isFinal } = await step().catch(outcomeOf)
    if (success) return true
    const what = success === false ? '提交失败' : '没有收到提交结果'
    tell(isFinal ? what : `${what}，请重试`, message)
    // Somebody else may have handled the record meanwhile.
    if (success === false && navigator.onLine) renewLists()
    return success
  }

  async function requestAll(all: Step[]) {
    for (const step of all) if (!(await request(step))) return false
    return true
  }

  /** What the server holds of a try whose answer got lost. */
  async function findLost() {
    const { sent, isFurther } = lastTry.value
    // It would find the earlier record and take it for this one.
    if (!arrived || isFurther) return undefined
    const found = await atMost(patience, arrived(read(sent)))
    return found === true ? sent : found && JSON.stringify(found)
  }

  let submission: Step

  const works: Record<Work, () => Promise<[Outcome, entries?: string]>> = {
    async look() {
      const held = await findLost()
      return held ? ['arrived', held] : ['unseen']
    },

    async check() {
      const problem = (await uploads.settled()) ?? (await check?.())
      if (!problem) return ['fine']
      tell(problem)
      return ['stopped']
    },

    async ask() {
      if (repeatable) return ['agreed']
      const title = '没有收到上次提交的结果'
      if (pageWork.isLeft()) {
        tell(title)
        return ['stopped']
      }
      const again = await ask({
        title,
        message: '它可能已经生效，请先到列表中核对。',
        confirm: '再次提交',
        cancel: form.list ? '查看列表' : '取消',
      })
      if (again === false && form.list) void open(form.list)
      if (!again) return ['stopped']
      // It may have arrived while he was asked.
      const held = await findLost()
      return held ? ['arrived', held] : ['agreed']
    },

    async prepare() {
      const preparing = steps(isFurther(lastTry.value))
      submission = preparing.pop()!
      return (await requestAll(preparing)) ? ['prepared', written()] : ['stopped']
    },

    async send() {
      const did = await request(submission)
      return [did ? 'arrived' : did === false ? 'refused' : 'stopped']
    },

    async follow() {
      if (!(await requestAll(afterwards?.(read(lastTry.value.sent)) ?? []))) return ['stopped']
      renewLists()
      return ['followed']
    },

    async compare() {
      // A picture may have been chosen meanwhile.
      await uploads.settled()
      if (!isAsSent()) return settleChanges(read(lastTry.value.sent))
      tip.success(['提交成功', remains()].filter(Boolean).join('\n'))
      return ['settled']
    },

    async end() {
      await done(read(lastTry.value.sent))
      return ['stopped']
    },
  }

  /** What the user has changed since is his: he sends it or lets it go, and until then it stays. */
  async function settleChanges(held: Entries): Promise<[Outcome, entries?: string]> {
    const title = form.whatCounts?.(held) ?? '上次的提交已经生效'
    const missing = missingFrom(held)
    const message = missing.length
      ? ['服务器上没有找到以下内容：', ...missing].join('\n')
      : '您之后的修改还没有提交。'
    if (!page.isTop.value) {
      tell(title, message)
      return ['stopped']
    }
    const confirm = another || '留在本页'
    const choice = await ask({ title, message, confirm, cancel: '放弃这些内容' })
    if (choice === undefined || (choice && !another)) return ['stopped']
    if (choice) return ['another']
    form.restore?.(held)
    return ['settled', written()]
  }

  function missingFrom(held: Entries) {
    const there = form.inWords?.(held) ?? {}
    return Object.entries(form.inWords?.(read(written())) ?? {})
      .filter(([name, value]) => JSON.stringify(value) !== JSON.stringify(there[name]))
      .map(([name, value]) => (typeof value === 'string' ? `${name}：${value || '（空）'}` : name))
      .concat(uploads.isPending() ? '未能上传的图片' : [])
  }

  /** Somebody who has gone on meanwhile says what becomes of a form that did not arrive. */
  async function callBack() {
    if (!pageWork.isLeft() || state.value === 'finished' || store.userid !== owner) return
    const { title, message } = told
    const lines = [message, `“${page.title}”中的内容还在。`]
    const question = { title, message: lines.filter(Boolean).join('\n') }
    // Where the sign-in has ended, it waits beneath the sign-in page.
    const givesUp =
      store.signedIn && (await ask({ ...question, confirm: '返回查看', cancel: '放弃' })) === false
    if (!givesUp && store.userid === owner) await pageWork.comeBack()
  }

  function tellOthers(progress: 'busy' | LastTry['state']) {
    if (!subject) return
    const known = progress !== 'busy' && remains() ? 'open' : progress
    subjects.set(subject, known === 'finished' ? 'taken' : known)
    // Only a lost answer matters to forms that are opened later.
    if (known !== 'busy' && known !== 'unanswered') subjects.delete(subject)
  }

  async function goOn(...since: [Outcome | 'tapped', entries?: string]) {
    now.value = next(now.value, ...since)
    while (now.value.work) now.value = next(now.value, ...(await works[now.value.work]()))
  }

  async function run() {
    await goOn('tapped')
    // Who is elsewhere by now does not tap again: perhaps only the answer got lost.
    if (!page.isTop.value && state.value === 'unanswered') {
      const [outcome, held] = await works.look()
      if (outcome === 'arrived') await goOn(outcome, held)
    }
    tellOthers(state.value)
    await callBack()
  }

  async function submit() {
    if (busy.value) return
    if (state.value === 'finished' && isAsSent()) return tip.toast('已提交，无需重复提交')
    isAtWork.value = true
    tellOthers('busy')
    await pageWork.outlive(run().finally(() => (isAtWork.value = false)))
  }

  if (form.restore) useDraft({ entries, restore: form.restore, lastTry, isUnsent })
  return { busy, state, changedSince, submit }
}
