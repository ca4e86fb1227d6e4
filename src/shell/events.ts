import { onScopeDispose } from 'vue'

/** What one page tells the others. */
interface AppEvents {
  /** The user has signed in again, and goes on where he was. */
  signedIn: void
  /** The server pushed a notice over the web socket. */
  notice: { cmd?: string }
  /** A permit or one of its tasks has changed. */
  permits: void
  /** A hidden danger was reported, mended or accepted. */
  dangers: void
  /** A patrol was handed in. */
  patrols: void
  /** An emergency plan was carried out. */
  emergencies: void
  /** The server knows that the user has read an announcement. */
  announcements: void
  /** The user has changed what stands about himself. */
  profile: void
}

/** Events after which pages load their records anew. */
export type Change = 'permits' | 'dangers' | 'patrols' | 'emergencies' | 'profile'

type Listener = (payload: never) => void

const listeners = new Map<keyof AppEvents, Set<Listener>>()

export function emit<Name extends keyof AppEvents>(
  name: Name,
  ...[payload]: AppEvents[Name] extends void ? [] : [AppEvents[Name]]
) {
  listeners.get(name)?.forEach((listener) => listener(payload as never))
}

/** Listens as long as the calling component lives. */
export function useEvent<Name extends keyof AppEvents>(
  name: Name,
  listener: (payload: AppEvents[Name]) => void,
) {
  const all = listeners.get(name) ?? new Set()
  listeners.set(name, all.add(listener))
  onScopeDispose(() => all.delete(listener), true)
}
