import { computed, onScopeDispose, reactive, ref } from 'vue'
import { atMost } from '@/shell/atMost'
import { serverTime } from '@/shell/serverTime'
import { tip } from '@/shell/tip'
import { useCountdown } from './countdown'
import { answerDelivery } from './delivery'
import { paperHandIn, saysHeld, type Signature } from './handIn'
import type { ExamKind } from './kinds'
import type { Option } from './requests'
import { examServer, reasonOf, soon, type ExamServer } from './server'
import { severalAnswers, sittingOf, standingOf, type Question, type Sitting } from './sitting'
import { useDetails } from './useDetails'
import { verdictOf } from './verdict'

/** What lies over the questions, one at a time. */
type Sheet = 'notice' | 'card' | 'handIn' | 'timeUp' | 'signature' | 'trouble' | 'result'

interface Setup {
  kind: ExamKind
  examId?: string
  minutes: number
  /** Anybody can write a link: the exam's own record knows the length better. */
  fromLink?: boolean
  /** Goes on with an exam that a refresh has interrupted. */
  kept?: Sitting
  server?: ExamServer
}

/** The user sees his answer and that it counts before the next question comes. */
const pauseBeforeNext = 300
/** For so long a tap on "下一题" is still meant for the question before. */
const pauseAfterNext = 1000
const pauseBeforeHandIn = 3000
const pauseBeforeNextTry = 5000

