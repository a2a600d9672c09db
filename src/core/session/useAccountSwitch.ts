import { useRouter } from 'vue-router'
import { addAccount, removeAccount, switchAccount } from './accountSwitch'
import { useAuthStore } from './auth'
import { roleHomeRoute } from './roles'

/** Changes who works on a shared device. Each change ends on the home page of the new person. */
export function useAccountSwitch() {
  const auth = useAuthStore()
  const router = useRouter()

  async function takeOver() {
    // Replies to the person before must not reach this one.
    auth.sessionReplaced()
    await auth.hydrateActiveVenue()
    await router.push(roleHomeRoute(auth.venueRole) ?? '/desk')
  }

  async function switchTo(userId: string) {
    if (userId === auth.userId) return
    await switchAccount(userId)
    // From here on everything counts as theirs, even if their account can't be read just now.
    const account = auth.accounts.find((listed) => listed.userId === userId)
    auth.setLoggedIn(userId)
    auth.userFirstName = account?.firstName ?? null
    auth.setActiveVenue(auth.activeVenueId, account?.venueRole ?? null)
    auth.setExtraRoles([])
    await takeOver()
  }

  async function addUser(email: string, password: string) {
    await addAccount({ email, password })
    await takeOver()
  }

  async function removeUser(userId: string) {
    const { loggedOut } = await removeAccount(userId)
    if (!loggedOut) return takeOver()
    auth.clearSession()
    await router.push('/')
  }

  return { switchTo, addUser, removeUser }
}
