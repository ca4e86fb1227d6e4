import { saidNo } from '@/shell/http'
import { reasonOf, soon } from './server'
import type { Question } from './sitting'

export type Outcome = 'taken' | 'refused' | 'lost'

interface Delivery {
  questions: () => Question[]
  commit: (question: Question, answers: string) => Promise<unknown>
  onTaken: (question: Question, hasWaited?: boolean) => void
  onRefused: (question: Question, error: unknown) => void
}

/** Brings answers to the server. What does not get through stays `given` and may be delivered again. */
export function answerDelivery({ questions, commit, onTaken, onRefused }: Delivery) {
  const underWay = new Map<string, Promise<Outcome>>()

  /** Sends what was given last; a newer answer never overtakes an older one. */
  async function send(question: Question): Promise<Outcome> {
    const { given, taken } = question
    if (!given) return 'taken'
    // Until it says so, nobody knows whether the server holds this answer or the one before.
    question.taken = undefined
    const slow = setTimeout(() => (given.waits = true), soon)
    const error = await commit(question, given.answers).then(
      () => undefined,
      (reason: unknown) => reason,
    )
    clearTimeout(slow)
    const outcome = !error ? 'taken' : saidNo(error) || reasonOf(error) ? 'refused' : 'lost'
    if (!error) question.taken = given.chosen
    else if (saidNo(error)) question.taken = taken
    if (question.given !== given) return send(question)

    if (outcome === 'lost') {
      given.waits = true
    } else {
      question.given = undefined
      if (outcome === 'taken') onTaken(question, given.waits)
      else onRefused(question, error)
    }
    return outcome
  }

  function deliver(question: Question) {
    const running = underWay.get(question.id)
    if (running) return running
    const sending = send(question).finally(() => underWay.delete(question.id))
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

  return { deliver, deliverAll }
}
