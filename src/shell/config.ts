declare global {
  interface Window {
    /** Set by config.js beside index.html, which a plant edits without a build. */
    PLANT_SETTINGS?: Partial<PlantSettings>
  }
}

interface PlantSettings {
  /** The plant server's root, such as "http://10.0.0.5:9999"; empty: where the app was loaded from. */
  apiUrl: string
}

const apiUrl = (window.PLANT_SETTINGS?.apiUrl || location.origin).trim().replace(/\/+$/, '')

export const config = {
  apiUrl,
  staticDomainURL: `${apiUrl}/sys/common/static`,
}

export const networkTimeout = 60_000
