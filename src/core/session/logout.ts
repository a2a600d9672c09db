import { apiCallNoData } from '../api/client'
import { clearAccountTokens, clearNativeToken } from '../api/tokens'
import { withTimeout } from '../withTimeout'
import { postToDemoParent } from './demo/demoParent'
import { setTrainingSession } from './trainingSession'

type LogoutHook = () => unknown
const logoutHooks = new Set<LogoutHook>()
const hookPatience = 3000

/** Runs before each sign-out, while the session still holds. */
export function onLogout(hook: LogoutHook): () => void {
  logoutHooks.add(hook)
  return () => logoutHooks.delete(hook)
}

/** Ends the session on the server and the device. The caller clears the store or reloads. */
export async function logout() {
  for (const hook of logoutHooks) await withTimeout(tidyUp(hook), hookPatience)
  postToDemoParent({ type: 'logout' })
  setTrainingSession(null)
  await forgetTokens()
  await endServerSession()
  // A reply that was still on its way may have brought a fresh token.
  await forgetTokens()
}

async function tidyUp(hook: LogoutHook) {
  try {
    await hook()
  } catch {
    // Nobody stays signed in for that.
  }
}

export async function endServerSession() {
  try {
    await apiCallNoData('/auth/logout', { method: 'POST' })
  } catch {
    // Without an answer the device still forgets who was signed in.
  }
}

export async function forgetTokens() {
  await clearAccountTokens()
  await clearNativeToken()
}
