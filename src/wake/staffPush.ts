import { apiCall } from '@/core/api/client'
import { isNative } from '@/core/api/device'
import { emptyToUndefined } from '@/core/emptyToUndefined'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { wakePlugin } from '@/device/push/wakePlugin'
import { clearWakeAlerts } from './wakeAlerts'
import { wakeChannelNames } from './wakeTexts'

/** Lets the server wake this device for whoever is signed in, if its owner agreed to be woken. */
export async function registerStaffPush() {
  const auth = useAuthStore()
  if (!isNative() || !auth.isLoggedIn || (await wakePlugin.permission()) !== 'granted') return
  await loadPolishLabels().catch(() => undefined)
  const labels = useLabels()
  await wakePlugin.setup(wakeChannelNames(labels), labels.WAKE_CH_DESC)
  const token = await wakePlugin.token()
  if (!token) return
  const lang = emptyToUndefined(auth.language)
  await tellServer('register', { token, platform: 'android', lang, app: 'qesh' })
}

/** Whoever leaves is not to be rung for here any more. */
export async function unregisterStaffPush() {
  if (!isNative()) return
  const token = await wakePlugin.token()
  if (token) await tellServer('unregister', { token })
  clearWakeAlerts()
}

async function tellServer(change: 'register' | 'unregister', body: object) {
  try {
    await apiCall(`/push/staff/${change}`, { method: 'POST', body, silentHours: true })
  } catch {
    // The next start or the next person tries again.
  }
}
