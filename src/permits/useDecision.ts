/*
 * Gathers what the user decides into one plain `Decision` and hands it to `usePageSubmit` as
 * check, steps and texts. `onScreen` reads the permit's shared refs and the chosen target,
 * `entries` takes that together with the edits, and `show` puts it back on a restore. The steps
 * are built from the screen, whereas `arrived`, `afterwards` and the wording work from the entries
 * they are handed.
 */
import { ref } from 'vue'
import { http } from '@/shell/http'
import { usePageSubmit } from '@/ui/usePageSubmit'
import { pass, reject, toApplicant, writeOpinion } from './decision'
import { findHandled, myTasks, useLinkCheck } from './myPermits'
import { listBackTargets, type BackTarget } from './requests'
import type { Permit } from './usePermit'
import { inWords } from './values'

/** Passing or rejecting a task: a pass saves its fields first, and the opinion is written afterwards. */
export function useDecision(permit: Permit) {
  const { kind, query, passing, comments, entry } = permit
  const task = permit.task!
  /** Where a reject can send the permit, and where it does. */
  const targets = ref<BackTarget[]>([])
  const target = ref<BackTarget['key']>()
  const linkCheck = useLinkCheck(myTasks)

  const onScreen = () => {
    const pass = passing.value
    const comment = comments[pass ? 'pass' : 'reject']
    // A target goes along only with an explicit `false`; a pass, or no decision yet, has none.
    return { pass, comment, to: pass === false ? target.value : undefined }
  }
  type Decision = ReturnType<typeof onScreen>

  function show(decision: Decision) {
    passing.value = decision.pass
    comments[decision.pass ? 'pass' : 'reject'] = decision.comment
    // A kept pass has no target, so the one that stands on the page stays.
    target.value = decision.to ?? target.value
  }

  const decided = ({ comment }: Decision) => ({
    query,
    table: kind.table,
    recordId: permit.record.value?.id,
    comment,
  })

  async function loadTargets() {
    if (targets.value.length || !query.procInstId) return
    const asked = { process: query.procInstId }
    const answer = await http.get(listBackTargets, asked).catch(() => undefined)
    if (!answer?.success) return
    // An empty list still offers the applicant, while a failed request leaves `targets` empty, so
    // that the next call asks again.
    targets.value = answer.result?.length ? answer.result : [toApplicant]
    // A target that was picked or restored before the answer came is kept.
    target.value ??= targets.value[0]?.key
  }
  void loadTargets()

  function check() {
    const { pass: passes, comment, to } = onScreen()
    if (task.comment === 'required' && !comment) return `审批${passes ? '通过' : '驳回'}意见必填`
    if (passes) return permit.check()
    if (to) return undefined
    void loadTargets()
    return '未取得驳回环节，请稍后重试'
  }

  const entries = () => ({
    edits: permit.edits.value,
    entry: entry.value,
    decision: onScreen(),
  })

  async function arrived({ decision }: ReturnType<typeof entries>) {
    const handled = await findHandled(query.zypid)
    if (!handled || handled.deleteReason?.includes(decision.pass ? '驳回' : '通过')) return false
    // A handled task without a comment counts as this decision; with "同意" sent and "不同意" found it
    // does not.
    return (handled.comment ?? decision.comment) === decision.comment
  }

  const submit = usePageSubmit({
    changes: 'permits',
    entries,
    restore(kept) {
      permit.edits.value = kept.edits
      entry.value = kept.entry
      show(kept.decision)
    },
    check,
    arrived,
    steps() {
      const decision = onScreen()
      // `decision.to!` leans on `check`, which lets no reject through without a target.
      return [
        ...linkCheck,
        ...(decision.pass
          ? [...(task.saves ? permit.save() : []), pass(decided(decision))]
          : reject(decided(decision), decision.to!)),
      ]
    },
    afterwards: ({ decision }) => writeOpinion(decided(decision)),
    whatCounts: ({ decision }) => `您的“${decision.pass ? '通过' : '驳回'}”已经生效`,
    inWords: ({ edits, decision: { pass: passes, comment } }) => ({
      审批: passes ? '通过' : '驳回',
      ...inWords(kind, edits),
      审批意见: comment,
    }),
    list: 'permitTasks',
  })
  return { ...submit, targets, target, loadTargets }
}
