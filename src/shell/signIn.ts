import { secureStore } from '@/platform/secureStore'
import { emit } from './events'
import { onSignInExpired } from './http'
import { back, bringBackUnsent, open, restart } from './navigation'
import { stack } from './openPages'
import { closeOverlays } from './overlays'
import { holdsAnything, ownsPages } from './pageHistory'
import { socket } from './socket'
import { storage } from './storage'
import { store } from './store'
import { tip } from './tip'

/**
 * A sign-in begins with `store.mLogin` and ends in one of two ways: the person signs out, and this phone
 * forgets him; or the server no longer knows it, and he may go on where he was.
 */

/** Goes on after signing in: with the pages that wait for this very person, else from the start. */
export function resume() {
  // In another tab somebody else may have signed in.
  socket.disconnect()
  socket.connect()
  if (!stack.at(-1)?.beneath || !ownsPages()) return restart()
  emit('signedIn')
  return back()
}

/** The person leaves. His remembered name and password go too. */
export async function signOut() {
  socket.disconnect()
  void store.Logout()
  storage.clear()
  await secureStore.clear()
}

/**
 * Pages that hold something unsent wait beneath the sign-in page for the same person; otherwise all begins
 * again.
 */
export async function expire() {
  socket.disconnect()
  const answered = store.Logout()
  await bringBackUnsent()
  // Above a form the sign-in page comes at once: a refresh before it would put it in the form's place.
  if (!holdsAnything()) await answered
  if (!holdsAnything()) return restart('signIn')
  if (asksToSignIn()) return
  closeOverlays()
  void open('signIn')
}

const asksToSignIn = () => stack.at(-1)?.name === 'signIn'

export function watchSignIn() {
  onSignInExpired(async () => {
    // The sign-in page is open already: the pages beneath it need no second notice.
    if (!asksToSignIn()) await tip.only('登录已过期', expire)
  })
  // Somebody has signed in in another tab: what others left here would be sent in his name.
  window.addEventListener('storage', () => {
    if (store.signedIn && (asksToSignIn() || !ownsPages())) void resume()
  })
}
