/*
 * Sends clicks through the one listener that `ignoreSlowTaps` adds, and asks whether the target's
 * own handler ran. The listener remembers the last tap that counted, so `now` keeps growing from
 * case to case.
 */
import { beforeAll, expect, test } from 'vitest'
import { ignoreSlowTaps } from './slowTaps'

beforeAll(ignoreSlowTaps)

let now = 0
/** Taps `target` so much later; gives whether that counts. */
function tap(target: string, after: number, { x = 0, type = 'touch' } = {}) {
  const event = new PointerEvent('click', { bubbles: true, clientX: x, pointerType: type })
  Object.defineProperty(event, 'timeStamp', { value: (now += after) })
  let counts = false
  const button = document.getElementById(target)!
  button.onclick = () => (counts = true)
  // Comes from the child, so the listener has to climb to `.submit` and can stop the event before
  // it reaches the button.
  button.firstElementChild!.dispatchEvent(event)
  return counts
}

test.each([
  ['a submit that has come there', 'row', 'send', {}, false],
  ['what has come in place of a submit', 'send', 'row', {}, false],
  ['another submit', 'send', 'sign', {}, false],
  ['the same submit', 'send', 'send', {}, true],
  ['another row', 'row', 'other', {}, true],
  ['a submit elsewhere', 'row', 'send', { x: 50 }, true],
  ['a submit, by the mouse', 'row', 'send', { type: 'mouse' }, true],
  ['a submit, by a key', 'row', 'send', { type: '' }, true],
])('a slow second tap on %s', (_, first, second, how, counts) => {
  document.body.innerHTML = ['row', 'other', 'send', 'sign']
    .map((id) => `<p id="${id}" class="${id.startsWith('s') ? 'submit' : ''}"><b></b></p>`)
    .join('')
  expect(tap(first, 5000)).toBe(true)
  // 700 is within the limit of 1200. A dropped tap is not remembered, so the next one lies 1400
  // from the first and counts.
  expect(tap(second, 700, how)).toBe(counts)
  // Whoever goes on tapping is heard.
  expect(tap(second, 700)).toBe(true)
})
