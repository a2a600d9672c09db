import { useRouter } from 'vue-router'
import { outcomeUnknown } from '../api/errors'
import { addAccount, removeAccount, switchAccount } from './accountSwitch'
import { useAuthStore } from './auth'
import { roleHomeRoute } from './roles'

/** Changes who works on a shared device. Each change ends on the home page of the new person. */
export function useAccountSwitch() {
  const auth = useAuthStore()
  const router = useRouter()

  /**
   * Without an answer, somebody else may be at work by now: what is done here counts as theirs, and
   * the screen must name them.
   */
  async function settle<Reply>(change: () => Promise<Reply>): Promise<Reply | undefined> {
    const before = auth.userId
    try {
      return await change()
    } catch (error) {
      if (outcomeUnknown(error)) await auth.hydrateActiveVenue()
      if (auth.userId === before) throw error
      return undefined
    }
  }

  async function takeOver() {
    // Replies to the person before must not reach this one.
    auth.sessionReplaced()
    await auth.hydrateActiveVenue()
    await router.push(roleHomeRoute(auth.venueRole) ?? '/desk')
  }

  async function switchTo(userId: string) {
    if (userId === auth.userId) return
    await settle(() => switchAccount(userId))
    // From here on everything counts as theirs, even if their account can't be read just now.
    const account = auth.accounts.find((listed) => listed.userId === userId)
    auth.setLoggedIn(userId)
    auth.userFirstName = account?.firstName ?? null
    auth.setActiveVenue(auth.activeVenueId, account?.venueRole ?? null)
    auth.setExtraRoles([])
    await takeOver()
  }

  async function addUser(email: string, password: string) {
    await settle(() => addAccount({ email, password }))
    await takeOver()
  }

  async function removeUser(userId: string) {
    const reply = await settle(() => removeAccount(userId))
    if (!reply?.loggedOut && auth.isLoggedIn) return takeOver()
    auth.clearSession()
    await router.push('/')
  }

  return { switchTo, addUser, removeUser }
}
