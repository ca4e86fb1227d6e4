import { inject, provide, reactive, ref, type InjectionKey } from 'vue'
import type { BackTarget } from './requests'

/** How a task stands before anybody has touched it. */
export interface Undecided {
  /** "通过" or "驳回" is still to be chosen. */
  undecided?: boolean
  /** No comment is proposed. */
  wordless?: boolean
  /** Where it goes back to; the server is not asked. */
  backTo?: BackTarget
}

type Deciding = ReturnType<typeof startDeciding>
const decidingKey: InjectionKey<Deciding> = Symbol('deciding')

/** How far a task is decided, for its page and for what stands on its sheet. */
export function startDeciding({ undecided, wordless, backTo }: Undecided = {}) {
  const deciding = {
    passing: ref<boolean | undefined>(undecided ? undefined : true),
    comments: reactive(wordless ? { pass: '', reject: '' } : { pass: '同意', reject: '不同意' }),
    targets: ref(backTo ? [backTo] : []),
    /** What stands in the entry form that is open within the sheet; until it closes, nothing can be decided. */
    entry: ref<Record<string, string>>(),
  }
  provide(decidingKey, deciding)
  return deciding
}

/** Nothing where no task is handled. */
export const useDeciding = () => inject(decidingKey, undefined)
