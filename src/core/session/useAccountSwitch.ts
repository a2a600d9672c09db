import { useRouter } from 'vue-router'
import { outcomeUnknown } from '../api/errors'
import { addAccount, removeAccount, switchAccount } from './accountSwitch'
import { useAuthStore } from './auth'
import { handOver } from './handover'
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

  async function readSession() {
    // Replies to the person before must not reach this one.
    auth.sessionReplaced()
    await auth.hydrateActiveVenue()
  }

  async function goHome() {
    await router.push(roleHomeRoute(auth.venueRole) ?? '/desk')
  }

  async function switchTo(userId: string) {
    if (userId === auth.userId) return
    await handOver(async () => {
      await settle(() => switchAccount(userId))
      // From here on everything counts as theirs, even if their account can't be read just now.
      const account = auth.accounts.find((listed) => listed.userId === userId)
      auth.setLoggedIn(userId)
      auth.userFirstName = account?.firstName ?? null
      auth.setActiveVenue(auth.activeVenueId, account?.venueRole ?? null)
      auth.setExtraRoles([])
    })
    await readSession()
    await goHome()
  }

  async function addUser(email: string, password: string) {
    await handOver(async () => {
      await settle(() => addAccount({ email, password }))
      await readSession()
    })
    await goHome()
  }

  async function removeUser(userId: string) {
    await handOver(async () => {
      const reply = await settle(() => removeAccount(userId))
      if (!reply?.loggedOut && auth.isLoggedIn) await readSession()
      else auth.clearSession()
    })
    await (auth.isLoggedIn ? goHome() : router.push('/'))
  }

  return { switchTo, addUser, removeUser }
}
