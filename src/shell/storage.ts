const memory = new Map<string, string>()

/** Local storage that survives rubbish, a full disk and a browser that refuses it. */
export const storage = {
  get<T>(key: string): T | undefined {
    const text = read(key)
    if (text === null || text === undefined) return undefined
    try {
      return JSON.parse(text) as T
    } catch {
      return undefined
    }
  },

  /** Whether it will still be there at the next start. */
  set(key: string, value: unknown) {
    const text = JSON.stringify(value)
    // On a full disk the former value must not come back at the next start.
    storage.remove(key)
    try {
      localStorage.setItem(key, text)
      return true
    } catch {
      memory.set(key, text)
      return false
    }
  },

  remove(key: string) {
    memory.delete(key)
    try {
      localStorage.removeItem(key)
    } catch {
      // nothing was stored there
    }
  },

  clear() {
    memory.clear()
    try {
      localStorage.clear()
    } catch {
      // nothing was stored there
    }
  },
}

function read(key: string) {
  if (memory.has(key)) return memory.get(key)
  try {
    return localStorage.getItem(key)
  } catch {
    return undefined
  }
}
