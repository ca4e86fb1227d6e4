/*
 * Holds the decision on one task (pass or reject, the comments, the node to go back to) and turns
 * it into the steps of a submit. The targets for a reject are requested as soon as the page is set
 * up, and again from the check if they are still missing. On submit, changed fields are saved
 * before the decision is sent, and the opinion is written afterwards. The entries taken from the
 * page carry the decision along, so restoring, asking whether it has arrived and writing the
 * opinion work from that copy, not from the refs.
 */
import { provide, reactive, ref } from 'vue'
import { http } from '@/shell/http'
import { usePageSubmit } from '@/ui/usePageSubmit'
import type { Step } from '@/ui/useSubmit'
import { pass, reject, toApplicant, writeOpinion } from './decision'
import { findHandled, lookFirst } from '../lists/myPermits'
import { listBackTargets, type BackTarget } from '../requests'
import { keepSent } from './sentFor'
import { entryKey } from '../sheet/entryKey'
import type { Permit } from '../usePermit'
import { inWords } from '../values'

/** How a task stands before anybody has touched it. */
export interface Undecided {
  /** "通过" or "驳回" is still to be chosen. */
  undecided?: boolean
  /** No comment is proposed. */
  wordless?: boolean
  /** Where it goes back to; the server is not asked. */
  backTo?: BackTarget
}

/** Passing or rejecting a task: its fields are saved, it is decided, and the opinion is written. */
export function useDecision(
  permit: Permit,
  { undecided, wordless, backTo }: Undecided = {},
  /** The last look before a pass. */
  checkPass?: () => Promise<string | undefined>,
) {
  const { kind, query } = permit
  // This may be called only for a permit that has a task; the role and the rules for comments are
  // read from it.
  const task = permit.task!
  const passing = ref<boolean | undefined>(undecided ? undefined : true)
  const comments = reactive(
    wordless ? { pass: '', reject: '' } : { pass: '同意', reject: '不同意' },
  )
  const targets = ref(backTo ? [backTo] : [])
  const target = ref(backTo?.key)
  const entry = ref<Record<string, string>>()
  provide(entryKey, entry)
  const accepts = task.role === 'ys'
  // Remembers whether the last save succeeded, so that a pass sent again after a failed decision
  // doesn't save unchanged fields twice.
  let saved = false

  const onScreen = () => {
    const [comment, to] = passing.value ? [comments.pass] : [comments.reject, target.value]
    return { pass: passing.value, comment, to }
  }
  type Decision = ReturnType<typeof onScreen>

  // The reverse of onScreen. A pass carries no target, so the one chosen before is kept.
  function show(decision: Decision) {
    passing.value = decision.pass
    comments[decision.pass ? 'pass' : 'reject'] = decision.comment
    target.value = decision.to ?? target.value
  }

  const decided = ({ comment }: Decision) => ({
    query,
    table: kind.table,
    recordId: permit.record.value?.id,
    comment,
  })

  // A failed request leaves the targets empty, which lets a later call try again. A successful
  // answer without nodes means that only the applicant is left to go back to.
  async function loadTargets() {
    if (targets.value.length || !query.procInstId) return
    const asked = { process: query.procInstId }
    const answer = await http.get(listBackTargets, asked).catch(() => undefined)
    if (!answer?.success) return
    targets.value = answer.result?.length ? answer.result : [toApplicant]
    target.value ??= targets.value[0]?.key
  }
  void loadTargets()

  function check() {
    if (passing.value) {
      if (task.comment === 'required' && !comments.pass) return '审批通过意见必填'
      // The last look is taken only once the permit's own check finds nothing to object to.
      return permit.check() ?? checkPass?.()
    }
    if (task.comment === 'required' && !comments.reject) return '审批驳回意见必填'
    if (target.value) return undefined
    // Asks again in the background, so that the next attempt may find a target.
    void loadTargets()
    return '未取得驳回环节，请稍后重试'
  }

  // The values are kept on the phone before they are sent, so they are there even if the answer
  // gets lost.
  const save: Step = async () => {
    keepSent(query.zypid, permit.body())
    const answer = await permit.save()
    saved = answer.success
    return answer
  }

  const entries = () => ({
    edits: permit.edits.value,
    entry: entry.value,
    decision: onScreen(),
  })

  // A handled task alone isn't enough: its comment must equal the one sent. Where the server gives
  // no comment, the task counts as arrived.
  async function arrived({ decision }: ReturnType<typeof entries>) {
    const handled = await findHandled(query.zypid)
    return handled !== undefined && (handled.comment ?? decision.comment) === decision.comment
  }

  const { busy, state, changedSince, submit } = usePageSubmit({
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
      // A pass saves the first time even without edits, and after a successful save only if
      // something has changed. A reject saves only changes, and for the role "ys" nothing.
      const decision = onScreen()
      // What was ticked or measured is the reason of many a reject. But who rejects accepts nothing.
      const saves = decision.pass ? !saved || permit.changed() : permit.changed() && !accepts
      const decide = decision.pass
        ? [pass(decided(decision))]
        : reject(decided(decision), decision.to!)
      // The look at the task comes right before the save and is left out together with it.
      return [...(task.saves && saves ? [lookFirst(query.zypid, true), save] : []), ...decide]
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
  return {
    ...{ passing, comments, targets, target, loadTargets, entry },
    ...{ busy, state, changedSince, submit },
  }
}
