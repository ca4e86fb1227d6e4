/*
 * Builds a fresh plant, lets each subject register its paths on it and serves the result over
 * HTTP, together with the built app if there is one. Web sockets share the same server: an upgrade
 * request is tied to a person by its path, and what the plant pushes goes to that person's
 * sockets. The caller gets the plant, its address and the means to cut the sockets or stop
 * everything.
 */
import { existsSync } from 'node:fs'
import type { IncomingMessage, Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { Duplex } from 'node:stream'
import { serve } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import type { Context } from 'hono'
import { compress } from 'hono/compress'
import { WebSocketServer, type WebSocket } from 'ws'
import { account } from './account.ts'
import { announcements } from './announcements.ts'
import { dangers } from './dangers.ts'
import { directory } from './directory.ts'
import { emergency } from './emergency.ts'
import { exams } from './exams.ts'
import { files } from './files.ts'
import { parties } from './parties.ts'
import { monitoring } from './monitoring.ts'
import { patrol } from './patrol.ts'
import { permits } from './permits.ts'
import { Plant } from './plant.ts'
import { training } from './training.ts'

/** One entry a subject; each registers its own paths. */
const subjects: ((plant: Plant) => void)[] = [
  account,
  files,
  directory,
  announcements,
  dangers,
  emergency,
  parties,
  patrol,
  exams,
  permits,
  training,
  monitoring,
]

export interface StartedPlant {
  plant: Plant
  url: string
  /** Cuts every phone's web socket. */
  hangUp(): void
  close(): Promise<void>
}

/**
 * Code comes from the app's own address alone, and the one script that stands in index.html; data come
 * from wherever config.js and the plant's records say.
 */
export const appPolicy = [
  'default-src http: https: ws: wss: data: blob:',
  "script-src 'self' 'wasm-unsafe-eval' 'sha256-bWxLJ8TbMX4nNcdLWbc73iGyztFYuPT9pTpMcz+C1AY='",
  "worker-src 'self'",
  "style-src 'self' 'unsafe-inline'",
  "object-src 'none'",
  "base-uri 'none'",
  "form-action 'self'",
  "frame-ancestors 'self'",
].join('; ')

/** Phones keep the parts of the app, whose names change with what is in them. */
function addHeaders(path: string, { header }: Context) {
  // Matches either kind of slash, as the path is that of a file on disk.
  if (/[\\/]assets[\\/]/.test(path)) header('Cache-Control', 'max-age=31536000, immutable')
  if (path.endsWith('.html')) header('Content-Security-Policy', appPolicy)
}

/** Starts a fresh plant; port 0 takes any free one. */
export async function startPlant(
  options: { port?: number; host?: string; dist?: string } = {},
): Promise<StartedPlant> {
  const { port = 0, host = '127.0.0.1', dist = 'dist' } = options
  const plant = new Plant()
  // Hono runs handlers in the order of registration, so compression has to be in place before the
  // paths it should cover.
  plant.app.use(compress())
  for (const subject of subjects) subject(plant)
  // Comes last because `*` matches every GET; the subjects' own paths must be met first. Without
  // the folder only those paths are served.
  if (existsSync(dist)) plant.app.get('*', serveStatic({ root: dist, onFound: addHeaders }))

  const server = await new Promise<Server>((resolve, reject) => {
    const starting = serve({ fetch: plant.app.fetch, port, hostname: host }, () => {
      starting.off('error', reject)
      resolve(starting)
    }) as Server
    // Turns a failed start, such as a port in use, into a rejection. Once the server listens, the
    // handler is taken off again.
    starting.once('error', reject)
  })
  const sockets = answerSockets(server, plant)
  // With port 0 the real port is known only now.
  const address = server.address() as AddressInfo
  return {
    plant,
    url: `http://${host === '127.0.0.1' || host === '0.0.0.0' ? 'localhost' : host}:${address.port}`,
    hangUp: sockets.hangUp,
    async close() {
      // Web sockets go first, since `closeAllConnections` does not reach upgraded connections.
      // `server.close` then stops new ones, and its promise resolves when the rest are gone.
      sockets.close()
      const closed = new Promise((resolve) => server.close(resolve))
      server.closeAllConnections()
      await closed
    },
  }
}

/** The notices of /websocket/{user id}_app. */
function answerSockets(server: Server, plant: Plant) {
  const sockets = new WebSocketServer({ noServer: true, maxPayload: 64 * 1024 })
  const owners = new Map<WebSocket, string>()

  server.on('upgrade', (request: IncomingMessage, stream: Duplex, head: Buffer) => {
    // `/websocket/1002_app` gives `1002`. Any other form gives undefined, which equals no person's
    // id and ends in the 404.
    const userId = /^\/websocket\/(\w+)_app$/.exec(request.url ?? '')?.[1]
    if (!plant.people.some((one) => one.id === userId)) {
      stream.end('HTTP/1.1 404 Not Found\r\nConnection: close\r\n\r\n')
      return
    }
    sockets.handleUpgrade(request, stream, head, (socket) => {
      owners.set(socket, userId!)
      // Keeps `owners` to live sockets, also after `hangUp`, whose `terminate` leads here too.
      socket.on('close', () => owners.delete(socket))
      socket.on('error', () => socket.terminate())
    })
  })

  const stop = plant.onPush((userId, cmd) => {
    // A person with several phones has several entries, and each one gets the notice.
    for (const [socket, owner] of owners) if (owner === userId) socket.send(JSON.stringify({ cmd }))
  })

  function hangUp() {
    for (const socket of owners.keys()) socket.terminate()
  }

  return {
    hangUp,
    close() {
      // Unsubscribes first, so that no later push goes to a socket that is being cut.
      stop()
      hangUp()
      sockets.close()
    },
  }
}
