import { createApp } from 'vue'
import { loadPart } from '@/shell/loadPart'

/** Shows pictures full screen, starting at one of them; a tap, the close button or the back gesture ends it. */
export async function previewImages(urls: string[], index = 0): Promise<void> {
  if (!urls.length) return
  const part = await loadPart(import('./ImagePreview.vue'))
  if (!part) return
  const place = document.body.appendChild(document.createElement('div'))
  const preview = createApp(part.default, {
    urls,
    index,
    onClosed() {
      preview.unmount()
      place.remove()
    },
  })
  preview.mount(place)
}
