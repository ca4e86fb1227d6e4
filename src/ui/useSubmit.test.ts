/*
 * Drives `useSubmit` through refusals, lost answers, leaving and later changes, with navigation,
 * events, drafts and uploads mocked. `form` builds a form whose requests end as a test lists them;
 * `tap` submits it and boils the outcome down to one string, `?` where a question came up and the
 * toasts otherwise. The mocks are shared, so a test that changes `isTop` or `isLeft` has to put it
 * back itself.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, reactive } from 'vue'
import { HttpError, tokenKey } from '@/shell/http'
import { storage } from '@/shell/storage'
import { tip, tipState } from '@/shell/tip'
import { useSubmit, type Submit } from './useSubmit'

const confirmLeave = vi.hoisted(() => vi.fn<(asks: () => boolean) => void>())
const isTop = vi.hoisted(() => ({ value: true }))
const work = vi.hoisted(() => ({
  isLeft: vi.fn(() => false),
  comeBack: vi.fn(),
  outlive: (ends: Promise<unknown>) => ends,
}))
vi.mock('@/shell/navigation', () => ({
  usePage: () => ({ title: '隐患上报', confirmLeave, isTop, ...work }),
  open: vi.fn(),
}))
const emit = vi.hoisted(() => vi.fn())
vi.mock('@/shell/events', () => ({ emit }))
vi.mock('./useDraft', () => ({ useDraft() {} }))
const uploads = vi.hoisted(() => ({ isPending: () => false, settled: vi.fn(async () => {}) }))
vi.mock('./useUpload', () => ({ useUploads: () => uploads }))
const said = vi.spyOn(tip, 'toast').mockImplementation(() => {})
vi.spyOn(tip, 'success').mockImplementation((text) => said(text))
beforeEach(() => {
  said.mockClear()
  tipState.questions = []
  work.comeBack.mockClear()
  storage.set(tokenKey, 'token')
  storage.set('USER_INFO', { id: '7' })
})

const taken = { success: true }
/**
 * Not marked as refused, so `answerIn` gives no `success` and the try stays `unanswered`.
 */
const noAnswer = new HttpError()

/** A form whose first tries end in the given ways; all others are taken. */
function form(ends: (object | Error)[], more: Partial<Submit<{ words: string }>> = {}) {
  const entries = reactive({ words: '滴漏' })
  const send = vi.fn(async () => {
    const end = ends.shift() ?? taken
    if (end instanceof Error) throw end
    return end as typeof taken
  })
  const done = vi.fn()
  const page = effectScope()
  const submit = page.run(() =>
    useSubmit({
      entries: () => entries,
      inWords: ({ words }) => ({ 详情: words }),
      steps: () => [send],
      done,
      ...more,
    }),
  )!.submit
  // `useSubmit` registers two guards; the last is `holdsUnsent`, true while a try is open-ended or
  // the form differs from what was sent.
  const asksBeforeLeaving = confirmLeave.mock.lastCall![0]
  return { entries, send, done, submit, leave: () => page.stop(), asksBeforeLeaving }
}

/** Taps, and answers the question that may come. */
async function tap(submit: () => Promise<void>, answer?: boolean) {
  said.mockClear()
  const submitting = submit()
  // A question holds the submit up until it is answered, so awaiting the submit alone would hang.
  // If this wait times out first, the catch makes that a no.
  const asked = vi.waitUntil(() => tipState.questions.length).catch(() => false)
  const hasAsked = await Promise.race([asked, submitting.then(() => false)])
  if (hasAsked) tipState.questions.pop()!.answer(answer)
  await submitting
  return hasAsked ? '?' : said.mock.calls.flat().filter(Boolean).join('\n')
}

test('what is wrong is told, and nothing is sent', async () => {
  const { submit, send } = form([], { check: () => '必填项不可为空' })
  expect(await tap(submit)).toBe('必填项不可为空')
  expect(send).not.toHaveBeenCalled()
})

test('a second tap while a try is under way sends nothing', async () => {
  const { submit, send, done } = form([])
  // `busy` is set before the first await, so the second call returns at once.
  await Promise.all([submit(), submit()])
  expect(send).toHaveBeenCalledTimes(1)
  expect(done).toHaveBeenCalledTimes(1)
})

