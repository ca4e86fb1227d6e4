import { nextTick } from 'vue'

/** A field of several lines is as tall as its words. */
export const vGrows = (field: HTMLElement) =>
  nextTick(() => {
    const text = field.querySelector('textarea')!
    // A page that got shorter for a moment would move, and a tap on the way miss its button.
    field.style.height = `${field.offsetHeight}px`
    text.style.height = 'auto'
    if (text.scrollHeight) text.style.height = `${text.scrollHeight}px`
    field.style.height = ''
  })
