const moment = 250

/**
 * The second tap of a gloved finger must not hit what has just come up or moved: for a moment it takes
 * no taps, nor while a finger rests there that came down too early. `place` is positioned; without one
 * the whole screen settles.
 */
export function settle(place: HTMLElement = document.body) {
  const shield = document.createElement('span')
  const position = place === document.body ? 'fixed' : 'absolute'
  Object.assign(shield.style, { position, inset: '0', zIndex: position === 'fixed' ? '5000' : '1' })
  const lift = () => shield.remove()
  const due = setTimeout(lift, moment)
  shield.onpointerdown = () => clearTimeout(due)
  // The tap itself comes after the finger has gone.
  shield.onpointerup = shield.onpointercancel = () => setTimeout(lift, 50)
  place.append(shield)
}