test.each([
  [{ success: false }, '提交失败，请重试'],
  [{ success: false, message: '该隐患由他人处理' }, '提交失败，请重试\n该隐患由他人处理'],
  [new HttpError(400, { message: '参数错误' }, true), '提交失败，请重试\n参数错误'],
  [new HttpError(undefined, undefined, true), '提交失败，请重试\n当前没有网络'],
])('after a refusal the next tap simply sends', async (refusal, told) => {
  const { submit, send } = form([refusal])
  expect(await tap(submit)).toBe(told)
  expect(await tap(submit)).toBe('提交成功')
  expect(send).toHaveBeenCalledTimes(2)
})

const isThere = async () => true
const isNotThere = async () => false
/**
 * Lets the first try through and complains from then on. Its case still expects a question about
 * the changes, because `isHeld` comes before `check`.
 */
const wrongSince = () => vi.fn(() => '必填项不可为空').mockReturnValueOnce('')
const looksInVain = () => Promise.reject(noAnswer)

test.each<
  [string, Partial<Submit<{ words: string }>>, string, { says: string; sent: number; ends: number }]
>([
  ['holds it', { arrived: isThere }, '滴漏', { says: '提交成功', sent: 1, ends: 1 }],
  ['holds it', { arrived: isThere }, '喷出', { says: '?', sent: 1, ends: 0 }],
  ['holds it', { arrived: isThere, check: wrongSince() }, '', { says: '?', sent: 1, ends: 0 }],
  ['may still be at it', { arrived: isNotThere }, '滴漏', { says: '?', sent: 1, ends: 0 }],
  ['is silent', { arrived: looksInVain }, '滴漏', { says: '?', sent: 1, ends: 0 }],
  ['cannot be asked', {}, '滴漏', { says: '?', sent: 1, ends: 0 }],
  ['may get it twice', { repeatable: true }, '喷出', { says: '提交成功', sent: 2, ends: 1 }],
])('after a lost answer, when the server %s', async (_, more, words, { says, sent, ends }) => {
  // The lost try holds 滴漏. If `arrived` says yes and the words are the same, it is finished with
  // one request; with 喷出 the user is asked about the change. Without a yes he is asked whether to
  // repeat. `repeatable` skips that question, hence two requests.
  const { entries, submit, send, done } = form([noAnswer], more)
  expect(await tap(submit)).toBe('没有收到提交结果，请重试')
  entries.words = words
  expect(await tap(submit)).toBe(says)
  expect(send).toHaveBeenCalledTimes(sent)
  expect(done).toHaveBeenCalledTimes(ends)
})

test('a lost try that arrives while the user is asked is not repeated', async () => {
  // The first submit has no lost try to look for. The no therefore meets the look before the
  // question, and the yes the look after it, which finishes the try without a second request.
  const arrived = vi.fn(isThere).mockImplementationOnce(isNotThere)
  const { submit, send, done } = form([noAnswer], { arrived })
  await submit()
  expect(await tap(submit, true)).toBe('?')
  expect(send).toHaveBeenCalledTimes(1)
  expect(done).toHaveBeenCalledTimes(1)
})

test.each([
  ['and is found by a new look', true, 1],
  ['and the new look hangs, too', undefined, 2],
])('a look for a lost try hangs %s', async (_, found, sent) => {
  vi.useFakeTimers()
  const hang = new Promise<boolean>(() => {})
  const arrived = vi.fn(async () => found ?? hang).mockReturnValueOnce(hang)
  const { submit, send } = form([noAnswer], { arrived })
  await submit()
  const again = submit()
  await vi.advanceTimersByTimeAsync(20_000)
  tipState.questions.pop()!.answer(true)
  // The first look still hangs after its 20,000 ms, so the new one gets only 3000. With `found`
  // true it ends at once and one request is enough; with `undefined` it hangs too, counts as a no,
  // and a second request goes out.
  await vi.advanceTimersByTimeAsync(3000)
  await again
  expect(send).toHaveBeenCalledTimes(sent)
  vi.useRealTimers()
})

