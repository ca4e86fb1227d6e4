import { atMost } from './atMost'

declare global {
  interface Window {
    /** Set by config.js beside index.html, which a plant edits without a build. */
    PLANT_SETTINGS?: Partial<PlantSettings>
  }
}

interface PlantSettings {
  /** The plant server's root, such as "http://10.0.0.5:9999"; empty: where the app was loaded from. */
  apiUrl: string
  /** The film that a plant's camera sends, at an address that browsers play (http or https). */
  cameraStream: string
}

export const config = {
  get apiUrl() {
    const server = String(window.PLANT_SETTINGS?.apiUrl || location.origin).trim()
    // People write "10.0.0.5:9999" too.
    const isWhole = /^(https?:\/)?\//i.test(server)
    return (isWhole ? server : `${location.protocol}//${server}`).replace(/\/+$/, '')
  },
  get staticDomainURL() {
    return `${config.apiUrl}/sys/common/static`
  },
  get cameraStream() {
    return window.PLANT_SETTINGS?.cameraStream
  },
}

export const networkTimeout = 60_000

let arrival: Promise<unknown> | undefined

/**
 * While config.js is still on its way: requests and most pages wait for it. Home and the sign-in page are
 * drawn meanwhile.
 */
export const settings = () => arrival

export async function fetchSettings() {
  const script = document.createElement('script')
  script.src = 'config.js'
  const ended = new Promise((resolve) => (script.onload = script.onerror = resolve))
  document.head.append(script)
  await (arrival = atMost(networkTimeout, ended))
  arrival = undefined
}
