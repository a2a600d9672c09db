/*
 * Delivers push messages to the application's service worker through the browser's debugging
 * protocol and reads back the notifications that result. One helper registers the worker and
 * returns a function that pushes, another lists what is shown, and a third plays the tap on a
 * notice. The pushing function returns only after the list has changed, so messages go out one
 * after another.
 */
import type { BrowserContext, CDPSession, Page } from 'playwright'
import { expect, test } from 'vitest'
import { JourneyVenue, useBrowser } from './venue.ts'

useBrowser()

test('a notice arrives while nobody looks, once, and leads to its page', async () => {
  const page = await new JourneyVenue().signIn('waiter', 'phone')
  await page.waitForURL('**/desk')
  const push = await pushServiceOf(page)

  await push({ title: 'Szukamy zastępstwa', body: 'Sobota 16:00', tag: 'offer', url: '/waiter' })
  await push({ title: 'Szukamy zastępstwa', body: 'Niedziela 12:00', tag: 'offer', url: '/waiter' })
  await push('no JSON at all')
  const shown = await notices(page)
  // The second message carries the same tag and replaces the first, while the text that is no JSON
  // gets a default title and leads to /me. Sorting keeps the order of the list out of the
  // comparison.
  expect(shown.map(({ title, body, url }) => [title, body, url]).sort()).toEqual([
    ['Szukamy zastępstwa', 'Niedziela 12:00', '/waiter'],
    ['morentaQesh', '', '/me'],
  ])

  await tap(page.context(), 'offer')
  await page.waitForURL('**/waiter')
  // The tapped notice is gone and the default one stays.
  expect(await notices(page)).toHaveLength(1)
})

/** Registers the worker as the application does, and pushes to it in the service's place. */
async function pushServiceOf(page: Page) {
  const origin = new URL(page.url()).origin
  await page.context().grantPermissions(['notifications'], { origin })
  const devtools: CDPSession = await page.context().newCDPSession(page)
  // The listener is in place before the domain is enabled, so that no report of a version is
  // missed. Further reports change nothing, since a promise settles once.
  const registered = new Promise<string>((found) => {
    devtools.on('ServiceWorker.workerVersionUpdated', ({ versions }) => {
      const active = versions.find(({ status }) => status === 'activated')
      if (active) found(active.registrationId)
    })
  })
  await devtools.send('ServiceWorker.enable')
  await page.evaluate(() => navigator.serviceWorker.register('/sw-push.js', { scope: '/' }))
  const registrationId = await registered
  return async (payload: object | string) => {
    const data = typeof payload === 'string' ? payload : JSON.stringify(payload)
    const before = JSON.stringify(await notices(page))
    await devtools.send('ServiceWorker.deliverPushMessage', { origin, registrationId, data })
    // Comparing the text and not the count also notices a replacement, as when Saturday's offer
    // gives way to Sunday's. A message that left the list exactly as it was would fail here.
    await expect.poll(async () => JSON.stringify(await notices(page))).not.toBe(before)
  }
}

function notices(page: Page) {
  return page.evaluate(async () => {
    const registration = await navigator.serviceWorker.ready
    return (await registration.getNotifications()).map(({ title, body, data }) => ({
      title,
      body,
      url: (data as { url: string }).url,
    }))
  })
}

/** No finger reaches the system's own notices, so the worker is told of the tap. */
async function tap(context: BrowserContext, tag: string) {
  const [worker] = context.serviceWorkers()
  // In the worker's own words: its objects are none of Node's.
  await worker?.evaluate(`registration.getNotifications({ tag: '${tag}' }).then(([notification]) => {
    dispatchEvent(new NotificationEvent('notificationclick', { notification }))
  })`)
}
