/** Full screen for charts and films. Phones that have none (iPhones) answer false, and the page goes on as it is. */
export const fullScreen = {
  async enter(element: Element = document.documentElement): Promise<boolean> {
    try {
      await element.requestFullscreen({ navigationUI: 'hide' })
      return true
    } catch {
      return false
    }
  },

  async leave() {
    if (document.fullscreenElement) await document.exitFullscreen().catch(() => {})
  },
}
