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
  await nameWakeChannels()
  // The next start or the next person tries again.
  await registerDevice({ silentBackground: true }).catch(() => null)
}

/** What the phone's own settings call the kinds of alerts. */
export async function nameWakeChannels() {
  await loadPolishLabels().catch(() => undefined)
  const labels = useLabels()
  await wakePlugin.setup(wakeChannelNames(labels), labels.WAKE_CH_DESC)
}

/**
 * Tells the server how to reach this device. The answer says whether news about the person's own
 * schedule comes here, too, which only they can ask for (`personal`); null where nothing can come.
 */
export async function registerDevice({
  personal,
  silentBackground,
}: { personal?: true; silentBackground?: boolean } = {}): Promise<boolean | null> {
  const token = await wakePlugin.token()
  if (!token) return null
  const lang = emptyToUndefined(useAuthStore().language)
  const body = { token, platform: 'android', lang, app: 'qesh', personal }
  const reply = await apiCall<{ personal?: boolean }>('/push/staff/register', {
    method: 'POST',
    body,
    silentBackground,
  })
  return reply.personal === true
}

/** Whoever leaves is not to be rung for here any more. */
export async function unregisterStaffPush() {
  if (!isNative()) return
  const token = await wakePlugin.token()
  if (token) await forgetDevice(token)
  clearWakeAlerts()
}

async function forgetDevice(token: string) {
  const body = { token }
  try {
    await apiCall('/push/staff/unregister', { method: 'POST', body, silentBackground: true })
  } catch {
    // The next person who signs in here takes the device over.
  }
}
