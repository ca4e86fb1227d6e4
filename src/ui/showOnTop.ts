import { createApp, type Component } from 'vue'
import TopLayer from './TopLayer.vue'

/**
 * Shows a part above all pages and gives what it ends with (`done`). While its code is on the way, the
 * user can leave it, but not ask for it twice or go on beneath it.
 */
export function showOnTop(
  load: () => Promise<{ default: Component }>,
  props: object = {},
): Promise<string | undefined> {
  return new Promise((resolve) => {
    const place = document.body.appendChild(document.createElement('div'))
    const layer = createApp(TopLayer, {
      ...props,
      load,
      onDone(answer?: string) {
        layer.unmount()
        place.remove()
        resolve(answer)
      },
    })
    layer.mount(place)
  })
}
