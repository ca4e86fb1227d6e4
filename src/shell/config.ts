import { atMost } from './atMost'
import { storage } from './storage'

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

const settingsKey = 'PLANT_SETTINGS'
let arrival: Promise<unknown> | undefined

/** Ends when config.js has come; no request is sent before. */
export const settings = () => arrival

/** Keeps what config.js says: the next start goes by that until the file comes, and where it never does. */
export async function fetchSettings() {
  if (!window.PLANT_SETTINGS) {
    window.PLANT_SETTINGS = storage.get(settingsKey)
    // The page has asked for it already; this one waits for the same answer.
    const script = document.createElement('script')
    script.src = 'config.js'
    const ended = new Promise((resolve) => (script.onload = script.onerror = resolve))
    document.head.append(script)
    await (arrival = atMost(networkTimeout, ended))
    arrival = undefined
  }
  storage.set(settingsKey, window.PLANT_SETTINGS)
}
