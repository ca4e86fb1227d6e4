import { onScopeDispose } from 'vue'
import { saidNo } from './server'
import type { Given, Question } from './sitting'

export type Outcome = 'taken' | 'refused' | 'lost'

interface Delivery {
  questions: () => Question[]
  commit: (question: Question, answers: string) => Promise<unknown>
  onTaken: (question: Question, given: Given) => void
  onRefused: (question: Question) => void
}

const pause = 5000

/** Brings answers to the server. What does not get through waits and is sent again by itself. */
export function useDelivery({ questions, commit, onTaken, onRefused }: Delivery) {
  const underWay = new Map<string, Promise<Outcome>>()
  let timer: ReturnType<typeof setTimeout> | undefined
  let hasEnded = false

  /** Sends what was given last; a newer answer never overtakes an older one. */
  async function attempt(question: Question) {
    let outcome: Outcome = 'taken'
    while (question.given) {
      const { given } = question
      const slow = setTimeout(() => (given.waits = true), pause)
      outcome = await commit(question, given.answers).then(
        (): Outcome => 'taken',
        (error): Outcome => (saidNo(error) ? 'refused' : 'lost'),
      )
      clearTimeout(slow)
      if (outcome === 'taken') question.taken = given.chosen
      if (question.given !== given) continue
      if (outcome === 'lost') {
        given.waits = true
        break
      }
      question.given = undefined
      if (outcome === 'taken') onTaken(question, given)
      else onRefused(question)
    }
    return outcome
  }

  function deliver(question: Question): Promise<Outcome> {
    const running = underWay.get(question.id)
    if (running) return running
    const sending = attempt(question).finally(() => {
      underWay.delete(question.id)
      if (!question.given || hasEnded) return
      clearTimeout(timer)
      timer = setTimeout(deliverAll, pause)
    })
    underWay.set(question.id, sending)
    return sending
  }

  /** One after the other: a weak network is not asked for all at once. */
  async function deliverAll() {
    const outcomes: Outcome[] = []
    for (const question of questions().filter(({ given }) => given)) {
      outcomes.push(await deliver(question))
      if (outcomes.at(-1) === 'lost') break
    }
    return outcomes
  }

  onScopeDispose(() => {
    hasEnded = true
    clearTimeout(timer)
  })

  return { deliver, deliverAll }
}
