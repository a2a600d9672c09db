import { readonly, ref, shallowReadonly, shallowRef } from 'vue'
import { isNative } from '@/core/api/device'
import { onSessionReset } from '@/core/session/sessionReset'
import { holdAwake, isStationInUse } from '@/device/keepAwake'
import { wakePlugin } from '@/device/push/wakePlugin'
import type { WakeAlert } from './records'
import { normalizeWakeAlert, wakeAlertPayload } from './wakeTexts'

const mostShown = 12
const tickEvery = 20_000
/** Hands that touched nothing for so long are done with what they did (ms). */
const handsRestAfter = 10_000

/** Newest first. */
const alerts = shallowRef<readonly WakeAlert[]>([])
const now = ref(0)
/** The same alert comes from the server and through the phone shell. */
const seen = new Set<string>()
let letGo: (() => void) | undefined
let clock: ReturnType<typeof setInterval> | undefined

/** What rang while somebody wrote or tapped here: the board would take their next letters. */
let waiting: WakeAlert[] = []
let waitsForHands: ReturnType<typeof setTimeout> | undefined
let lastTouch = -Infinity

// They were for whoever was here before.
onSessionReset(() => {
  waiting = []
  clearWakeAlerts()
})

/** Somebody is at the device. */
export function noteHands() {
  lastTouch = Date.now()
}

/** What rang since somebody last touched the device, and the time by which its age is told. */
export function useWakeAlerts() {
  return { alerts: shallowReadonly(alerts), now: readonly(now) }
}

/** Shows an alert until the first touch; the screen stays lit for as long. */
export function addWakeAlert(alert: WakeAlert, { native = false } = {}) {
  if (!alert.key || seen.has(alert.key)) return
  seen.add(alert.key)
  // A page that sleeps can't light up the screen.
  if (!native && isNative() && document.hidden) void wakePlugin.alert(wakeAlertPayload(alert))
  if (alerts.value.length || alert.kind === 'test') return show([alert])
  // Over the tickets of a cook who reads them, the board would be in the way at every new order.
  if (isStationInUse()) return
  waiting.unshift(alert)
  showOnceHandsRest()
}

function showOnceHandsRest() {
  clearTimeout(waitsForHands)
  const rest = document.hidden ? 0 : lastTouch + handsRestAfter - Date.now()
  if (rest > 0) {
    waitsForHands = setTimeout(showOnceHandsRest, rest)
    return
  }
  // Whoever has gone back to the station sees it there.
  if (waiting.length && !isStationInUse()) show(waiting)
  waiting = []
}

function show(added: readonly WakeAlert[]) {
  alerts.value = [...added, ...alerts.value].slice(0, mostShown)
  tick()
  letGo ??= holdAwake()
  clock ??= setInterval(tick, tickEvery)
}

function tick() {
  now.value = Date.now()
}

export function clearWakeAlerts() {
  if (!alerts.value.length) return
  alerts.value = []
  letGo?.()
  letGo = undefined
  clearInterval(clock)
  clock = undefined
  void wakePlugin.ack()
}

/** What the phone shell took while the page slept. */
export async function takePendingWakeAlerts() {
  for (const alert of await wakePlugin.pending()) {
    addWakeAlert(normalizeWakeAlert(alert), { native: true })
  }
}
