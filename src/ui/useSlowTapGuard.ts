import { onMounted, onUnmounted, type Ref } from 'vue'

/** The last tap, and what it hit. */
let tap = new MouseEvent('click')
addEventListener('click', (event) => (tap = event), true)

/** The second tap of a gloved finger comes no later, and no further from the first. */
const latest = 1200
const reach = 40

const lies = (thing: unknown, x: number, y: number) =>
  document.elementsFromPoint(x, y).includes(thing as Element)

function closeSpot(x: number, y: number) {
  const shield = document.createElement('span')
  const [left, top, size] = [x - reach, y - reach, 2 * reach].map((length) => `${length}px`)
  const place = { left, top, width: size, height: size }
  Object.assign(shield.style, { position: 'fixed', zIndex: '5000', ...place })
  document.body.append(shield)
  setTimeout(() => shield.remove(), latest)
}

/**
 * Pages and sheets come and go, and what a finger has tapped gives way to a button that signs or sends. Right
 * there that button takes no tap for longer than other things; anywhere else it does.
 */
export function useSlowTapGuard(button: Readonly<Ref<{ $el: HTMLElement } | null>>) {
  function hasComeBeneath({ clientX: x, clientY: y, target }: MouseEvent) {
    const { $el } = button.value!
    const { top, bottom } = $el.getBoundingClientRect()
    const nearest = Math.min(Math.max(y, top + 1), bottom - 1)
    // What is still there gets the second tap, too.
    return Math.abs(y - nearest) < reach && lies($el, x, nearest) && !lies(target, x, y)
  }

  let watch = 0
  const stop = () => clearInterval(watch)
  function guard() {
    stop()
    const end = performance.now() + latest
    watch = window.setInterval(() => {
      const { clientX, clientY } = tap
      if (hasComeBeneath(tap)) closeSpot(clientX, clientY)
      else if (performance.now() < end) return
      stop()
    }, 50)
  }
  onMounted(guard)
  addEventListener('click', guard)
  onUnmounted(() => {
    stop()
    removeEventListener('click', guard)
  })
}
