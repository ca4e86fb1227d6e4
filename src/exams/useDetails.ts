import { reactive } from 'vue'
import { typeNames, type QuestionDetail } from './server'
import type { Question } from './sitting'

/** What the questions say. Each is asked for whenever it comes near, and shows meanwhile what it last said. */
export function useDetails(fetch: (question: Question) => Promise<QuestionDetail | undefined>) {
  const details = reactive<Record<string, QuestionDetail>>({})
  const failed = reactive(new Set<string>())
  const underWay = new Set<string>()

  async function load(question: Question) {
    const { id, type } = question
    if (!typeNames[type] || underWay.has(id)) return
    underWay.add(id)
    failed.delete(id)
    const detail = await fetch(question).catch(() => undefined)
    underWay.delete(id)
    if (detail) details[id] = detail
    else failed.add(id)
  }

  return { details, failed, load }
}
