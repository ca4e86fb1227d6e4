import { onScopeDispose, ref } from 'vue'
import { HttpError, type ApiResult } from '@/shell/http'
import { open } from '@/shell/navigation'
import { ask, tip } from '@/shell/tip'

export type Step = () => Promise<ApiResult>

/**
 * What is known of a form's last try:
 * - `open`: nothing was sent, or the server said that it did nothing. The next tap sends.
 * - `unanswered`: it went out, and nobody knows what became of it. The next tap finds out (`arrived`)
 *   or asks the user; it never sends again by itself.
 * - `taken`: the server holds it, and what follows on it (`afterwards`) is still to be sent.
 * - `finished`: all is done. What stands on the screen is sent again only when it has changed.
 */
export type SubmitState = 'open' | 'unanswered' | 'taken' | 'finished'

export interface Submit<Entries = unknown> {
  /** The first thing that is wrong with the entries, if any; it may wait for uploads under way. */
  check?: () => string | undefined | Promise<string | undefined>
  /** All that the user can change on the form. Without it, nobody notices that he did. */
  entries?: () => Entries
  /**
   * Whether the server holds the last try, which was not answered, given the entries as they went out.
   * Nothing (or a failure) means that it cannot be known, as without this function.
   */
  arrived?: (sent: Entries) => Promise<boolean | undefined>
  /**
   * The requests, sent one after the other; each must be answered with success. The last one is the
   * submit itself. Those before it prepare it, and another try may send them again.
   */
  steps: () => Step[]
  /** Sending it twice does no harm: after a lost answer the next tap simply sends. */
  repeatable?: boolean
  /** What is left to be written once the server has taken the submit; each may be sent again. */
  afterwards?: () => Step[]
  /** Shows what the server holds in place of entries that came too late. Without it the form ends as usual. */
  showTaken?: () => void | Promise<void>
  /** The page where the user can see for himself whether his last try arrived. */
  list?: string
  /** Runs after the last request, and after the notice; until it ends, another tap sends nothing. */
  done: () => void | Promise<void>
}

/** A look that takes longer than this tells nothing, and the user is asked. */
const lookPatience = 10_000

/** What a request did. Without a word of the plant's server itself, such as from a gateway, it is unknown. */
async function outcomeOf(step: Step): Promise<{ did: boolean | undefined; reason?: string }> {
  try {
    const { success, message } = await step()
    return { did: typeof success === 'boolean' ? success : undefined, reason: message }
  } catch (error) {
    if (!(error instanceof HttpError)) return { did: undefined }
    return { did: error.refused ? false : undefined, reason: error.data?.message }
  }
}

/** Sends a form: one submit at a time, and a failure keeps the page with all that was entered. */
export function useSubmit<Entries>(form: Submit<Entries>) {
  const {
    check,
    entries,
    arrived,
    steps,
    repeatable,
    afterwards = () => [],
    showTaken,
    done,
  } = form
  const busy = ref(false)
  const state = ref<SubmitState>('open')
  const written = () => JSON.stringify(entries?.())
  /** The entries of the last try that the server took or left unanswered. */
  const sent = ref(written())
  /** Who leaves before anything was sent has given up what he entered. */
  let left = false
  onScopeDispose(() => (left = true), true)

  async function send(step: Step) {
    const { did, reason } = await outcomeOf(step)
    if (!did) tip.toast(['提交失败，请重试', reason].filter(Boolean).join('\n'))
    return did
  }

  async function sendAll(chain: Step[]) {
    for (const step of chain) if (!(await send(step))) return false
    return true
  }

  async function look() {
    const late = new Promise<undefined>((resolve) => setTimeout(resolve, lookPatience))
    const looking = arrived?.(sent.value && JSON.parse(sent.value))
    return Promise.race([looking, late]).catch(() => undefined)
  }

  async function mayRepeat() {
    const again = await ask({
      title: '没有收到上次提交的结果',
      message: '它可能已经生效。请先到列表中核对，以免重复提交。',
      confirm: '再次提交',
      cancel: form.list ? '查看列表' : '取消',
    })
    if (again === false && form.list) void open(form.list)
    return again
  }

  /** Whether the server holds a try now, be it this one or the last. */
  async function handIn(problem: string | undefined) {
    const held = state.value === 'unanswered' ? await look() : false
    if (held) return true
    if (problem) tip.toast(problem)
    if (left || problem || (held === undefined && !(await mayRepeat())) || left) return false

    const chain = steps()
    const submission = chain.pop()
    if (!(await sendAll(chain))) return false
    const earlier = [sent.value, state.value] as const
    sent.value = written()
    // A refresh would end the wait for the answer.
    if (!repeatable) state.value = 'unanswered'
    const did = submission ? await send(submission) : true
    // A refusal tells nothing of an earlier try.
    if (did === false) [sent.value, state.value] = earlier
    return did
  }

  async function firstProblem() {
    try {
      return await check?.()
    } catch {
      return '提交失败，请重试'
    }
  }

  async function complete(notice?: string) {
    if (!(await sendAll(afterwards()))) return
    state.value = 'finished'
    if (notice) tip.success(notice)
    await done()
  }

  /** What stands on the screen came too late. */
  async function tellTaken() {
    tip.toast('上次的提交已经生效')
    if (!showTaken) return complete()
    await showTaken()
    sent.value = written()
    if (!afterwards().length) state.value = 'finished'
  }

  async function attempt() {
    if (state.value === 'taken') return complete('提交成功')
    if (state.value === 'finished') {
      if (entries && written() === sent.value) return tip.toast('已提交，无需重复提交')
      state.value = 'open'
    }
    const problem = await firstProblem()
    if (left || !(await handIn(problem))) return
    state.value = 'taken'
    await (!left && (problem || written() !== sent.value) ? tellTaken() : complete('提交成功'))
  }

  async function submit() {
    if (busy.value) return
    busy.value = true
    await attempt().finally(() => (busy.value = false))
  }

  return { busy, state, sent, submit }
}
