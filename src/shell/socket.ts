import { config, settings } from './config'
import { emit } from './events'
import { store } from './store'

let connection: WebSocket | undefined

/** The one connection over which the server pushes notices to whoever is signed in. */
export const socket = {
  /** Opens the one connection. While config.js is still on its way, that is left to the start. */
  connect() {
    if (connection || settings() || !store.signedIn) return
    const root = config.apiUrl.replace(/^http/, 'ws')
    const opened = new WebSocket(`${root}/websocket/${encodeURIComponent(store.userid!)}_app`)
    connection = opened
    opened.onmessage = ({ data }) => receive(data)
    opened.onclose = () => {
      if (connection === opened) connection = undefined
    }
  },

  disconnect() {
    const closed = connection
    connection = undefined
    closed?.close()
  },
}

function receive(text: unknown) {
  try {
    const message: unknown = JSON.parse(String(text))
    if (typeof message === 'object' && message) emit('notice', message)
  } catch {
    // not a notice
  }
}
