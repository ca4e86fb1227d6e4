/*
 * Walks the submit state machine through whole ways from a tap to rest, then looks at what it
 * remembers of the last try. Each step names the work that is expected and the outcome it is
 * given, so a way fails at the first wrong turn.
 */
import { expect, test } from 'vitest'
import { next, type LastTry, type Outcome, type SubmitState } from './submitState'

type Known = LastTry['state']

/** The works from a tap until the form rests, each with its outcome; then what is known. */
test.each<[from: Known, way: string, to: Known]>([
  ['open', 'check:stopped', 'open'],
  ['open', 'check:fine prepare:stopped', 'open'],
  ['open', 'check:fine prepare:prepared send:refused', 'open'],
  ['open', 'check:fine prepare:prepared send:stopped', 'unanswered'],
  ['open', 'check:fine prepare:prepared send:arrived follow:stopped', 'taken'],
  ['open', 'check:fine prepare:prepared send:arrived follow:followed compare:stopped', 'taken'],
  [
    'open',
    'check:fine prepare:prepared send:arrived follow:followed compare:settled end:stopped',
    'finished',
  ],
  ['unanswered', 'look:arrived follow:followed compare:settled end:stopped', 'finished'],
  ['unanswered', 'look:unseen check:stopped', 'unanswered'],
  ['unanswered', 'look:unseen check:fine ask:stopped', 'unanswered'],
  ['unanswered', 'look:unseen check:fine ask:arrived follow:stopped', 'taken'],
  ['unanswered', 'look:unseen check:fine ask:agreed prepare:prepared send:refused', 'unanswered'],
  ['taken', 'follow:followed compare:settled end:stopped', 'finished'],
  ['taken', 'follow:followed compare:another check:fine prepare:prepared send:refused', 'taken'],
  [
    'taken',
    'follow:followed compare:another check:fine prepare:prepared send:stopped',
    'unanswered',
  ],
  ['finished', 'check:fine prepare:prepared send:refused', 'finished'],
])('a form whose last try is %s: %s', (from, way, to) => {
  let now: SubmitState = next({ lastTry: { state: from, sent: '' } }, 'tapped')
  for (const step of way.split(' ')) {
    const [work, outcome] = step.split(':')
    // The work is compared before its outcome goes in, because `next` does not itself check that
    // the two belong together.
    expect(now.work).toBe(work)
    now = next(now, outcome as Outcome)
  }
  expect(now.work).toBeUndefined()
  expect(now.lastTry.state).toBe(to)
})

test('it is known which entries the last try sent, and whether they were a further record', () => {
  const known = (state: Known, sent: string, isFurther?: boolean) => ({
    lastTry: { state, sent, isFurther },
  })
  // The try counts as unanswered before it is sent, so a refresh in the middle of sending cannot
  // make it look open. It is a further record because the one before was taken.
  const sending = next(known('taken', '滴漏'), 'prepared', '喷出')
  expect(sending).toMatchObject(known('unanswered', '喷出', true))
  // A refusal brings back `earlier` whole, with its old entries.
  expect(next(sending, 'refused')).toEqual(known('taken', '滴漏'))
  // The entries given with the arrival replace the ones remembered.
  expect(next(known('unanswered', '滴漏'), 'arrived', '滴')).toMatchObject(known('taken', '滴'))
})
