/** The second tap of a gloved finger comes no later, and no further from the first. */
const latest = 1200
const reach = 40

/**
 * Pages and sheets come and go beneath a finger. Its slow second tap must not hit a submit that has come there,
 * nor what has come in place of one: it counts for nothing, and the one after it does.
 */
export function ignoreSlowTaps() {
  let last = { x: NaN, y: NaN, time: 0, submit: null as Element | null }
  const judge = (tap: PointerEvent) => {
    // Not every iPhone says what has tapped.
    const { clientX: x, clientY: y, timeStamp: time, pointerType = 'touch' } = tap
    const submit = (tap.target as Element).closest('.submit')
    const isSecond = time - last.time < latest && Math.hypot(x - last.x, y - last.y) < reach
    if (pointerType === 'touch' && isSecond && submit !== last.submit) {
      tap.preventDefault()
      tap.stopImmediatePropagation()
    } else last = { x, y, time, submit }
  }
  addEventListener('click', judge, true)
}
