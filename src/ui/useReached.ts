import { onUnmounted, ref, watch, type Ref } from 'vue'

/** Whether the user has come down to an element of his page; the last `covered` pixels of the screen don't count. */
export function useReached(element: Readonly<Ref<Element | null>>, covered = 0) {
  const reached = ref(false)
  const observer = new IntersectionObserver(
    (entries) => {
      const entry = entries.at(-1)
      if (entry) reached.value = entry.isIntersecting || entry.boundingClientRect.top < 0
    },
    { rootMargin: `0px 0px -${covered}px` },
  )
  watch(element, (present) => {
    observer.disconnect()
    if (present) observer.observe(present)
  })
  onUnmounted(() => observer.disconnect())
  return reached
}

/** Leads down a page, from one of its stops to the next, and to `end` after them. */
export function leadDown(end: Element | null | undefined, stops: Iterable<Element> = []) {
  const below = [...stops].find((stop) => stop.getBoundingClientRect().top > innerHeight / 3)
  ;(below ?? end)?.scrollIntoView({ behavior: 'smooth', block: 'start' })
}
