import { nextTick } from 'vue'
import { isOverlayOpen } from '@/shell/overlays'
import { settle } from '@/shell/settle'

/** When something above the screen grows, every browser but Safari holds what is on the screen. */
const isHeldAnyway = CSS.supports('overflow-anchor', 'auto')

/** The element that scrolls `part`: its page, or the tab above the bar. */
const scrollerOf = (part: HTMLElement) => part.closest<HTMLElement>('.tab-content, main')!

/** Called before the page around it changes: `held` stays where it is on the screen. */
export async function holdStill(held: HTMLElement) {
  const page = scrollerOf(held)
  const before = held.getBoundingClientRect().top
  await nextTick()
  // By then new fields are as tall as their words.
  await nextTick()
  const moved = held.isConnected && held.getBoundingClientRect().top - before
  if (moved) page.scrollTop += moved
}

/**
 * Called before the page around `changing` grows there: what lies in the middle of the screen stays, and what
 * moves in sight takes no taps for a moment.
 */
export function holdPlace(changing: HTMLElement) {
  const { top, bottom } = changing.getBoundingClientRect()
  const isCovered = isOverlayOpen() || changing.closest('[inert]')
  if (bottom > 0 && top < innerHeight && !isCovered) settle()
  const page = scrollerOf(changing)
  if (isHeldAnyway || !page.scrollTop) return
  const middle = document.elementsFromPoint(innerWidth / 2, innerHeight / 2)
  const held = middle.find((element) => element !== page && page.contains(element))
  if (held instanceof HTMLElement) void holdStill(held)
}
