/**
 * What this device remembers. A browser may bar its storage, and a full one takes nothing more: a
 * choice then lasts as long as the page, and the work goes on.
 */
export function readStored(key: string): string | null {
  try {
    return localStorage.getItem(key)
  } catch {
    return null
  }
}

/** Null takes away what was stored. */
export function writeStored(key: string, value: string | null) {
  try {
    if (value === null) localStorage.removeItem(key)
    else localStorage.setItem(key, value)
  } catch {
    // The page itself still knows.
  }
}

export function readStoredFlag(key: string, byDefault: boolean): boolean {
  const stored = readStored(key)
  return stored === null ? byDefault : stored === '1'
}

export function writeStoredFlag(key: string, on: boolean) {
  writeStored(key, on ? '1' : '0')
}
