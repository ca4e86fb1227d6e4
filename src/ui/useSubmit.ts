import { computed, onScopeDispose, ref, shallowRef, watch } from 'vue'
import type { PageName } from '@/pages'
import { atMost } from '@/shell/atMost'
import { emit, type Change } from '@/shell/events'
import { HttpError, type ApiResult } from '@/shell/http'
import { open, usePage } from '@/shell/navigation'
import { store } from '@/shell/store'
import { ask, tip } from '@/shell/tip'
import { useDraft, type LastTry } from './useDraft'
import { useUploads } from './useUpload'

export type Step = () => Promise<ApiResult>

export interface Submit<Entries> {
  /** All that the user can change on the form. He is asked before he leaves what was not sent. */
  entries: () => Entries | undefined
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
  /** What the form sends may be with the server already: a try from another place got no answer. */
  unanswered?: boolean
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

function outcomeOf(error: unknown): Partial<ApiResult> {
  if (!(error instanceof HttpError)) return {}
  const { refused, status, data } = error
  if (!refused) return { message: data?.message }
  return { success: false, message: status ? data?.message : '当前没有网络' }
}

/**
 * Sends a form: one try at a time. Whatever goes wrong, the page keeps all that was entered, until the
 * server holds it or the user lets it go.
 */
export function useSubmit<Entries>(form: Submit<Entries>) {
  const { entries, check, steps, arrived, repeatable, afterwards, done } = form
  const { another = repeatable && '再次提交' } = form
  const busy = ref(false)
  const page = usePage()
  const uploads = useUploads()

  /** The user has left the page: what is not on its way by then is not sent any more. */
  let left = false
  let writtenLast: string | undefined
  const written = () => (left ? writtenLast : JSON.stringify(entries()))
  const read = (text: string | undefined) => JSON.parse(text!) as Entries

  const lastTry = shallowRef<LastTry>({
    state: form.unanswered ? 'unanswered' : 'open',
    sent: written(),
  })
  const know = (more: Partial<LastTry>) => (lastTry.value = { ...lastTry.value, ...more })
  if (!lastTry.value.sent) watch(written, (sent) => know({ sent }), { once: true })
  const state = computed(() => lastTry.value.state)
  const isAsSent = () => written() === lastTry.value.sent && !uploads.isPending()

  /** A try has arrived, and the form says something else by now. */
  const changedSince = computed(() => state.value === 'taken' && !isAsSent())

  const isOpenEnded = () => state.value === 'unanswered' || state.value === 'taken'
  const isUnsent = () => isOpenEnded() || !isAsSent()
  page.confirmLeave(() => isOpenEnded() && !changedSince.value, {
    message: '提交还没有完成，离开后它仍可能生效。',
    confirm: '留下',
    cancel: '离开',
  })
  page.confirmLeave(isUnsent)

  const renewLists = () => form.changes && emit(form.changes)
  onScopeDispose(() => {
    writtenLast = written()
    left = true
    if (isOpenEnded()) renewLists()
  }, true)

  const owner = store.userid
  /** Whether the server did it; nothing when nobody knows. */
  async function send(step: Step) {
    // An answer may come after somebody else has signed in: the rest would go out in his name.
    if (store.signedIn && store.userid !== owner) return undefined
    const { success, message } = await step().catch(outcomeOf)
    if (success) return true
    const lost = `没有收到提交结果，${left && form.list ? '请到列表中核对' : '请重试'}`
    tip.toast(success === false ? '提交失败，请重试' : lost, message)
    // Somebody else may have handled the record meanwhile.
    if (success === false && navigator.onLine) renewLists()
    return success
  }

  /** Looks whether the server holds a try whose answer got lost. */
  async function look() {
    const { sent, isFurther } = lastTry.value
    // It would find the earlier record and take it for this one.
    if (!arrived || isFurther) return
    const found = await atMost(patience, arrived(read(sent)))
    if (found) know({ state: 'taken', sent: found === true ? sent : JSON.stringify(found) })
  }

  async function mayRepeat() {
    const again = await ask({
      title: '没有收到上次提交的结果',
      message: '它可能已经生效，请先到列表中核对。',
      confirm: '再次提交',
      cancel: form.list ? '查看列表' : '取消',
    })
    if (again === false && form.list) void open(form.list)
    if (!again || left) return false
    // The entries may have arrived while he was asked.
    await look()
    return state.value === 'taken' ? finish() : !left
  }

  async function attempt() {
    if (state.value === 'finished' && isAsSent()) return tip.toast('已提交，无需重复提交')
    if (state.value === 'unanswered') await look()
    if (state.value === 'taken' && !(await finish())) return

    const unstored = await uploads.settled()
    if (left) return
    const problem = unstored ?? (await check?.())
    if (left) return
    if (problem) return tip.toast(problem)
    if (state.value === 'unanswered' && !repeatable && !(await mayRepeat())) return

    const earlier = lastTry.value
    const isFurther = earlier.isFurther || state.value === 'taken' || state.value === 'finished'
    const preparing = steps(isFurther)
    const submission = preparing.pop()!
    for (const step of preparing) if (!(await send(step)) || left) return

    know({ state: 'unanswered', sent: written(), isFurther })
    const did = await send(submission)
    if (did) await finish()
    // This try was refused; what is known of the one before it still holds.
    else if (did === false) know(earlier)
    else if (left) renewLists()
  }

  /** The server holds the last try. Gives whether to send what has changed since as one more record. */
  async function finish() {
    know({ state: 'taken' })
    const held = read(lastTry.value.sent)
    for (const step of afterwards?.(held) ?? []) if (!(await send(step))) return false
    renewLists()
    // A picture may have been chosen meanwhile.
    await uploads.settled()
    if (!isAsSent()) return sendsAnother(held)
    know({ state: 'finished' })
    tip.success('提交成功')
    await done(held)
    return false
  }

  /** What the user has changed since is his: he sends it or lets it go, and until then it stays. */
  async function sendsAnother(held: Entries) {
    const title = form.whatCounts?.(held) ?? '上次的提交已经生效'
    const missing = missingFrom(held)
    const message = missing.length
      ? ['服务器上没有找到以下内容：', ...missing].join('\n')
      : '您之后的修改还没有提交。'
    if (left || !page.isTop.value) {
      tip.toast(title, message)
      return false
    }
    const confirm = another || '留在本页'
    const choice = await ask({ title, message, confirm, cancel: '放弃这些内容' })
    if (choice === false && !left) {
      form.restore?.(held)
      know({ state: 'finished', sent: written() })
      await done(held)
    }
    return Boolean(choice && another) && !left
  }

  function missingFrom(held: Entries) {
    const there = form.inWords?.(held) ?? {}
    return Object.entries(form.inWords?.(read(written())) ?? {})
      .filter(([name, value]) => JSON.stringify(value) !== JSON.stringify(there[name]))
      .map(([name, value]) => (typeof value === 'string' ? `${name}：${value || '（空）'}` : name))
      .concat(uploads.isPending() ? '未能上传的图片' : [])
  }

  async function submit() {
    if (busy.value) return
    busy.value = true
    await attempt().finally(() => (busy.value = false))
  }

  if (form.restore) useDraft({ entries, restore: form.restore, lastTry, isUnsent })
  return { busy, state, changedSince, submit }
}