/** Sitting an exam, without a view: the paper, the moves, the clock and the hand-in. */
export function useExam(setup: Setup) {
  const { kind, examId, minutes, fromLink, kept, server = examServer } = setup
  const sitting = ref(kept)
  const sheet = ref<Sheet | undefined>(kept ? undefined : 'notice')
  /** There is no paper. */
  const failure = ref<{ reason?: string }>()
  const isHandingIn = ref(false)
  /** Why a paper that was signed is not handed in. */
  const trouble = ref('')

  const questions = computed(() => sitting.value?.questions ?? [])
  const shown = computed(() => questions.value[sitting.value?.position ?? 0])
  const numberOf = (question: Question) => questions.value.indexOf(question) + 1

  const clock = useCountdown(tellTimeUp)
  const isOver = computed(
    () => sitting.value !== undefined && !sitting.value.isHandedIn && clock.left.value === 0,
  )

  let hasLeft = false
  onScopeDispose(() => (hasLeft = true))

  // The paper

  async function start() {
    failure.value = undefined
    try {
      const recorded = fromLink && examId ? await server.length(examId) : undefined
      const length = (recorded || minutes) * 60_000
      clock.left.value = length
      const paper = await kind.paper(examId)
      if (!paper?.id) throw new Error('no paper')
      sitting.value = sittingOf(paper, serverTime() + length)
      clock.runTo(sitting.value.end)
      showAround(0)
    } catch (error) {
      failure.value = { reason: reasonOf(error) }
    }
  }

  const {
    details,
    failed,
    load: loadDetail,
  } = useDetails(({ id }) => server.question(sitting.value!.paperId, id))

  async function load(question: Question) {
    await loadDetail(question)
    await judge(question)
  }

  function showAround(position: number) {
    for (const place of [position, position - 1, position + 1]) {
      const question = questions.value[place]
      if (question) void load(question)
    }
  }

  function goTo(position: number) {
    if (!questions.value[position]) return
    sitting.value!.position = position
    if (position && position === questions.value.length - 1) tip.toast('已经是最后一题')
    if (!position && kind.tellsFirst) tip.toast('已经是第一题')
    showAround(position)
  }

  // The answers

  const { deliver, deliverAll } = answerDelivery({
    questions: () => questions.value,
    commit: (question, answers) =>
      server.commitAnswer(sitting.value!.paperId, question.id, answers),
    async onTaken(question, hasWaited) {
      await judge(question)
      // Who had to wait for the network has long gone on by himself.
      if (!hasWaited && (question.verdict || !kind.judges))
        setTimeout(() => goOn(question), pauseBeforeNext)
    },
    onRefused(question, error) {
      // Another hand-in has arrived. That an answer is there already says less.
      if (saysHeld(error) && reasonOf(error)?.includes('卷')) showResult()
      else tellRefused(question, error)
    },
  })

  function tellRefused(question: Question, error?: unknown) {
    const which = question === shown.value ? '' : `第${numberOf(question)}题`
    tip.toast(`${which}提交失败，请重试`, reasonOf(error))
  }

  /** Why a question takes no answer now. */
  function lockOf({ given, taken }: Question) {
    if (sitting.value?.isHandedIn) return '已交卷，不可修改答案'
    if (isHandingIn.value) return '正在交卷，不可修改答案'
    if (isOver.value) return '考试时间到，请签字交卷'
    return kind.judges && (given || taken) ? '已答题，不可修改答案' : undefined
  }

  function tick(question: Question, { answerId }: Option) {
    const lock = lockOf(question)
    if (lock) return tip.toast(lock)
    if (question.type !== severalAnswers) {
      question.ticked = [answerId]
      return give(question)
    }
    const others = question.ticked.filter((id) => id !== answerId)
    question.ticked = others.length < question.ticked.length ? others : [...others, answerId]
  }

  function give(question: Question) {
    const lock = lockOf(question)
    if (lock) return tip.toast(lock)
    const options = details[question.id]?.answerList
    if (!options) {
      void load(question)
      return tellRefused(question)
    }
    const chosen = options.filter(({ answerId }) => question.ticked.includes(answerId))
    const answers = chosen.map(({ id }) => id).join(',')
    if (!answers) return tip.toast('请先选择答案')
    if (question.given?.answers === answers) return
    question.given = { chosen: chosen.map(({ answerId }) => answerId), answers }
    void deliver(question)
  }

  /** Without an answer from the server the question stays unjudged, and is asked about when it is next shown. */
  async function judge(question: Question) {
    const options = details[question.id]?.answerList
    if (!kind.judges || question.verdict || !question.taken || !options) return
    const answers = await server.rightAnswers(question.id).catch(() => undefined)
    if (answers) question.verdict = verdictOf(question.type, question.taken, options, answers)
  }

  const hasGoneOn = ref(false)
  let goneOn: ReturnType<typeof setTimeout> | undefined

  /** What follows on an answer, as long as its question is still the one at hand. */
  function goOn(question: Question) {
    if (question !== shown.value || question.given || sheet.value || hasLeft) return
    if (numberOf(question) === questions.value.length) return askToHandIn()
    if (kind.judges) return
    goTo(numberOf(question))
    hasGoneOn.value = true
    clearTimeout(goneOn)
    goneOn = setTimeout(() => (hasGoneOn.value = false), pauseAfterNext)
  }

  function goToNext() {
    if (!hasGoneOn.value) goTo(sitting.value!.position + 1)
  }

  // The hand-in

  function askToHandIn() {
    if (!questions.value.length || isHandingIn.value || sitting.value?.isHandedIn) return
    sheet.value = isOver.value ? 'signature' : 'handIn'
  }

  /** What is ticked and was not sent. */
  const unsent = () => questions.value.filter((question) => standingOf(question) === 'unsent')
  const giveAll = () => unsent().forEach(give)

  let knowsTimeIsUp = false

  /** Disturbs nobody who hands in; he is told when that comes to nothing. */
  function tellTimeUp() {
    const handsIn = isHandingIn.value || sheet.value === 'signature' || sheet.value === 'trouble'
    if (!isOver.value || knowsTimeIsUp || handsIn) return
    knowsTimeIsUp = true
    sheet.value = 'timeUp'
    setTimeout(() => sheet.value === 'timeUp' && close(), pauseBeforeHandIn)
  }

  function close() {
    sheet.value = sheet.value === 'timeUp' ? 'signature' : undefined
    tellTimeUp()
  }

  const paper = paperHandIn({
    sitting: () => sitting.value!,
    clazz: kind.clazz,
    examId,
    server,
    hasLeft: () => hasLeft,
  })
  let signature: Signature

  function sign(file: File) {
    signature = { file }
    return handIn()
  }

  /** First come the answers, unless the user goes without those that are still under way. */
  async function handIn(withoutAnswers = false) {
    sheet.value = undefined
    isHandingIn.value = true
    const next = await bringIn(withoutAnswers)
    isHandingIn.value = false
    if (hasLeft || sitting.value!.isHandedIn) return
    if (next === 'result') showResult()
    else sheet.value = next
  }

  async function bringIn(withoutAnswers: boolean): Promise<Sheet> {
    trouble.value = ''
    if (!withoutAnswers) {
      const outcomes = await atMost(soon, deliverAll())
      // He has been told, and may answer again.
      if (outcomes?.includes('refused') && !isOver.value) return 'handIn'
      if (questions.value.some(({ given }) => given)) return 'trouble'
    }
    trouble.value = (await paper.handIn(signature)) ?? ''
    return trouble.value ? 'trouble' : 'result'
  }

  function showResult() {
    clock.runTo()
    for (const question of questions.value) question.given = undefined
    sitting.value!.isHandedIn = true
    sheet.value = 'result'
  }

  /** How far the phone's clock is ahead of the time that the page has run: sleep changes it, and so does the user. */
  const clockAhead = () => Date.now() - performance.now()
  let wasAhead = clockAhead()

  /** What did not get through is tried again by itself, also after a refresh of the page. */
  async function tryAgain() {
    if (hasLeft) return
    if (sitting.value && !sitting.value.isHandedIn && !isHandingIn.value) {
      void deliverAll()
      const mayHaveSlept = Math.abs(clockAhead() - wasAhead) > 1000
      wasAhead = clockAhead()
      // The answer tells the time at the server, too.
      if (shown.value && (mayHaveSlept || failed.has(shown.value.id))) void load(shown.value)
      if ((await paper.isHeld()) && !isHandingIn.value) showResult()
    }
    setTimeout(tryAgain, pauseBeforeNextTry)
  }

  if (!kept) {
    void start()
  } else {
    clock.runTo(kept.end)
    showAround(kept.position)
    // The hand-in sends their options.
    unsent().forEach(load)
    if (kept.isHandedIn) showResult()
  }
  void tryAgain()

  return reactive({
    sitting,
    questions,
    details,
    failed,
    sheet,
    failure,
    isHandingIn,
    isOver,
    left: clock.left,
    start,
    load,
    goTo,
    goToNext,
    hasGoneOn,
    lockOf,
    tick,
    give,
    giveAll,
    askToHandIn,
    close,
    trouble,
    sign,
    handIn,
  })
}

export type Exam = ReturnType<typeof useExam>
