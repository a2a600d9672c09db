/*
 * Writes the signed-in person, the venue and the roles to localStorage as text, and checks them
 * again on reading, since anything may stand there. Ids must look like a UUID and roles must be
 * known ones; what fails the check counts as absent.
 */
import { isVenueRole, type VenueRole } from './roles'

/** The copy of the session that a reloaded page starts from. */
const uuid = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i

export function storeText(key: string, value: string | null | undefined) {
  if (value) localStorage.setItem(key, value)
  else localStorage.removeItem(key)
}

export function readUuid(key: string): string | null {
  const value = localStorage.getItem(key)
  return value && uuid.test(value) ? value : null
}

/**
 * A person counts only if 'logged' is 'true' and the id is well formed. Otherwise both entries are
 * removed, so that no half of the pair stays behind.
 */
export function readStoredSession() {
  const userId = localStorage.getItem('logged') === 'true' ? readUuid('userID') : null
  if (!userId) storeUser(null)
  const role = localStorage.getItem('venueRole')
  return {
    userId,
    isLoggedIn: userId !== null,
    activeVenueId: readUuid('activeVenueId'),
    venueRole: isVenueRole(role) ? role : null,
    extraRoles: (localStorage.getItem('venueExtraRoles') ?? '').split(',').filter(isVenueRole),
  }
}

export function readStoredLanguages() {
  return {
    language: localStorage.getItem('language'),
    country: localStorage.getItem('country'),
    deviceLang: localStorage.getItem('deviceLang'),
    contentLang: localStorage.getItem('contentLang'),
  }
}

export function storeUser(userId: string | null) {
  storeText('userID', userId)
  storeText('logged', userId && 'true')
}

export function storeVenue(venueId: string | null, role: VenueRole | null) {
  storeText('activeVenueId', venueId)
  storeText('venueRole', role)
}

/**
 * An empty list joins to '', which removes the entry.
 */
export function storeExtraRoles(roles: readonly VenueRole[]) {
  storeText('venueExtraRoles', roles.join(','))
}
