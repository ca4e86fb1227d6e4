import { onUnmounted, watch, type Ref } from 'vue'
import { settle } from './settle'

/** Some browsers hand the phone's back gesture to a CloseWatcher, also where no page lies beneath. */
declare class CloseWatcher {
  onclose: (() => void) | null
  destroy(): void
}

/** What closes the open sheets and dialogs, the last one on top. */
const overlays: Array<() => void> = []

/** The way back closes what `show` opens before it leaves the page. */
export function useBackCloses(show: Ref<boolean>) {
  let gesture: CloseWatcher | undefined

  function close() {
    show.value = false
  }

  function listen() {
    if (!('CloseWatcher' in window)) return
    gesture = new CloseWatcher()
    gesture.onclose = () => {
      close()
      if (show.value) listen()
    }
  }

  function forget() {
    gesture?.destroy()
    gesture = undefined
    const index = overlays.indexOf(close)
    if (index < 0) return
    overlays.splice(index, 1)
    settle()
  }

  watch(
    show,
    (shown) => {
      if (!shown) return forget()
      overlays.push(close)
      settle()
      listen()
    },
    { immediate: true },
  )
  onUnmounted(forget)
}

export const isOverlayOpen = () => overlays.length > 0

export function closeTopOverlay() {
  overlays.at(-1)?.()
}

export function closeOverlays() {
  for (const close of [...overlays].reverse()) close()
}
