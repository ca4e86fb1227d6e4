import { reactive, ref } from 'vue'
import { http } from '@/shell/http'
import { usePageSubmit } from '@/ui/usePageSubmit'
import type { Step } from '@/ui/useSubmit'
import { pass, reject, toApplicant, writeOpinion, type BackTarget } from './decision'
import type { TaskPage } from './kind'
import { findRow, myDoneTasks, myTasks } from './lists/myPermits'
import type { Permit } from './usePermit'

/** Passing or rejecting a task, step by step; another try goes on where the chain broke. */
export function useDecision(permit: Permit, task: TaskPage) {
  const { kind, query, passing } = permit
  const comments = reactive({ pass: '同意', reject: '不同意' })
  const targets = ref<BackTarget[]>([])
  const target = ref<string>()
  /** The comment of a decision that the server has taken, while its opinion is still to be written. */
  const taken = ref<string>()

  const onScreen = () =>
    passing.value
      ? { pass: true, comment: comments.pass }
      : { pass: false, comment: comments.reject, target: target.value }
  /** What was sent last, while it is unknown whether the server took it. */
  let sent: ReturnType<typeof onScreen> | undefined
  let saved = false

  async function loadTargets() {
    if (targets.value.length) return
    const path = `/actTask/getBackList/${encodeURIComponent(query.procInstId ?? '')}`
    const answer = await http.get<BackTarget[]>(path, {}, { quiet: true }).catch(() => undefined)
    if (!answer?.success) return
    targets.value = answer.result?.length ? answer.result : [toApplicant]
    target.value ??= targets.value[0]?.key
  }
  void loadTargets()

  /**
   * After a failure the server's lists tell what became of the task: an answer may have got lost,
   * somebody else may have handled it, or the applicant has withdrawn the permit.
   */
  async function lookAgain(last: ReturnType<typeof onScreen>) {
    const done = (await myDoneTasks(1)).find(({ id }) => id === query.zypid)
    if (!done) {
      const open = await findRow(myTasks, query.zypid)
      return open ? undefined : '该任务已办理或已撤回，请返回待办列表'
    }
    const comment = done.comment ?? last.comment
    const changed =
      permit.changed() || JSON.stringify(onScreen()) !== JSON.stringify({ ...last, comment })
    permit.undo()
    passing.value = last.pass
    comments[last.pass ? 'pass' : 'reject'] = comment
    taken.value = comment
    return changed ? '上次的提交已经生效，不能再更改' : undefined
  }

  async function check() {
    if (sent && taken.value === undefined) {
      const problem = await lookAgain(sent).catch(() => undefined)
      if (problem) return problem
    }
    if (taken.value !== undefined) return undefined
    if (passing.value) {
      if (task.comment === 'required' && !comments.pass) return '审批通过意见必填'
      return permit.check()
    }
    if (task.comment === 'required' && !comments.reject) return '审批驳回意见必填'
    if (target.value) return undefined
    void loadTargets()
    return '请选择'
  }

  function steps(): Step[] {
    const decision = onScreen()
    const comment = taken.value ?? decision.comment
    const decided = { query, table: kind.table, recordId: permit.record.value?.id, comment }
    if (taken.value !== undefined) return writeOpinion(decided)

    sent = decision
    const chosen = targets.value.find(({ key }) => key === decision.target) ?? toApplicant
    const send = decision.pass ? pass(decided) : reject(decided, chosen)
    const decide: Step = async () => {
      const answer = await send()
      if (answer.success) taken.value = comment
      return answer
    }
    const saves = decision.pass && task.saves && (!saved || permit.changed())
    return [...(saves ? [save] : []), decide, ...writeOpinion(decided)]
  }

  const save: Step = async () => {
    const answer = await permit.save()
    saved = answer.success
    return answer
  }

  const { busy, submit } = usePageSubmit({
    changes: 'permits',
    entries: () => [permit.edits.value, permit.entering.value, saved, taken.value, comments],
    check,
    steps,
  })
  return { comments, targets, target, taken, busy, submit, loadTargets }
}
