/** What is known of a form's last try. It outlives a refresh. */
export interface LastTry {
  /**
   * - `open`: there was none, or the server refused it.
   * - `unanswered`: nobody knows what became of it. Nothing is ever sent again by itself.
   * - `taken`: the server holds it; what follows on it is still to be done.
   * - `finished`: all is done.
   */
  state: 'open' | 'unanswered' | 'taken' | 'finished'
  /** Its entries; before it, the form as it came. */
  sent: string
  /** The server holds an earlier record from the same form. */
  isFurther?: boolean
}

/**
 * - `look`: does the server hold the try whose answer got lost?
 * - `check`: the form, whose uploads must have ended
 * - `ask`: may it go out once more, though the lost one may have arrived?
 * - `prepare`, `send`: the requests; only the last one is the submit itself
 * - `follow`: what is to be written once the server holds it
 * - `compare`: has the user changed something since?
 * - `end`: he is told, and the page does what comes next
 */
export type Work = 'look' | 'check' | 'ask' | 'prepare' | 'send' | 'follow' | 'compare' | 'end'

/** How a work ends; `stopped` hands the form back to the user, until he taps again. */
export type Outcome =
  | 'unseen'
  | 'fine'
  | 'agreed'
  | 'prepared'
  | 'refused'
  | 'arrived'
  | 'followed'
  | 'another'
  | 'settled'
  | 'stopped'

export interface SubmitState {
  lastTry: LastTry
  /** What it does now; nothing while it rests. */
  work?: Work
  /** What was known before the try that is under way. */
  earlier?: LastTry
}

const firstWork = { open: 'check', unanswered: 'look', taken: 'follow', finished: 'check' } as const

/** Whether what goes out next is one more record, beside one that the server holds. */
export const isFurther = ({ state, isFurther }: LastTry) =>
  Boolean(isFurther) || state === 'taken' || state === 'finished'

/** The whole of a submit. With some outcomes come the entries that are sent, held or settled now. */
export function next(
  { lastTry, earlier = lastTry }: SubmitState,
  outcome: Outcome | 'tapped',
  entries = lastTry.sent,
): SubmitState {
  const learn = (state: LastTry['state']) => ({ ...lastTry, state, sent: entries })
  switch (outcome) {
    case 'tapped':
      return { lastTry, work: firstWork[lastTry.state] }
    case 'unseen':
    case 'another':
      return { lastTry, work: 'check' }
    case 'fine':
      return { lastTry, work: lastTry.state === 'unanswered' ? 'ask' : 'prepare' }
    case 'agreed':
      return { lastTry, work: 'prepare' }
    case 'prepared':
      return {
        lastTry: { ...learn('unanswered'), isFurther: isFurther(lastTry) },
        work: 'send',
        earlier: lastTry,
      }
    case 'refused':
      return { lastTry: earlier }
    case 'arrived':
      return { lastTry: learn('taken'), work: 'follow' }
    case 'followed':
      return { lastTry, work: 'compare' }
    case 'settled':
      return { lastTry: learn('finished'), work: 'end' }
    case 'stopped':
      return { lastTry }
  }
}
