import { nextTick } from 'vue'

/** A field of several lines is as tall as its words. */
export const vGrows = (field: HTMLElement) =>
  nextTick(() => {
    const text = field.querySelector('textarea')!
    const page = field.closest('main')
    const place = page?.scrollTop
    text.style.height = 'auto'
    if (text.scrollHeight) text.style.height = `${text.scrollHeight}px`
    // Safari moves a page that is too short for a moment, and a tap on the way misses its button.
    if (page && page.scrollTop !== place) page.scrollTop = place!
  })
