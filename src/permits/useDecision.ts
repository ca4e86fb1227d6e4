import { onUnmounted, reactive, ref } from 'vue'
import { emit } from '@/shell/events'
import { http } from '@/shell/http'
import { useSubmit, type Step } from '@/ui/useSubmit'
import { opinion, pass, reject, toApplicant, type BackTarget } from './decision'
import type { TaskPage } from './kind'
import { useLeave, type Permit } from './usePermit'

/** Passing or rejecting a task, step by step; another try goes on where the chain broke. */
export function useDecision(permit: Permit, task: TaskPage) {
  const { kind, query, passing } = permit
  const comments = reactive({ pass: '同意', reject: '不同意' })
  const targets = ref<BackTarget[]>([])
  const target = ref<string>()
  /** The comment of a decision that the server has taken, while its opinion is still to be written. */
  const taken = ref<string>()
  let tried = false

  async function loadTargets() {
    if (targets.value.length) return
    const path = `/actTask/getBackList/${encodeURIComponent(query.procInstId ?? '')}`
    const answer = await http.get<BackTarget[]>(path, {}, { quiet: true }).catch(() => undefined)
    if (!answer?.success) return
    targets.value = answer.result?.length ? answer.result : [toApplicant]
    target.value ??= targets.value[0]?.key
  }

  function check() {
    if (taken.value !== undefined) return undefined
    if (passing.value) {
      if (task.comment === 'required' && !comments.pass) return '审批通过意见必填'
      return permit.check(task.checks)
    }
    if (task.comment === 'required' && !comments.reject) return '审批驳回意见必填'
    if (target.value) return undefined
    void loadTargets()
    return '请选择'
  }

  function steps(): Step[] {
    tried = true
    const comment = taken.value ?? (passing.value ? comments.pass : comments.reject)
    const decided = { query, table: kind.table, recordId: permit.record.value?.id, comment }
    const writeOpinion = opinion(decided)
    if (taken.value !== undefined) return writeOpinion

    const take =
      (step: Step): Step =>
      async () => {
        const answer = await step()
        if (answer.success) {
          taken.value = comment
          emit('permits')
        }
        return answer
      }
    if (passing.value) {
      const { saves } = task
      return [...(saves ? [() => permit.save(saves)] : []), take(pass(decided)), ...writeOpinion]
    }
    const chosen = targets.value.find(({ key }) => key === target.value) ?? toApplicant
    return [take(reject(decided, chosen)), ...writeOpinion]
  }

  // An answer that got lost may still have moved the task on.
  onUnmounted(() => {
    if (tried && taken.value === undefined) emit('permits')
  })

  void loadTargets()
  const { busy, submit } = useSubmit({ check, steps, done: useLeave() })
  return { comments, targets, target, taken, busy, submit, loadTargets }
}
