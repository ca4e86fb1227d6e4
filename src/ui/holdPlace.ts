import { nextTick } from 'vue'

/** Safari alone lets what comes late above the screen push away what stands there. */
const isHeldAnyway = CSS.supports('overflow-anchor', 'auto')

/** Called before `page` changes: what lies in the middle of the screen stays there. */
export async function holdPlace(page: HTMLElement) {
  const scroller = page.closest('main')
  if (isHeldAnyway || !scroller?.scrollTop) return
  const middle = document.elementsFromPoint(innerWidth / 2, innerHeight / 2)
  const held = middle.find((element) => page.contains(element))
  const before = held?.getBoundingClientRect().top
  await nextTick()
  if (held?.isConnected) scroller.scrollTop += held.getBoundingClientRect().top - before!
}
