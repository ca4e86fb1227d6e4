import { fullScreen } from './fullScreen'

// Left out of the DOM types, as not every browser has it.
type Lockable = ScreenOrientation & { lock?: (to: 'landscape' | 'portrait') => Promise<void> }

/**
 * Turns the screen. Browsers allow it only full screen, so turning goes there first; a phone that
 * refuses answers false, and the user turns it by hand.
 */
export const orientation = {
  async turn(to: 'landscape' | 'portrait'): Promise<boolean> {
    const screenOrientation = globalThis.screen?.orientation as Lockable | undefined
    if (!screenOrientation?.lock) return false
    const entered = !fullScreen.active && (await fullScreen.enter())
    try {
      await screenOrientation.lock(to)
      return true
    } catch {
      if (entered) await fullScreen.leave()
      return false
    }
  },

  /** Lets the phone turn freely again. */
  async release() {
    try {
      globalThis.screen?.orientation?.unlock()
    } catch {
      // it was not held
    }
    await fullScreen.leave()
  },
}
