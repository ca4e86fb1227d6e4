import { config } from './config'
import { emit } from './events'
import { store } from './store'

let connection: WebSocket | undefined

/** The one connection over which the server pushes notices. */
export const socket = {
  /** Connects unless a connection stands or is being made; true when it had to. */
  init(path: string) {
    if (connection || !config.apiUrl || !store.userid) return false
    const root = config.apiUrl.replace(/^http/, 'ws')
    const opened = new WebSocket(`${root}/${path}/${encodeURIComponent(store.userid)}_app`)
    connection = opened
    opened.onmessage = ({ data }) => receive(data)
    opened.onclose = () => {
      if (connection === opened) connection = undefined
    }
    return true
  },

  closeSocket() {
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