test('a lost try stays in doubt when another one is refused', async () => {
  const { submit, send } = form([noAnswer, { success: false }])
  await submit()
  // The second request is refused, and `send` puts back the `unanswered` state from before it. So
  // the third tap asks again instead of simply sending.
  for (const sent of [2, 3]) {
    expect(await tap(submit, true)).toBe('?')
    expect(send).toHaveBeenCalledTimes(sent)
  }
})

test('what changed on its way is not called sent', async () => {
  const late = async () => {
    entries.words = '喷出'
    return taken
  }
  const { entries, submit } = form([], { steps: () => [late] })
  expect(await tap(submit)).toBe('?')
})

test.each([
  [{ another: '另报一条' }, true, { ends: '喷出', sent: 2, stays: '喷出' }],
  [{ another: '另报一条' }, false, { ends: '滴漏', sent: 1, stays: '滴漏' }],
  [{ another: '另报一条' }, undefined, { ends: undefined, sent: 1, stays: '喷出' }],
  [{}, true, { ends: undefined, sent: 1, stays: '喷出' }],
  [{}, false, { ends: '滴漏', sent: 1, stays: '滴漏' }],
])(
  'what was added to a try that arrived is sent or let go as the user says',
  async (more, answer, { ends, sent, stays }) => {
    const restore = (kept: { words: string }) => Object.assign(entries, kept)
    const page = form([noAnswer], { ...more, arrived: isThere, restore })
    const { entries, submit, send, done, asksBeforeLeaving } = page
    await submit()
    entries.words = '喷出'
    const asked = vi.waitUntil(() => tipState.questions[0])
    const submitting = submit()
    expect((await asked).message).toContain('详情：喷出')
    tipState.questions.pop()!.answer(answer)
    await submitting
    // With `another`, a yes sends 喷出 as a second record; without it, a yes only keeps the user on
    // the page. A no restores 滴漏 and finishes. `undefined` changes nothing, so `done` has not run
    // and the try stays `taken`.
    expect(done.mock.lastCall?.[0]).toEqual(ends && { words: ends })
    expect(send).toHaveBeenCalledTimes(sent)
    expect(entries.words).toBe(stays)
    expect(asksBeforeLeaving()).toBe(!ends)
    if (!ends) expect(await tap(submit)).toBe('?')
  },
)

test('a further record whose answer got lost does not pass for the earlier one', async () => {
  const { entries, submit, send } = form([noAnswer, noAnswer], {
    arrived: isThere,
    another: '另报',
  })
  await submit()
  entries.words = '喷出'
  expect(await tap(submit, true)).toBe('?')
  expect(send).toHaveBeenCalledTimes(2)
  // `arrived` says yes to anything here, but `isFurther` is set by now and keeps it from being
  // asked, so the doubt goes to the user.
  expect(await tap(submit)).toBe('?')
})

test('a second lost try does not hide the first, which had arrived', async () => {
  let held = ''
  const { entries, submit, send, done } = form([noAnswer, noAnswer], {
    arrived: async ({ words }) => words === held,
  })
  await submit()
  entries.words = '喷出'
  await tap(submit, true)
  expect(send).toHaveBeenCalledTimes(2)
  // `lost` has kept 滴漏 beside the later 喷出, so the look covers both. The earlier try then counts
  // as the last, and as the form says 滴漏 again, no change is left to ask about.
  held = entries.words = '滴漏'
  expect(await tap(submit)).toBe('提交成功')
  expect(done).toHaveBeenCalledWith({ words: '滴漏' })
})

test('a picture that was chosen on its way is waited for, and not dropped', async () => {
  const { entries, submit, done } = form([])
  // The first call is the wait before the request, the second the one in `finish`: the picture
  // reaches the entries only after the submit was taken.
  uploads.settled
    .mockImplementationOnce(async () => {})
    .mockImplementationOnce(async () => void (entries.words = 'upload/2.jpg'))
  expect(await tap(submit)).toBe('?')
  expect(done).not.toHaveBeenCalled()
})

/** A step whose answer comes when the test says so. */
function lateStep(end: object = taken) {
  let answer = () => {}
  const answered = new Promise<void>((resolve) => (answer = resolve))
  return { step: vi.fn(() => answered.then(() => end as typeof taken)), answer }
}

