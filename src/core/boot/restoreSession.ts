import { nativeTokenReady } from '../api/tokens'
import { useAuthStore } from '../session/auth'
import { sendOwedSignOut } from '../session/logout'
import { followPageLanguage } from './pageLanguage'
import { followPersonalLook } from '../look/personalLook'
import { startLabels } from './sessionLabels'
import { loadStaffGround } from './staffGround'

/**
 * Takes up what the device remembers: who works here, in which language and look. Settles as soon
 * as the first page can be drawn with it.
 */
export async function restoreSession() {
  const auth = useAuthStore()
  auth.initFromStorage()
  void sendOwedSignOut()
  followPageLanguage()
  followPersonalLook()
  await Promise.all([startLabels(), nativeTokenReady(), auth.isLoggedIn && loadStaffGround()])
}
