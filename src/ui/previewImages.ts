import { showOnTop } from './showOnTop'

/** Shows pictures full screen; a tap, the close button or the back gesture ends it. */
export const previewImages = (urls: string[]) =>
  showOnTop(() => import('./ImagePreview.vue'), { urls })
