import '@/ui/theme.css'
import { createApp } from 'vue'
import App from './App.vue'
import { fetchSettings, settings } from './shell/config'
import { emit } from './shell/events'
import { startNavigation } from './shell/navigation'
import { stack } from './shell/openPages'
import { watchSignIn } from './shell/signIn'
import { ignoreSlowTaps } from './shell/slowTaps'
import { socket } from './shell/socket'
import { store } from './shell/store'
import gonePicture from './ui/pictures/gone.svg'

// A phone that wakes has lost the connection, often without knowing it, and what was pushed meanwhile.
document.addEventListener('visibilitychange', () => {
  if (document.hidden || !store.signedIn) return
  socket.disconnect()
  socket.connect()
  emit('notice', { cmd: 'user' })
})

// A picture that is gone, or does not come without a network, leaves a quiet drawing of ours.
document.addEventListener(
  'error',
  ({ target }) => {
    if (target instanceof HTMLImageElement && !target.src.startsWith('data:'))
      target.src = gonePicture
  },
  true,
)

void fetchSettings().then(() => socket.connect())
ignoreSlowTaps()
startNavigation()
watchSignIn()
// Pages draw with the settings of the last start; at the first one they come beside the app.
await Promise.all([stack[0]?.page?.view().catch(() => {}), window.PLANT_SETTINGS ?? settings()])
createApp(App).mount('#app')
requestAnimationFrame(() => document.getElementById('start')?.remove())

// An iPhone shows which button is pressed only where somebody listens to touches.
document.body.addEventListener('touchstart', () => {}, { passive: true })

// The kit's wheels and swipes listen to fingers only; on a desktop the mouse plays one.
if (!('ontouchstart' in window)) void import('@vant/touch-emulator')
