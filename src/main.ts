import '@/ui/theme.css'
import { createApp } from 'vue'
import App from './App.vue'
import { emit } from './shell/events'
import { onSignInExpired } from './shell/http'
import { askToSignIn, stack, startNavigation } from './shell/navigation'
import { socket } from './shell/socket'
import { store } from './shell/store'
import { tip } from './shell/tip'

onSignInExpired(() =>
  tip.only('登录已过期', async () => {
    socket.closeSocket()
    await store.Logout()
    await askToSignIn()
  }),
)

// A phone that wakes has lost the connection, often without knowing it, and what was pushed meanwhile.
document.addEventListener('visibilitychange', () => {
  if (document.hidden || !store.signedIn) return
  socket.closeSocket()
  socket.init('websocket')
  emit('notice', { cmd: 'user' })
})

startNavigation()
await stack[0]?.page?.view().catch(() => {})
createApp(App).mount('#app')
requestAnimationFrame(() => document.getElementById('start')?.remove())

// An iPhone shows which button is pressed only where somebody listens to touches.
document.body.addEventListener('touchstart', () => {}, { passive: true })

// The kit's wheels and swipes listen to fingers only; on a desktop the mouse plays one.
if (!('ontouchstart' in window)) void import('@vant/touch-emulator')
