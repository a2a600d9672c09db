import { useAuthStore } from './auth'
import { logout } from './logout'

/** Ends the session on this device and loads the application anew, at its sign-in page. */
export async function signOut() {
  await logout().catch(() => undefined)
  // Also when the server did not hear of it: the next page must not be signed in again.
  useAuthStore().clearSession()
  // Without a network the browser's own page would take the application's place.
  if (navigator.onLine) location.assign('/')
}
