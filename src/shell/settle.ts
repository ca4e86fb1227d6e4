const moment = 250
/** A finger that rests longer does not tap any more. */
const longestTap = 1000

/**
 * The second tap of a gloved finger must not hit what has just come up or moved: for a moment it takes
 * no taps, nor while a finger rests there that came down too early. `place` is positioned; without one
 * the whole screen settles.
 */
export function settle(place: HTMLElement = document.body) {
  const shield = document.createElement('span')
  const position = place === document.body ? 'fixed' : 'absolute'
  Object.assign(shield.style, { position, inset: '0', zIndex: position === 'fixed' ? '5000' : '1' })
  let due = 0
  // Always by the clock: the finger may be lifted over something else, or outside the window.
  function liftAfter(time: number) {
    clearTimeout(due)
    due = window.setTimeout(() => shield.remove(), time)
  }
  liftAfter(moment)
  shield.onpointerdown = () => liftAfter(longestTap)
  // The tap itself comes after the finger has gone.
  shield.onpointerup = shield.onpointercancel = () => liftAfter(50)
  place.append(shield)
}
