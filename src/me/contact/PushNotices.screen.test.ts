/*
 * Draws the notices card once as in a browser and once as in the phone shell, with fakes for what
 * the browser or the phone would answer. The tests press the button and check what the person
 * reads and which registration reaches the simulated server.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import type { Component } from 'vue'
import { enterPhoneShell } from '../../../tests/screens/phoneShell'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'

/** What the phone's owner allows. */
let permission = 'denied'
/**
 * Each method answers when called, so a changed permission counts at once, also for a page that is
 * already drawn.
 */
const shell = {
  MorentaWake: {
    setup: async () => ({}),
    checkPermissions: async () => ({ notifications: permission }),
    requestPermissions: async () => ({ notifications: permission }),
    token: async () => ({ token: 'phone-1' }),
    openAppSettings: async () => ({}),
  },
}

let PushNotices: Component
// The component is loaded while the shell is entered, so that its modules meet the fake plugin.
// Leaving again lets the browser's tests run as a browser.
beforeAll(async () => {
  const leave = enterPhoneShell(shell)
  PushNotices = (await import('./PushNotices.vue')).default
  leave()
})
afterEach(async () => {
  vi.restoreAllMocks()
  await simulate('/reset')
})

const turnOn = page.getByRole('button', { name: 'Włącz powiadomienia' })
const isOn = page.getByText('Powiadomienia włączone')
/**
 * The key matters to the browser only; the phone's way of turning on doesn't use it, so that test
 * passes an empty one.
 */
const open = (pushKey = 'BNbx_-8') =>
  renderScreen(PushNotices, { as: 'waiter', props: { pushKey } })

/** The browser's push service: nothing answers for it in a test. */
function fakePushService(allowed: NotificationPermission) {
  const endpoint = 'https://push.example/1'
  const subscription = { endpoint, toJSON: () => ({ endpoint }) } as PushSubscription
  // The permission and the answer to the question agree, as they would once somebody has decided.
  vi.spyOn(Notification, 'permission', 'get').mockReturnValue(allowed)
  vi.spyOn(Notification, 'requestPermission').mockResolvedValue(allowed)
  vi.spyOn(PushManager.prototype, 'getSubscription').mockResolvedValue(subscription)
}

test('a browser is asked for notices once: the next time it is known', async () => {
  fakePushService('granted')
  const screen = await open()
  await turnOn.click()
  await expect.element(isOn).toBeVisible()
  await screen.unmount()
  await open()
  await expect.element(isOn).toBeVisible()
  // One request comes from the tap and one from opening the card again, which sends the known
  // subscription anew. The first opening sends none.
  const kept = await requestsTo('POST /schedule/me/push')
  expect(kept.map(({ body }) => body)).toEqual(
    Array.from({ length: 2 }, () => ({ subscription: { endpoint: 'https://push.example/1' } })),
  )
})

test('whoever has forbidden notices reads where to allow them', async () => {
  fakePushService('denied')
  await open()
  await turnOn.click()
  await expect.element(page.getByText('w ustawieniach przeglądarki')).toBeVisible()
})

test('nothing is offered to a browser that nothing is sent to', async () => {
  await open('')
  await expect.element(page.getByText('Powiadomienia o grafiku')).toBeVisible()
  await expect.element(turnOn).not.toBeInTheDocument()
})

test('in the phone shell notices come once the phone allows them and the person asks for them', async () => {
  const leave = enterPhoneShell(shell)
  await open('')
  await turnOn.click()
  await expect.element(page.getByRole('button', { name: 'Ustawienia aplikacji' })).toBeVisible()
  // The person has allowed notices in the phone's settings meanwhile; the same button now gets
  // through.
  permission = 'granted'
  await turnOn.click()
  await expect.element(isOn).toBeVisible()
  expect((await requestsTo('POST /push/staff/register')).at(-1)?.body).toMatchObject({
    token: 'phone-1',
    personal: true,
  })
  leave()
})
