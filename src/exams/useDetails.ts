import { reactive } from 'vue'
import type { QuestionDetail } from './requests'
import { typeNames } from './server'
import type { Question } from './sitting'

/** A question that is not there by then may be asked for again. */
const patience = 5000

/** What the questions say. Each is asked for whenever it comes near, and shows meanwhile what it last said. */
export function useDetails(fetch: (question: Question) => Promise<QuestionDetail | undefined>) {
  const details = reactive<Record<string, QuestionDetail>>({})
  const failed = reactive(new Set<string>())

  async function load(question: Question) {
    const { id, type } = question
    if (!typeNames[type]) return
    failed.delete(id)
    const late = setTimeout(() => failed.add(id), patience)
    const detail = await fetch(question).catch(() => undefined)
    clearTimeout(late)
    if (!detail) return void failed.add(id)
    details[id] = detail
    failed.delete(id)
  }

  return { details, failed, load }
}
