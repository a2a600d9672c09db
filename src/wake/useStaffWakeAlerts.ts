/*
 * Feeds the shared board in wakeAlerts from the live events of the server and, in the native
 * shell, from its pending alerts and its own events. Each alert is normalized and passed to
 * `addWakeAlert`, which drops keys that it has seen. Any press empties the board. It has to run in
 * a component's setup, where the router and a scope to clean up with exist.
 */
import { onScopeDispose, watch } from 'vue'
import { useRouter } from 'vue-router'
import { isNative } from '@/core/api/device'
import { onLive } from '@/core/live/onLive'
import { onWindowEvent } from '@/core/onWindowEvent'
import { useAuthStore } from '@/core/session/auth'
import { onLogout } from '@/core/session/logout'
import { isStationScreen } from '@/core/session/opsViewLock'
import { wakePlugin } from '@/device/push/wakePlugin'
import { registerStaffPush, unregisterStaffPush } from './staffPush'
import { swallowPress } from './swallowPress'
import {
  addWakeAlert,
  clearWakeAlerts,
  noteHands,
  takePendingWakeAlerts,
  useWakeAlerts,
} from './wakeAlerts'
import { normalizeWakeAlert } from './wakeTexts'

interface WakeEvent {
  userIds?: string[]
  alert?: Record<string, unknown>
}

/** Collects what rings for whoever is signed in, until the first touch. */
export function useStaffWakeAlerts() {
  const auth = useAuthStore()
  const router = useRouter()
  const { alerts, now } = useWakeAlerts()

  onLive<WakeEvent | undefined>('staff.wake', ({ userIds = [], alert } = {}) => {
    if (alert && auth.userId && userIds.includes(auth.userId))
      addWakeAlert(normalizeWakeAlert(alert))
  })

  function acknowledge(press: PointerEvent | KeyboardEvent) {
    // Noted even when the board is empty, since new alerts wait until the hands have rested.
    noteHands()
    if (!alerts.value.length) return
    clearWakeAlerts()
    // Reached only by a press that cleared something; any other press goes on to the page as
    // usual.
    swallowPress(press)
  }
  // Capturing on the window runs this before the handlers of whatever lies beneath.
  onWindowEvent('pointerdown', acknowledge, { capture: true })
  onWindowEvent('keydown', acknowledge, { capture: true })

  onScopeDispose(onLogout(unregisterStaffPush))
  if (isNative()) {
    onWindowEvent('visibilitychange', () => document.hidden || takePendingWakeAlerts())
    void takePendingWakeAlerts()
    // `native` keeps the alert from being posted back to the shell that it came from.
    listenToShell('alert', (payload) => addWakeAlert(normalizeWakeAlert(payload), { native: true }))
    listenToShell('opened', ({ route, notice }) => {
      // A tablet at a station stays on its screen.
      const mayLeave = notice || !isStationScreen(router.currentRoute.value.path)
      if (route && mayLeave) void router.push(route)
    })
    watch(
      () => auth.userId,
      (userId) => userId && registerStaffPush(),
      { immediate: true },
    )
  }

  return { alerts, now, ack: clearWakeAlerts }
}

function listenToShell(...listener: Parameters<typeof wakePlugin.on>) {
  const listening = wakePlugin.on(...listener)
  // `on` answers with a promise, so a scope that ends early still waits for the listener and
  // removes it.
  onScopeDispose(async () => (await listening)?.remove())
}
