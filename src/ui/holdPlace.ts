import { nextTick } from 'vue'

/** Safari alone lets what comes late above the screen push away what stands there. */
const isHeldAnyway = CSS.supports('overflow-anchor', 'auto')

/** Called before the page around `changing` grows there: what lies in the middle of the screen stays. */
export async function holdPlace(changing: HTMLElement) {
  const page = changing.closest('main')
  if (isHeldAnyway || !page?.scrollTop) return
  const middle = document.elementsFromPoint(innerWidth / 2, innerHeight / 2)
  const held = middle.find((element) => element !== page && page.contains(element))
  const before = held?.getBoundingClientRect().top
  await nextTick()
  if (held?.isConnected) page.scrollTop += held.getBoundingClientRect().top - before!
}
