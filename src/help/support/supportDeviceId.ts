const storageKey = 'morenta.supportDevice'

/** Tells this tab apart from the same person's others, for the consultant who follows them. */
export function supportDeviceId(): string {
  const random = Math.random().toString(36).slice(2, 12)
  try {
    const id = sessionStorage.getItem(storageKey) ?? random + Date.now().toString(36)
    sessionStorage.setItem(storageKey, id)
    return id
  } catch {
    // A browser may bar its storage.
    return random
  }
}
