import { clear, createStore, del, get, set } from 'idb-keyval'

interface Sealed {
  iv: Uint8Array<ArrayBuffer>
  data: ArrayBuffer
}

const keyName = 'key'

/**
 * Keeps secrets on this phone, encrypted under a key that no script can read out of the browser.
 * Browsers give such a key only to pages that come over https or from the same machine: elsewhere
 * `available` is false, nothing is kept and nothing is found.
 */
export const secureStore = {
  available: Boolean(
    globalThis.isSecureContext && globalThis.crypto?.subtle && globalThis.indexedDB,
  ),

  async get(name: string): Promise<string | undefined> {
    return attempt(async () => {
      const sealed = await get<Sealed>(entry(name), place())
      const key = await get<CryptoKey>(keyName, place())
      if (!sealed || !key) return undefined
      const plain = await crypto.subtle.decrypt(
        { name: 'AES-GCM', iv: sealed.iv },
        key,
        sealed.data,
      )
      return new TextDecoder().decode(plain)
    })
  },

  /** True when the secret is kept. */
  async set(name: string, secret: string): Promise<boolean> {
    const kept = await attempt(async () => {
      const key = (await get<CryptoKey>(keyName, place())) ?? (await newKey())
      const iv = crypto.getRandomValues(new Uint8Array(12))
      const plain = new TextEncoder().encode(secret)
      const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, plain)
      await set(entry(name), { iv, data } satisfies Sealed, place())
      return true
    })
    return kept ?? false
  },

  async remove(name: string) {
    await attempt(() => del(entry(name), place()))
  },

  async clear() {
    await attempt(() => clear(place()))
  },
}

const entry = (name: string) => `secret.${name}`

let opened: ReturnType<typeof createStore> | undefined
const place = () => (opened ??= createStore('secure-store', 'secrets'))

async function newKey() {
  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
    'encrypt',
    'decrypt',
  ])
  await set(keyName, key, place())
  return key
}

/** A browser that refuses, a full disk or a damaged entry: as if nothing were kept. */
async function attempt<T>(action: () => Promise<T>): Promise<T | undefined> {
  if (!secureStore.available) return undefined
  try {
    return await action()
  } catch {
    return undefined
  }
}
