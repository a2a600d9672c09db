/** A yes or no kept on this device; the default where there is none, or where storage is barred. */
export function readStoredFlag(key: string, byDefault: boolean): boolean {
  try {
    const stored = localStorage.getItem(key)
    return stored === null ? byDefault : stored === '1'
  } catch {
    return byDefault
  }
}

export function storeFlag(key: string, on: boolean) {
  try {
    localStorage.setItem(key, on ? '1' : '0')
  } catch {
    // The choice then holds until the page is closed.
  }
}
