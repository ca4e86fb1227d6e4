/*
 * Feeds `useReached` made-up reports through a stubbed `IntersectionObserver` and checks that the
 * last entry of a batch decides.
 */
import { expect, it, vi } from 'vitest'
import { createApp, ref, type Ref } from 'vue'
import { useReached } from './useReached'

it('believes the newest report of several that come at once', () => {
  let report: (entries: object[]) => void
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(callback: typeof report) {
        report = callback
      }
      observe() {}
      disconnect() {}
    },
  )
  let reached: Ref<boolean>
  const app = createApp({ setup: () => ((reached = useReached(ref(null))), () => null) })
  app.mount(document.createElement('div'))

  const below = { isIntersecting: false, boundingClientRect: { top: 5215 } }
  const inView = { isIntersecting: true, boundingClientRect: { top: 300 } }
  report!([inView, below])
  expect(reached!.value).toBe(false)
  report!([below, inView])
  expect(reached!.value).toBe(true)
  // Out of view, but with a negative top: the user has scrolled past the element, and that still
  // counts as reached.
  report!([{ isIntersecting: false, boundingClientRect: { top: -900 } }])
  expect(reached!.value).toBe(true)
})
