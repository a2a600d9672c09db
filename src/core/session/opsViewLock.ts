import { ref } from 'vue'
import { setRequestGuard } from '../api/client'
import { runsVenue, type VenueRole } from './roles'
import { onSessionReset } from './sessionReset'

/**
 * Owners and managers look at the crew's station screens without touching the work. To act for the
 * crew they unlock the view; it locks itself when they stop.
 */
export const opsUnlocked = ref(false)

/** Grows with every refused tap, so that the notice shows itself. */
export const opsLockHits = ref(0)

const lapseAfter = 30 * 60_000
const checkEvery = 30_000
const tapCountsFor = 3_000

const stationScreens = /^\/(desk|kitchen|bar|waiter|takeout)(\/|$)/

/** Where a tablet stands all evening for the crew around it. */
export function isStationScreen(path: string): boolean {
  return stationScreens.test(path)
}

const guardedPaths = [
  /^\/station\/./,
  /^\/sessions\/(?![^/]+\/quote$)./,
  /^\/takeout\/./,
  /^\/counter\/(?!quote)./,
  /^\/buffet\/(refills|items|refill-request)(\/|$)/,
  /^\/prep\/tasks\/./,
  /^\/guest-requests\/./,
  /^\/reservations\/[^/]+\/(seat|confirm-presence|cancel)(\/|$)/,
  /^\/fiscal\/(device|posnet)\/drawer(\/|$)/,
]

let installed = false
let lastWrite = 0
let lastAction = -Infinity

export function installOpsViewLock(currentPath: () => string, currentRole: () => VenueRole | null) {
  if (installed) return
  installed = true
  for (const type of ['pointerdown', 'keydown']) {
    addEventListener(type, () => (lastAction = Date.now()), { capture: true, passive: true })
  }
  setInterval(lockWhenIdle, checkEvery)
  setRequestGuard((path, _method, silent) => {
    const role = currentRole()
    const guarded = isStationScreen(currentPath()) && isGuardedPath(path)
    if (!runsVenue(role) || !guarded) return undefined
    lockWhenIdle()
    if (opsUnlocked.value) {
      lastWrite = Date.now()
      return undefined
    }
    if (!silent && Date.now() - lastAction < tapCountsFor) opsLockHits.value++
    return 'OPS_VIEW_LOCKED'
  })
}

export function isGuardedPath(path: string): boolean {
  const [plain = ''] = path.split('?')
  return guardedPaths.some((guarded) => guarded.test(plain))
}

export function unlockOpsView() {
  opsUnlocked.value = true
  lastWrite = Date.now()
}

export function lockOpsView() {
  opsUnlocked.value = false
}

onSessionReset(lockOpsView)

function lockWhenIdle() {
  if (opsUnlocked.value && Date.now() - lastWrite > lapseAfter) lockOpsView()
}
