import { createApp } from 'vue'
import { loadPart } from '@/shell/loadPart'

/**
 * Scans a code of any type and gives its text as it stands; nothing when the user gives up.
 * Live camera where the browser allows it, else a photo of the code or a picture from the album.
 */
export async function scanCode(): Promise<string | undefined> {
  const part = await loadPart(import('./CodeScanner.vue'))
  if (!part) return undefined
  return new Promise((resolve) => {
    const place = document.body.appendChild(document.createElement('div'))
    const scanner = createApp(part.default, {
      onDone(text?: string) {
        scanner.unmount()
        place.remove()
        resolve(text)
      },
    })
    scanner.mount(place)
  })
}
