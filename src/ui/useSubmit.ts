import { onScopeDispose, ref } from 'vue'
import type { ApiResult } from '@/shell/http'
import { tip } from '@/shell/tip'

export type Step = () => Promise<ApiResult>

export interface Submit {
  /** The first thing that is wrong with the entries, if any; it may wait for uploads under way. */
  check?: () => string | undefined | Promise<string | undefined>
  /** Asked before another try: whether the last one got through although its answer did not. */
  arrived?: () => Promise<boolean>
  /** The requests, sent one after the other; each must be answered with success. */
  steps: () => Step[]
  /** Runs after the last one, and after the notice; until it ends, another tap sends nothing. */
  done: () => void | Promise<void>
}

/** Sends a form: one submit at a time, and a failure keeps the page with all that was entered. */
export function useSubmit({ check, arrived, steps, done }: Submit) {
  const busy = ref(false)
  let tried = false
  /** Who leaves before anything was sent has given up what he entered. */
  let left = false
  onScopeDispose(() => (left = true), true)

  async function send() {
    try {
      const problem = await check?.()
      if (left) return false
      if (problem) {
        tip.toast(problem)
        return false
      }
      if (tried && (await arrived?.().catch(() => false))) return true
      if (left) return false
      tried = true
      for (const step of steps()) {
        const answer = await step()
        if (!answer.success) throw new Error(answer.message)
      }
      return true
    } catch {
      tip.toast('提交失败，请重试')
      return false
    }
  }

  async function submit() {
    if (busy.value) return
    busy.value = true
    try {
      if (!(await send())) return
      tried = false
      tip.success('提交成功')
      await done()
    } finally {
      busy.value = false
    }
  }

  return { busy, submit }
}
