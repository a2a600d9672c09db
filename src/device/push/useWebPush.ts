import { base64UrlBytes } from '@/core/api/base64Url'
import { registerPushWorker } from './registerPushWorker'

type PushSubscribeResult =
  | { ok: true; subscription: PushSubscriptionJSON }
  | { ok: false; reason: 'unsupported' | 'denied' | 'error' }

/** Notices on somebody's own phone or browser, also while the application is closed. */
export function useWebPush() {
  return { supported, isBlocked, current, subscribe, unsubscribe }
}

function supported(): boolean {
  return 'serviceWorker' in navigator && 'PushManager' in window && 'Notification' in window
}

/** Only the browser's own settings can allow them again. */
function isBlocked(): boolean {
  return supported() && Notification.permission === 'denied'
}

/** Under what the server reaches this browser already; null when nobody has asked for notices here. */
async function current(): Promise<PushSubscriptionJSON | null> {
  if (!supported() || Notification.permission !== 'granted') return null
  const registration = await navigator.serviceWorker.getRegistration('/')
  const subscription = await registration?.pushManager.getSubscription()
  return subscription?.toJSON() ?? null
}

/** Asks for permission where it is missing, and gives what the server needs to reach this browser. */
async function subscribe(publicKey: string | null | undefined): Promise<PushSubscribeResult> {
  if (!supported() || !publicKey) return { ok: false, reason: 'unsupported' }
  try {
    await registerPushWorker()
    const { pushManager } = await navigator.serviceWorker.ready
    if ((await Notification.requestPermission()) !== 'granted') {
      return { ok: false, reason: 'denied' }
    }
    const subscription =
      (await pushManager.getSubscription()) ??
      (await pushManager.subscribe({
        userVisibleOnly: true,
        applicationServerKey: base64UrlBytes(publicKey),
      }))
    return { ok: true, subscription: subscription.toJSON() }
  } catch {
    return { ok: false, reason: 'error' }
  }
}

/** Ends the notices on this browser; `tell` lets the server know first, if it can be reached. */
async function unsubscribe(tell?: (endpoint: string) => unknown): Promise<void> {
  if (!supported()) return
  try {
    const registration = await navigator.serviceWorker.getRegistration('/')
    const subscription = await registration?.pushManager.getSubscription()
    if (!subscription) return
    try {
      await tell?.(subscription.endpoint)
    } finally {
      await subscription.unsubscribe()
    }
  } catch {
    // The server forgets an address that no longer answers.
  }
}
