import { KeepAwake } from '@capacitor-community/keep-awake'
import { onActivated, onDeactivated, onMounted, onUnmounted } from 'vue'
import { isNative } from '@/core/api/device'

interface Hold {
  /** Holds only until some minutes after the last touch or key. */
  idle: boolean
}

const idleAfter = 5 * 60_000
const checkEvery = 15_000

const holds = new Set<Hold>()
let lastActivity = Date.now()
let held = false
let lock: WakeLockSentinel | null = null
let asking = false
let timer: ReturnType<typeof setInterval> | undefined

/**
 * Keeps the screen on while the calling screen is shown. With `idle`, an unattended station goes
 * dark five minutes after the last touch.
 */
export function useKeepAwake({ idle = false }: Partial<Hold> = {}) {
  const hold = { idle }
  const enable = () => take(hold)
  const disable = () => release(hold)
  onMounted(enable)
  onActivated(enable)
  onDeactivated(disable)
  onUnmounted(disable)
  return { enable, disable }
}

/** The same for as long as something is to be seen, whatever screen is shown: until the returned call. */
export function holdAwake(): () => void {
  const hold = { idle: false }
  take(hold)
  return () => release(hold)
}

/** Whether somebody works at this station: it is lit, and what happens shows on its screen. */
export function isStationInUse(): boolean {
  const isStation = [...holds].some(({ idle }) => idle)
  return isStation && !document.hidden && Date.now() - lastActivity < idleAfter
}

function take(hold: Hold) {
  if (holds.has(hold)) return
  holds.add(hold)
  lastActivity = Date.now()
  if (holds.size === 1) watchActivity()
  apply()
}

function release(hold: Hold) {
  if (!holds.delete(hold)) return
  if (!holds.size) stopWatching()
  apply()
}

function wanted(): boolean {
  const active = Date.now() - lastActivity < idleAfter
  return [...holds].some(({ idle }) => !idle || active)
}

function apply() {
  const on = wanted()
  const changed = on !== held
  held = on
  if (isNative()) {
    if (changed) void switchShell(on)
  } else if (on) void askForLock()
  else void letGo()
}

async function switchShell(on: boolean) {
  try {
    await (on ? KeepAwake.keepAwake() : KeepAwake.allowSleep())
  } catch {
    // The device follows its own settings then.
  }
}

/** The browser takes the lock away whenever the page is hidden, so it is asked for again. */
async function askForLock() {
  if (lock || asking || document.hidden || !('wakeLock' in navigator)) return
  asking = true
  try {
    const granted = await navigator.wakeLock.request('screen')
    lock = granted
    granted.addEventListener('release', () => {
      if (lock === granted) lock = null
    })
    if (!held) await letGo()
  } catch {
    // Refused, for instance on a low battery: the next check asks again.
  } finally {
    asking = false
  }
}

async function letGo() {
  const released = lock
  lock = null
  await released?.release().catch(() => undefined)
}

function noteActivity() {
  lastActivity = Date.now()
  if (!held) apply()
}

function noteReturn() {
  if (document.hidden) return
  lastActivity = Date.now()
  apply()
}

function watchActivity() {
  document.addEventListener('pointerdown', noteActivity, { capture: true, passive: true })
  document.addEventListener('keydown', noteActivity, { capture: true })
  document.addEventListener('visibilitychange', noteReturn)
  timer = setInterval(apply, checkEvery)
}

function stopWatching() {
  document.removeEventListener('pointerdown', noteActivity, { capture: true })
  document.removeEventListener('keydown', noteActivity, { capture: true })
  document.removeEventListener('visibilitychange', noteReturn)
  clearInterval(timer)
}
