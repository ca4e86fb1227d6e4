import { createApp } from 'vue'

/** Shows pictures full screen, starting at one of them; a tap, the close button or the back gesture ends it. */
export async function previewImages(urls: string[], index = 0): Promise<void> {
  if (!urls.length) return
  const { default: ImagePreview } = await import('./ImagePreview.vue')
  const place = document.body.appendChild(document.createElement('div'))
  const preview = createApp(ImagePreview, {
    urls,
    index,
    onClosed() {
      preview.unmount()
      place.remove()
    },
  })
  preview.mount(place)
}
