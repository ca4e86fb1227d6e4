import { config } from './config'
import { emit } from './events'
import { store } from './store'

const firstPause = 1000
const longestPause = 60_000

let connection: WebSocket | undefined
let pause = firstPause
let next = 0

/** The one connection over which the server pushes notices. Lost, it comes back by itself while somebody is signed in. */
export const socket = {
  /** Connects for whoever is signed in now, in place of a former connection. */
  connect() {
    socket.disconnect()
    open()
  },

  disconnect() {
    clearTimeout(next)
    pause = firstPause
    const closed = connection
    connection = undefined
    closed?.close()
  },
}

function open(again = false) {
  if (!store.signedIn) return
  const root = config.apiUrl.replace(/^http/, 'ws')
  const opened = new WebSocket(`${root}/websocket/${encodeURIComponent(store.userid!)}_app`)
  const begun = Date.now()
  connection = opened
  opened.onopen = () => {
    // What was pushed while no connection stood was never heard.
    if (again) emit('notice', { cmd: 'user' })
  }
  opened.onmessage = ({ data }) => receive(data)
  opened.onclose = () => {
    if (connection !== opened) return
    if (Date.now() - begun > longestPause) pause = firstPause
    next = window.setTimeout(open, pause, true)
    pause = Math.min(2 * pause, longestPause)
  }
}

function receive(text: unknown) {
  try {
    const message: unknown = JSON.parse(String(text))
    if (typeof message === 'object' && message) emit('notice', message)
  } catch {
    // not a notice
  }
}
