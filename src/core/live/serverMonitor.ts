import { Network } from '@capacitor/network'
import { ref, watch } from 'vue'
import { setReachabilityHook } from '../api/client'
import { isNative } from '../api/device'
import { addressOf, bearerSession } from '../api/server'
import { withTimeout } from '../withTimeout'
import { liveConnected } from './channel'

/** Whether the server answers, and if not, whose fault it is: staff act differently on each. */
export const serverStatus = ref<'ok' | 'offline' | 'down'>('ok')
/** When the server last came back from "down" (ms since the epoch). */
export const serverBackAt = ref(0)
/** The phone shell last reported a connection; always false in a browser. */
export const nativeNetworkUp = ref(false)

const offlineAfter = 5_000
const downAfter = 15_000
const checkWhileOk = 5_000
const checkWhileNotOk = 10_000
const probePatience = 6_000
const networkPatience = 2_000

let installed = false
let failingSince = 0
let checkTimer: ReturnType<typeof setTimeout> | undefined
let checking = false

export function installServerMonitor() {
  if (installed) return
  installed = true
  setReachabilityHook((answered) => (answered ? markHealthy() : suspect()))
  watch(liveConnected, (open) => (open ? markHealthy() : suspect()), { flush: 'sync' })
  addEventListener('offline', suspect)
  addEventListener('online', networkBack)
  document.addEventListener('visibilitychange', () => {
    const doubtful = failingSince > 0 || serverStatus.value !== 'ok'
    if (!document.hidden && doubtful) void check()
  })
  if (isNative()) {
    // A shell without the plug-in leaves the browser's own events.
    void Network.addListener('networkStatusChange', ({ connected }) => {
      nativeNetworkUp.value = connected
      if (connected) networkBack()
      else suspect()
    }).catch(() => undefined)
  }
}

/** Training and demonstrations have servers of their own, which are nobody's worry. */
function isOff() {
  return bearerSession() !== null
}

function markHealthy() {
  failingSince = 0
  clearTimeout(checkTimer)
  checkTimer = undefined
  if (serverStatus.value === 'ok') return
  if (serverStatus.value === 'down') serverBackAt.value = Date.now()
  serverStatus.value = 'ok'
  dispatchEvent(new Event('morenta:server-back'))
}

function suspect() {
  if (isOff()) return
  failingSince ||= Date.now()
  if (!checkTimer && !checking) void check()
}

function networkBack() {
  if (failingSince) failingSince = Date.now()
  void check()
}

async function check() {
  if (checking) return
  clearTimeout(checkTimer)
  checkTimer = undefined
  if (isOff()) {
    failingSince = 0
    serverStatus.value = 'ok'
    return
  }
  if (document.hidden) return
  checking = true
  try {
    if (await probeHealth()) return markHealthy()
    const network = await checkNetwork()
    failingSince ||= Date.now()
    const elapsed = Date.now() - failingSince
    if (!network && elapsed >= offlineAfter) serverStatus.value = 'offline'
    if (network && elapsed >= downAfter) serverStatus.value = 'down'
  } finally {
    checking = false
  }
  const pause = serverStatus.value === 'ok' ? checkWhileOk : checkWhileNotOk
  checkTimer = setTimeout(() => void check(), pause)
}

/** Whether this device has a network at all. */
async function checkNetwork(): Promise<boolean> {
  const status = await shellNetwork()
  nativeNetworkUp.value = status?.connected === true
  return status?.connected ?? navigator.onLine !== false
}

/** Nothing in a browser, nor from a shell without the plug-in. */
async function shellNetwork() {
  if (!isNative()) return undefined
  return withTimeout(Network.getStatus(), networkPatience).catch(() => undefined)
}

/** Asks the server itself, without a session, whether it and its database are well. */
async function probeHealth(): Promise<boolean> {
  try {
    const reply = await fetch(addressOf('/health'), {
      cache: 'no-store',
      credentials: 'omit',
      signal: AbortSignal.timeout(probePatience),
    })
    return reply.status < 500 && saysItIsWell(await reply.text())
  } catch {
    return false
  }
}

/** What answers with a page of its own is a café's network or a proxy, and not the server. */
function saysItIsWell(text: string): boolean {
  try {
    const health = JSON.parse(text) as { data?: { db?: boolean } | null } | null
    return health?.data?.db !== false
  } catch {
    return false
  }
}
