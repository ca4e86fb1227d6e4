/*
 * Emits the same event before and after a component is unmounted: ending its scope must take its
 * listener out, so one is counted.
 */
import { expect, it } from 'vitest'
import { createApp } from 'vue'
import { emit, useEvent } from './events'

it('a component hears of a change as long as it lives', () => {
  let heard = 0
  const component = createApp({
    setup() {
      useEvent('dangers', () => heard++)
      return () => undefined
    },
  })
  component.mount(document.createElement('div'))
  emit('dangers')
  component.unmount()
  emit('dangers')
  expect(heard).toBe(1)
})
