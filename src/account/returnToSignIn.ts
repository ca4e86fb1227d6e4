import { signInPage } from '@/pages'
import { restart } from '@/shell/navigation'
import { socket } from '@/shell/socket'
import { store } from '@/shell/store'

/** Ends all that this phone knows of the user and begins again at the sign-in page. */
export async function returnToSignIn() {
  socket.closeSocket()
  await store.forgetAll()
  await restart(signInPage)
}
