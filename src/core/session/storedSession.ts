/*
 * Keeps the session between page loads through deviceStorage, together with a flag for a sign-out
 * that the server has not heard of. While that flag stands, reading the session yields nobody,
 * whatever user is stored. Ids and roles are checked on reading, and a value that fails is treated
 * as missing.
 */
import { readStored, writeStored } from '../deviceStorage'
import { isVenueRole, type VenueRole } from './roles'

const uuid = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i

export function storeText(key: string, value: string | null | undefined) {
  writeStored(key, value || null)
}

function readUuid(key: string): string | null {
  const value = readStored(key)
  return value && uuid.test(value) ? value : null
}

/** The session as the page before this one left it. */
export function readStoredSession() {
  // An owed sign-out outweighs a stored user, and the next line then clears that user too, so
  // lifting the flag later doesn't bring the person back.
  const userId = readStored('logged') === 'true' && !isSignOutOwed() ? readUuid('userID') : null
  if (!userId) storeUser(null)
  const role = readStored('venueRole')
  return {
    userId,
    isLoggedIn: userId !== null,
    activeVenueId: readUuid('activeVenueId'),
    venueRole: isVenueRole(role) ? role : null,
    extraRoles: (readStored('venueExtraRoles') ?? '').split(',').filter(isVenueRole),
  }
}

export function readStoredLanguages() {
  return {
    language: readStored('language'),
    country: readStored('country'),
    deviceLang: readStored('deviceLang'),
    contentLang: readStored('contentLang'),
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
 * Read back by splitting at the commas and dropping unknown names: 'bar,cook' gives only 'bar'.
 */
export function storeExtraRoles(roles: readonly VenueRole[]) {
  storeText('venueExtraRoles', roles.join(','))
}

const owedKey = 'signOutOwed'

/** Somebody signed out while the server couldn't be told: it still takes this browser for them. */
export function isSignOutOwed(): boolean {
  return readStored(owedKey) === 'true'
}

export function storeSignOutOwed(isOwed: boolean) {
  storeText(owedKey, isOwed ? 'true' : null)
}
