/*
 * Registers a fixed account, accepts an owner's invitation and carries the login's answer into the
 * session stores.
 */
import { apiCall } from '@/core/api/client'
import { login, register } from '@/core/session/calls'
import { useTranslationsStore } from '@/core/i18n/translations'
import ownerLabels from '@/core/i18n/polish/owner.json'
import { useAuthStore } from '@/core/session/auth'
import { resetVenueChannels } from '@/core/session/channels'

/** Signs in the owner of a venue with nothing in it yet. */
export async function signInAsNewOwner() {
  const auth = useAuthStore()
  const person = { email: 'opening@demo.pl', password: 'morenta1' }
  await register({ ...person, firstName: 'Ola', gender: 'female' })
  await apiCall('/invite/new-owner/accept', { method: 'POST' })
  // Logging in follows the acceptance, because the venue and role are taken from this answer.
  const { user, activeVenueId, venueRole } = await login(person.email, person.password)
  auth.setLoggedIn(user.id)
  auth.setActiveVenue(activeVenueId, venueRole)
  // It gets no argument, so the user and venue have to be in the store before.
  await auth.hydrateActiveVenue()
  resetVenueChannels()
  useTranslationsStore().registerOwnerFallback(ownerLabels)
}
