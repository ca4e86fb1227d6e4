import { nextTick } from 'vue'

/** Safari alone lets what comes late above the screen push away what stands there. */
const isHeldAnyway = CSS.supports('overflow-anchor', 'auto')

/** Called before the page around it changes: `held` stays where it is on the screen. */
export async function holdStill(held: HTMLElement) {
  const page = held.closest('main')!
  const before = held.getBoundingClientRect().top
  await nextTick()
  // By then new fields are as tall as their words.
  await nextTick()
  const moved = held.isConnected && held.getBoundingClientRect().top - before
  if (moved) page.scrollTop += moved
}

/** Called before the page around `changing` grows there: what lies in the middle of the screen stays. */
export function holdPlace(changing: HTMLElement) {
  const page = changing.closest('main')
  if (isHeldAnyway || !page?.scrollTop) return
  const middle = document.elementsFromPoint(innerWidth / 2, innerHeight / 2)
  const held = middle.find((element) => element !== page && page.contains(element))
  if (held instanceof HTMLElement) void holdStill(held)
}