test('who has opened another page is told what has not arrived', async () => {
  const { step, answer } = lateStep()
  const { entries, submit } = form([], { steps: () => [step] })
  const submitting = submit()
  await vi.waitUntil(() => step.mock.calls.length)
  entries.words = '喷出'
  // With another page on top, `askAboutChanges` shows a toast instead of asking.
  isTop.value = false
  answer()
  await submitting
  isTop.value = true
  expect(said.mock.calls.flat().join()).toMatch(/上次的提交已经生效.*详情：喷出/s)
})

test.each<[string, object, string | undefined]>([
  ['arrives', taken, undefined],
  ['arrives without an answer', noAnswer, undefined],
  ['is refused', { success: false, message: '该任务已处理' }, '该任务已处理'],
])('who leaves has sent it; when it %s he is told', async (_, end, reason) => {
  const { step: prepare, answer } = lateStep()
  const { submit, send, done } = form([end], {
    steps: () => [prepare, send],
    arrived: isThere,
  })
  const submitting = submit()
  await vi.waitUntil(() => prepare.mock.calls.length)
  // He leaves while the preparing step is unanswered, so the submit itself goes out only after he
  // has gone.
  work.isLeft.mockReturnValue(true)
  isTop.value = false
  answer()
  // Only the refusal brings a question, from `callBack`, and `true` leads back to the page. After
  // the lost answer `run` looks for the try by itself, because the page is no longer on top, and
  // finishes it.
  if (reason) {
    const question = await vi.waitUntil(() => tipState.questions[0])
    expect(question.message).toContain(reason)
    question.answer(true)
  }
  await submitting
  work.isLeft.mockReturnValue(false)
  isTop.value = true
  expect(send).toHaveBeenCalledTimes(1)
  expect([done, work.comeBack].map(({ mock }) => mock.calls.length)).toEqual(
    reason ? [0, 1] : [1, 0],
  )
})

test.each([taken, noAnswer, { success: false }])(
  'lists load anew after a try that may have changed them, or shows that somebody else has',
  async (end) => {
    emit.mockClear()
    const { submit, leave } = form([end], { changes: 'dangers' })
    await submit()
    // The lost answer needs this: an open-ended try reports its change when the scope ends. The
    // other two have reported theirs during the submit.
    leave()
    expect(emit).toHaveBeenCalledWith('dangers')
  },
)

test('what follows on a submit is sent until it arrives, and the submit once', async () => {
  const opinion = vi.fn(async () => taken).mockRejectedValueOnce(noAnswer)
  const { submit, send, done, asksBeforeLeaving } = form([], { afterwards: () => [opinion] })
  await submit()
  expect(done).not.toHaveBeenCalled()
  expect(asksBeforeLeaving()).toBe(true)
  // The state is `taken`, so this tap goes straight to `finish`: the opinion is sent again, the
  // submit is not.
  await submit()
  expect(asksBeforeLeaving()).toBe(false)
  expect([send, opinion, done].map(({ mock }) => mock.calls.length)).toEqual([1, 2, 1])
})

test('what follows on a submit never goes out in the name of the next person', async () => {
  const opinion = vi.fn(async () => taken)
  let answer: ((outcome: typeof taken) => void) | undefined
  const { submit, leave } = form([], {
    steps: () => [() => new Promise((resolve) => (answer = resolve))],
    afterwards: () => [opinion],
  })
  const submitting = submit()
  await vi.waitUntil(() => answer)
  leave()
  // `request` compares the user with the owner noted at set-up before each step. The submit went
  // out under 7; the opinion would go out under 8, so it is held back.
  storage.set('USER_INFO', { id: '8' })
  answer!(taken)
  await submitting
  expect(opinion).not.toHaveBeenCalled()
})

test('a form that stays open sends one more record', async () => {
  const steps = vi.fn(() => [async () => taken])
  const { submit, asksBeforeLeaving } = form([], { steps })
  await submit()
  expect(asksBeforeLeaving()).toBe(false)
  // `finished` is neither held nor in doubt, so even an unchanged form is sent anew, and
  // `isFurther` reaches `steps` as `true`.
  expect(await tap(submit)).toBe('提交成功')
  expect(steps.mock.calls).toEqual([[false], [true]])
})
