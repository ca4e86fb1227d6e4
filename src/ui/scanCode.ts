import { showOnTop } from './showOnTop'

/**
 * Scans a code of any type and gives its text as it stands; nothing when the user gives up.
 * Live camera where the browser allows it, else a photo of the code or a picture from the album.
 */
export const scanCode = () => showOnTop(() => import('./CodeScanner.vue'))
