import { useAuthStore } from '@/core/session/auth'

/**
 * What the owner has typed in a step and not stored yet. It is there again when they come back, also
 * after a reload, until the browser's tab is closed.
 */
export function setupDraft<Typed>(name: string) {
  const { userId, activeVenueId } = useAuthStore()
  const key = `setup ${name} ${userId} ${activeVenueId}`

  function read(): Typed | null {
    try {
      return JSON.parse(sessionStorage.getItem(key) ?? 'null') as Typed | null
    } catch {
      return null
    }
  }

  /** Null when nothing is left to store. */
  function write(typed: Typed | null) {
    try {
      if (typed === null) sessionStorage.removeItem(key)
      else sessionStorage.setItem(key, JSON.stringify(typed))
    } catch {
      // A browser that bars its storage keeps it as long as the page.
    }
  }

  return { read, write }
}
