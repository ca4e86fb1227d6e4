import { computed, reactive, shallowReactive, watch } from 'vue'
import { serverTime } from '@/shell/serverTime'
import { tip } from '@/shell/tip'
import { useFetched, type FetchedData } from '@/ui/useFetched'
import { useCountdown } from './countdown'
import type { QuestionDetail } from './requests'
import { sittingOf, typeNames, type Question } from './sitting'
import type { ExamSetup } from './useExam'

/** The paper of an exam: its questions, the one at hand, and the time that is left. */
export function usePaper(
  { kind, examId, minutes, kept, server }: ExamSetup,
  tellTimeUp: () => void,
) {
  const clock = useCountdown(() => sitting.value && tellTimeUp())

  /** The time runs from here, also while the paper is still on its way. */
  async function begin() {
    const length = minutes * 60_000
    const end = serverTime() + length
    clock.left.value = length
    const asked = kind.paper(examId)
    if (asked) clock.runTo(end)
    const paper = await asked
    if (!paper?.id) throw new Error('no paper')
    // Where the app starts with this page, the server tells its time only now.
    return sittingOf(paper, end || serverTime() + length)
  }

  const paper = useFetched(async () => reactive(kept ?? (await begin())))
  const sitting = computed(() => paper.data)
  const questions = computed(() => sitting.value?.questions ?? [])
  const shown = computed(() => questions.value[sitting.value?.position ?? 0])

  const details = shallowReactive<Record<string, FetchedData<QuestionDetail>>>({})

  async function load({ id, type }: Question) {
    const known = details[id]
    const ask = async () => (await server.question(sitting.value!.paperId, id)) ?? {}
    if (!known && typeNames[type]) details[id] = useFetched(ask)
    else if (known?.failed) void known.load()
    // An earlier request may hang: either answer will do.
    else if (known) known.data = await ask().catch(() => known.data)
  }

  function showAround(position: number) {
    const near = [position, position - 1, position + 1].map((place) => questions.value[place])
    for (const question of near) if (question) void load(question)
  }

  function goTo(position: number) {
    sitting.value!.position = position
    if (position && position === questions.value.length - 1) tip.toast('已经是最后一题')
    if (!position && kind.judges) tip.toast('已经是第一题')
    showAround(position)
  }

  watch(sitting, (begun) => {
    if (!begun) return
    if (!begun.isHandedIn) clock.runTo(begun.end)
    showAround(begun.position)
  })

  return { paper, sitting, questions, shown, details, goTo, clock }
}

export type ExamPaper = ReturnType<typeof usePaper>
