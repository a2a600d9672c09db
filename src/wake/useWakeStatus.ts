import { shallowRef } from 'vue'
import { onWindowEvent } from '@/core/onWindowEvent'
import { wakePlugin } from '@/device/push/wakePlugin'
import { registerStaffPush } from './staffPush'

/** What this device's owner and its system let the alerts do. */
interface WakeStatus {
  notifications: string
  fullScreen: boolean
  /** Whether the server can reach the device while the application sleeps. */
  google: boolean
}

async function wakeStatus(): Promise<WakeStatus> {
  const [notifications, fullScreen, token] = await Promise.all([
    wakePlugin.permission(),
    wakePlugin.fullScreen(),
    wakePlugin.token(),
  ])
  return { notifications, fullScreen, google: !!token }
}

/** The status as it is now; people change it in the system's settings and come back. */
export function useWakeStatus(onReturn: () => unknown) {
  const status = shallowRef<WakeStatus | null>(null)

  async function read() {
    status.value = await wakeStatus()
    return status.value
  }

  /** Whoever has refused once is asked by the system's settings only. */
  async function allow() {
    if (status.value?.notifications === 'denied') await wakePlugin.openAppSettings()
    else if ((await wakePlugin.requestPermission()) === 'granted') await registerStaffPush()
    return read()
  }

  onWindowEvent('visibilitychange', () => document.hidden || onReturn())
  return { status, read, allow }
}
