import { saidNo } from '@/shell/http'

const longest = 20_000

/** On a weak network asks again until there is an answer, also a refusal, or until nobody wants one any more. */
export async function untilAnswered<Answer>(ask: () => Promise<Answer>, wanted = () => true) {
  for (let pause = 2500; wanted(); pause = Math.min(2 * pause, longest)) {
    try {
      return await ask()
    } catch (error) {
      if (saidNo(error)) return undefined
      await new Promise((resolve) => setTimeout(resolve, pause))
    }
  }
  return undefined
}
