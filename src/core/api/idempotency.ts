/** A new key under which the server performs a write once, however often it is sent. */
export function newIdempotencyKey(): string {
  // Pages served over plain http in a venue's own network have no randomUUID.
  if (typeof globalThis.crypto?.randomUUID === 'function') return crypto.randomUUID()
  return `k${Date.now().toString(36)}${Math.random().toString(36).slice(2, 12)}`
}
