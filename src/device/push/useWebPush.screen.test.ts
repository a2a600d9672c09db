/*
 * Runs subscribing and unsubscribing against a faked permission question and push service, while
 * the service worker is registered for real. The fakes share one subscription, so a test can see
 * whether a second call reuses it, and what was asked of the service.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { useWebPush } from './useWebPush'

const { subscribe, unsubscribe } = useWebPush()
const publicKey = 'BNbx_-8'

/** The browser's push service: nothing answers for it in a test. */
function fakePushService(permission: NotificationPermission) {
  // Shared by the fakes below: subscribing sets it, looking it up reads it, and its own
  // `unsubscribe` clears it.
  let current: PushSubscription | null = null
  const asked: PushSubscriptionOptionsInit[] = []
  vi.spyOn(Notification, 'requestPermission').mockResolvedValue(permission)
  vi.spyOn(PushManager.prototype, 'getSubscription').mockImplementation(async () => current)
  vi.spyOn(PushManager.prototype, 'subscribe').mockImplementation(async (options = {}) => {
    asked.push(options)
    // Numbered by call, so a second subscription would end in /2 and fail the comparison with the
    // first.
    const endpoint = `https://push.example/${asked.length}`
    current = {
      endpoint,
      toJSON: () => ({ endpoint }),
      unsubscribe: async () => {
        current = null
        return true
      },
    } as PushSubscription
    return current
  })
  return { asked, isSubscribed: () => current !== null }
}

// `registerPushWorker` reuses a registration that it finds, so one left behind would reach into
// the next test.
afterEach(async () => {
  vi.restoreAllMocks()
  await (await navigator.serviceWorker.getRegistration('/'))?.unregister()
})

test('a browser is subscribed once, and its end is told to the server if that can be reached', async () => {
  const service = fakePushService('granted')
  const first = await subscribe(publicKey)
  expect(first).toEqual({ ok: true, subscription: { endpoint: 'https://push.example/1' } })
  expect(await subscribe(publicKey)).toEqual(first)
  // A single entry, though `subscribe` ran twice. Seven base64url characters carry 42 bits, which
  // makes five whole bytes.
  expect(service.asked).toEqual([
    { userVisibleOnly: true, applicationServerKey: new Uint8Array([4, 214, 241, 255, 239]) },
  ])

  // The rejection must neither reach the caller nor keep the browser's own subscription from
  // ending.
  const tell = vi.fn().mockRejectedValue(new Error('offline'))
  await unsubscribe(tell)
  expect(tell.mock.calls).toEqual([['https://push.example/1']])
  expect(service.isSubscribed()).toBe(false)
  // No subscription is left, so `unsubscribe` returns before it tells anybody.
  await unsubscribe(tell)
  expect(tell).toHaveBeenCalledTimes(1)
})

test('whoever refuses gets no notices, and neither does a venue without a key', async () => {
  const service = fakePushService('denied')
  expect(await subscribe(publicKey)).toEqual({ ok: false, reason: 'denied' })
  expect(await subscribe('')).toEqual({ ok: false, reason: 'unsupported' })
  expect(service.asked).toEqual([])
})
