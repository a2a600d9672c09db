import { useRouter } from 'vue-router'
import { changeOrLook } from '../api/changeAndRead'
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
  function settle<Reply>(change: Promise<Reply>, isMade: () => boolean) {
    return changeOrLook(change, lookWhoIsHere, isMade)
  }

  async function lookWhoIsHere() {
    await auth.hydrateActiveVenue()
    await auth.refreshAccounts()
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
      await settle(switchAccount(userId), () => auth.userId === userId)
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
    const before = auth.userId
    await handOver(async () => {
      const isAdded = () => auth.isLoggedIn && auth.userId !== before
      await settle(addAccount({ email, password }), isAdded)
      await readSession()
    })
    await goHome()
  }

  async function removeUser(userId: string) {
    await handOver(async () => {
      const isGone = () => !auth.accounts.some((listed) => listed.userId === userId)
      const reply = await settle(removeAccount(userId), isGone)
      if (!reply?.loggedOut && auth.isLoggedIn) await readSession()
      else auth.clearSession()
    })
    await (auth.isLoggedIn ? goHome() : router.push('/'))
  }

  return { switchTo, addUser, removeUser }
}
