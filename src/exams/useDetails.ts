import { reactive } from 'vue'
import type { QuestionDetail } from './requests'
import { reasonOf, soon } from './server'
import { typeNames, type Question } from './sitting'

/** What the questions say. Each is asked for whenever it comes near, and shows meanwhile what it last said. */
export function useDetails(fetch: (question: Question) => Promise<QuestionDetail | undefined>) {
  const details = reactive<Record<string, QuestionDetail>>({})
  /** The questions that did not come, with the server's reason. */
  const failed = reactive(new Map<string, string | undefined>())

  async function load(question: Question) {
    const { id, type } = question
    if (!typeNames[type]) return
    const fail = (error?: unknown) => failed.set(id, reasonOf(error))
    failed.delete(id)
    const late = setTimeout(fail, soon)
    try {
      const detail = await fetch(question)
      if (!detail) return void fail()
      details[id] = detail
      failed.delete(id)
    } catch (error) {
      fail(error)
    } finally {
      clearTimeout(late)
    }
  }

  return { details, failed, load }
}
