import { reactive } from 'vue'

type Kind = 'text' | 'success' | 'error'

export interface Question {
  title?: string
  message: string
  confirm?: string
  cancel?: string
}

/** What TipHost draws above all pages. */
export const tipState = reactive({
  notice: undefined as { kind: Kind; text: string; id: number } | undefined,
  questions: [] as Array<Question & { answer: (yes?: boolean) => void }>,
})

let notices = 0
let sayingOnly = false
let timer: ReturnType<typeof setTimeout> | undefined

function show(kind: Kind, ...lines: (string | undefined)[]) {
  const text = lines.filter(Boolean).join('\n')
  if (!text || sayingOnly) return
  const id = ++notices
  tipState.notice = { kind, text, id }
  clearTimeout(timer)
  timer = setTimeout(() => (tipState.notice = undefined), 2000 + Math.min(text.length, 60) * 50)
}

/** The reason of a status 403: another try is of no use. */
export const denied = '拒绝访问'

/** What failed, and below it the server's reason. */
export const withReason = (text: string, reason: string | undefined) =>
  reason === denied ? denied : [text, reason].filter(Boolean).join('\n')

/** Short notices, with the server's reason below; they stay readable when their page has gone. */
export const tip = {
  toast: (text: string | undefined, reason?: string) =>
    show('text', reason === denied ? '' : text, reason),
  success: (text: string) => show('success', text),
  error: (text: string) => show('error', text),
  /** An error that stands alone until `action` has ended: what fails for the same reason stays silent. */
  async only(text: string, action: () => Promise<void>) {
    show('error', text)
    sayingOnly = true
    await action().finally(() => (sayingOnly = false))
  },
}

/** Lets the user choose between two ways; he chooses neither when he leaves the question. */
export function ask(question: Question): Promise<boolean | undefined> {
  tipState.notice = undefined
  return new Promise((resolve) => tipState.questions.push({ ...question, answer: resolve }))
}

/** Asks before something is done; leaving the question means no. */
export const confirm = async (question: Question) => (await ask(question)) === true
