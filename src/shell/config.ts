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

const server = String(window.PLANT_SETTINGS?.apiUrl || location.origin).trim()
/** People write "10.0.0.5:9999" too. */
const isWhole = /^(https?:\/)?\//i.test(server)
const apiUrl = (isWhole ? server : `${location.protocol}//${server}`).replace(/\/+$/, '')

export const config = {
  apiUrl,
  staticDomainURL: `${apiUrl}/sys/common/static`,
  cameraStream: window.PLANT_SETTINGS?.cameraStream,
}

export const networkTimeout = 60_000
