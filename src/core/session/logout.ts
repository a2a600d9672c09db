import { apiCallNoData } from '../api/client'
import { clearAccountTokens, clearNativeToken } from '../api/tokens'
import { withTimeout } from '../withTimeout'
import { postToDemoParent } from './demo/demoParent'
import { handOver } from './handover'
import { isSignOutOwed, storeSignOutOwed } from './storedSession'
import { setTrainingSession } from './trainingSession'

type LogoutHook = () => unknown
const logoutHooks = new Set<LogoutHook>()
const hookPatience = 3000
const serverPatience = 3000

/** Runs before each sign-out, while the session still holds. */
export function onLogout(hook: LogoutHook): () => void {
  logoutHooks.add(hook)
  return () => logoutHooks.delete(hook)
}

/**
 * Ends the session on the device within seconds, and on the server as soon as it can be told. The
 * caller clears the store or reloads.
 */
export async function logout() {
  await handOver(async () => {
    postToDemoParent({ type: 'logout' })
    setTrainingSession(null)
    await forgetTokens()
    await endServerSession()
    // A reply that was still on its way may have brought a fresh token.
    await forgetTokens()
  }, runHooks)
}

async function runHooks() {
  for (const hook of logoutHooks) await withTimeout(tidyUp(hook), hookPatience)
}

async function tidyUp(hook: LogoutHook) {
  try {
    await hook()
  } catch {
    // Nobody stays signed in for that.
  }
}

/**
 * Until the server has heard of it, the browser still holds the key to the session. The device
 * remembers that, and takes nobody for signed in meanwhile.
 */
export async function endServerSession() {
  storeSignOutOwed(true)
  await withTimeout(sendOwedSignOut(), serverPatience)
}

let sending: Promise<void> | undefined

/** Tells the server of a sign-out that it hasn't heard of. Never fails. */
export function sendOwedSignOut(): Promise<void> {
  if (!isSignOutOwed()) return Promise.resolve()
  sending ??= apiCallNoData('/auth/logout', { method: 'POST', silentBackground: true })
    .then(
      () => storeSignOutOwed(false),
      () => undefined,
    )
    .finally(() => (sending = undefined))
  return sending
}

export async function forgetTokens() {
  await clearAccountTokens()
  await clearNativeToken()
}
