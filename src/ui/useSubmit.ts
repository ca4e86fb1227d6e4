import { ref } from 'vue'
import type { ApiResult } from '@/shell/http'
import { tip } from '@/shell/tip'

export type Step = () => Promise<ApiResult>

interface Submit {
  /** The first thing that is wrong with the entries, if any. */
  check?: () => string | undefined
  /** The requests, sent one after the other; each must be answered with success. */
  steps: () => Step[]
  /** Runs after the last one, and after the notice. */
  done: () => void
}

/** Sends a form: one submit at a time, and a failure keeps the page with all that was entered. */
export function useSubmit({ check, steps, done }: Submit) {
  const busy = ref(false)

  async function submit() {
    if (busy.value) return
    const problem = check?.()
    if (problem) return tip.toast(problem)
    busy.value = true
    try {
      for (const step of steps()) {
        const answer = await step()
        if (!answer.success) throw new Error(answer.message)
      }
    } catch {
      return tip.toast('提交失败，请重试')
    } finally {
      busy.value = false
    }
    tip.success('提交成功')
    done()
  }

  return { busy, submit }
}

/** A step that the server must not get twice: once accepted, another try passes over it. */
export function once(step: Step): Step {
  let accepted: ApiResult | undefined
  return async () => {
    if (accepted) return accepted
    const answer = await step()
    if (answer.success) accepted = answer
    return answer
  }
}
