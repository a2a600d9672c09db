import { vi } from 'vitest'

/** Gives a test in Node what the core needs of a browser's page. `vi.unstubAllGlobals` ends it. */
export function fakePage() {
  const page = new EventTarget()
  for (const name of ['addEventListener', 'removeEventListener', 'dispatchEvent'] as const) {
    // Bound, because these methods fail when called without their target.
    vi.stubGlobal(name, page[name].bind(page))
  }
  vi.stubGlobal('window', globalThis)
  vi.stubGlobal('top', globalThis)
  vi.stubGlobal('document', Object.assign(new EventTarget(), { hidden: false }))
  vi.stubGlobal('navigator', { onLine: true, userAgent: '', languages: ['pl-PL'] })
  vi.stubGlobal('localStorage', memoryStorage())
  vi.stubGlobal('sessionStorage', memoryStorage())
}

function memoryStorage(): Storage {
  const entries = new Map<string, string>()
  return {
    // A getter, so that the length follows the map.
    get length() {
      return entries.size
    },
    key: (index) => [...entries.keys()][index] ?? null,
    getItem: (key) => entries.get(key) ?? null,
    setItem: (key, value) => void entries.set(key, value),
    removeItem: (key) => void entries.delete(key),
    clear: () => entries.clear(),
  }
}
