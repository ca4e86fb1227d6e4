import { onScopeDispose, ref, watch } from 'vue'
import { atMost } from '@/shell/atMost'
import { emit, type Change } from '@/shell/events'
import { HttpError, type ApiResult } from '@/shell/http'
import { open, usePage } from '@/shell/navigation'
import { ask, tip } from '@/shell/tip'
import { useDraft } from './useDraft'

export type Step = () => Promise<ApiResult>

/**
 * What is known of a form's last try:
 * - `open`: there was none, or the server refused it. The next tap sends.
 * - `unanswered`: nobody knows what became of it. The next tap looks whether the server holds it, and
 *   asks the user where it does not see it there. Nothing is ever sent again by itself.
 * - `taken`: the server holds it, but not yet what follows on it (`afterwards`). The next tap sends that.
 * - `finished`: all is done. The next tap sends only what has changed since.
 */
export type SubmitState = 'open' | 'unanswered' | 'taken' | 'finished'

export interface Submit<Entries> {
  /** All that the user can change on the form. He is asked before he leaves what was not sent. */
  entries: () => Entries | undefined
  /** Puts entries back that a refresh interrupted, such as the one that a phone's camera may cause. */
  restore?: (kept: Entries) => void
  /** The first thing that is wrong with the entries, if any; it may wait for uploads under way. */
  check?: () => string | undefined | Promise<string | undefined>
  /**
   * The requests, sent one after the other; each must be answered with success. The last one is the
   * submit itself. Those before it prepare it, and another try may send them again.
   */
  steps: () => Step[]
  /**
   * Looks whether the server holds exactly these entries, whose answer got lost. Only a yes counts: what
   * is not there yet may still come.
   */
  arrived?: (sent: Entries) => Promise<boolean>
  /** The page where the user can look for himself. */
  list?: string
  /** Sending it twice does no harm: after a lost answer the next tap simply sends. */
  repeatable?: boolean
  /** What is left to be written once the server holds the submit; each may be sent again. */
  afterwards?: () => Step[]
  /** Shows what the server holds in place of entries that came too late. Without it the form ends as usual. */
  showTaken?: () => void | Promise<void>
  /** Whose lists load anew. */
  changes?: Change
  /** Runs after the last request, and after the notice; until it ends, another tap sends nothing. */
  done: () => void | Promise<void>
}

/** A look that takes longer than this has seen nothing. */
const patience = 10_000

function outcomeOf(error: unknown): Partial<ApiResult> {
  if (!(error instanceof HttpError)) return {}
  const { refused, status, data } = error
  if (!refused) return { message: data?.message }
  return { success: false, message: status ? data?.message : '当前没有网络' }
}

/** Sends a form: one try at a time, and whatever goes wrong, the page keeps all that was entered. */
export function useSubmit<Entries>(form: Submit<Entries>) {
  const { entries, check, steps, arrived, repeatable, afterwards, showTaken, done } = form
  const busy = ref(false)
  const state = ref<SubmitState>('open')

  const written = () => JSON.stringify(entries())
  /** The entries of the last try that the server did not refuse; before it, the form as it came. */
  const sent = ref(written())
  if (!sent.value) watch(written, (first) => (sent.value = first), { once: true })
  const isAsSent = () => written() === sent.value

  const isOpenEnded = () => state.value === 'unanswered' || state.value === 'taken'
  const isUnsent = () => isOpenEnded() || !isAsSent()
  const page = usePage()
  page.confirmLeave(isOpenEnded, {
    message: '提交还没有完成，离开后它仍可能生效。',
    confirm: '留下',
    cancel: '离开',
  })
  page.confirmLeave(isUnsent)

  const renewLists = () => form.changes && emit(form.changes)
  /** Who leaves gives up what is not on its way by then. */
  let left = false
  onScopeDispose(() => {
    left = true
    if (isOpenEnded()) renewLists()
  }, true)

  /** Whether the server did it; nothing when nobody knows. */
  async function send(step: Step) {
    const { success, message } = await step().catch(outcomeOf)
    if (success) return true
    const lost = `没有收到提交结果，${left && form.list ? '请到列表中核对' : '请重试'}`
    tip.toast(success === false ? '提交失败，请重试' : lost, message)
    return success
  }

  async function hasArrived() {
    return arrived && atMost(patience, arrived(JSON.parse(sent.value) as Entries))
  }

  async function mayRepeat() {
    const again = await ask({
      title: '没有收到上次提交的结果',
      message: '它可能已经生效，请先到列表中核对。',
      confirm: '再次提交',
      cancel: form.list ? '查看列表' : '取消',
    })
    if (again === false && form.list) void open(form.list)
    return again
  }

  async function attempt() {
    if (state.value === 'taken') return finish()
    if (state.value === 'finished' && isAsSent()) return tip.toast('已提交，无需重复提交')

    const problem = await check?.()
    if (left) return
    if (problem) return tip.toast(problem)

    if (state.value === 'unanswered' && !repeatable) {
      if (await hasArrived()) return finish()
      if (left || !(await mayRepeat())) return
      // The server may have come to its end while he was asked.
      if (await hasArrived()) return finish()
      if (left) return
    }

    const preparing = steps()
    const submission = preparing.pop()!
    for (const step of preparing) if (!(await send(step)) || left) return

    const earlier = [sent.value, state.value] as const
    sent.value = written()
    state.value = 'unanswered'
    const did = await send(submission)
    if (did) return finish()
    // A refusal tells nothing of an earlier try.
    if (did === false) [sent.value, state.value] = earlier
    else if (left) renewLists()
  }

  /** The server holds the last try. */
  async function finish() {
    state.value = 'taken'
    for (const step of afterwards?.() ?? []) if (!(await send(step))) return
    state.value = 'finished'
    renewLists()
    if (left || isAsSent()) {
      tip.success('提交成功')
      return done()
    }
    tip.toast('上次的提交已经生效')
    if (!showTaken) return done()
    await showTaken()
    sent.value = written()
  }

  async function submit() {
    if (busy.value) return
    busy.value = true
    await attempt().finally(() => (busy.value = false))
  }

  if (form.restore) useDraft({ entries, restore: form.restore, state, sent, isUnsent })
  return { busy, state, submit }
}
