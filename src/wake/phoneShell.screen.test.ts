/*
 * Mounts the wake-up board in a browser page with a fake native plug-in, so that a test can play
 * the phone shell from both sides. `asked` records what the page calls through `tells`, and
 * `listeners` keeps the callbacks that the page hands over, for the test to fire. `pending` and
 * `permission` are shared by both tests and read at the moment of each call, so a test sets them
 * before it opens the tablet.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { logout } from '@/core/session/logout'
import { useAuthStore } from '@/core/session/auth'
import { enterPhoneShell } from '../../tests/screens/phoneShell'
import { renderScreen } from '../../tests/screens/renderScreen'
import { requestsTo } from '../../tests/screens/world'

/** The phone shell's plug-in: what it was asked, and what it tells the page. */
const asked = vi.fn<(what: string, details?: unknown) => void>()
const listeners: Record<string, (payload: object) => void> = {}
let pending: object[] = []
let permission = 'granted'
/**
 * The answer is a function and not a value, so a change to `permission` or `pending` shows in the
 * next call.
 */
const tells = (method: string, answer: () => object = () => ({})) => [
  method,
  async (details: unknown) => {
    asked(method, details)
    return answer()
  },
]
const plugIn = Object.fromEntries([
  ...['setup', 'ack', 'openAppSettings', 'openFullScreenSettings'].map((method) => tells(method)),
  tells('alert', () => ({ posted: true })),
  tells('checkPermissions', () => ({ notifications: permission })),
  tells('requestPermissions', () => ({ notifications: (permission = 'granted') })),
  tells('token', () => ({ token: 'tablet-1' })),
  tells('fullScreen', () => ({ allowed: true })),
  tells('pending', () => ({ alerts: pending })),
  [
    'addListener',
    async ({ eventName }: { eventName: string }, heard: (payload: object) => void) => {
      // One callback is kept per event name; a tablet that is opened later replaces the one
      // before.
      listeners[eventName] = heard
      return eventName
    },
  ],
  ['removeListener', async () => undefined],
])

let leave: () => void
beforeAll(() => {
  leave = enterPhoneShell({ MorentaWake: plugIn as never })
})
afterAll(() => leave())

const board = page.getByRole('alert')
/**
 * Flipping this value fires no `visibilitychange`, so the code under test meets it only where it
 * reads `document.hidden` itself.
 */
const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false)
const wake = (alert: object) => {
  // The id must be that of whoever is signed in, since useStaffWakeAlerts drops alerts that are
  // for others.
  const detail = { userIds: [useAuthStore().userId], alert }
  dispatchEvent(new CustomEvent('morenta:sse:staff.wake', { detail }))
}

async function openTablet(path: string) {
  // Imported here, so that the component's module is loaded after `beforeAll` has entered the
  // shell.
  const { default: StaffWakeAlerts } = await import('./StaffWakeAlerts.vue')
  return renderScreen(StaffWakeAlerts, { as: 'kitchen', path })
}

test('the phone shell lights up the screen while the page sleeps, and for nobody who has left', async () => {
  // Must be set before the mount, because the pending alerts are taken during setup.
  pending = [{ key: 'slept', kind: 'ready', table: '3', dishes: 'Żurek', count: '' }]
  const { router } = await openTablet('/settings')
  await expect.element(board).toHaveTextContent(/Danie do odbioru.*3 · Żurek/)
  await expect
    .poll(async () => (await requestsTo('POST /push/staff/register')).at(-1)?.body)
    .toEqual({ token: 'tablet-1', platform: 'android', lang: 'pl', app: 'qesh' })

  // Of the four alerts below, one is posted. "seen" comes while the page is visible, "dark" while
  // it is hidden; the shell's own "dark" is a known key, and "pushed" came from the shell, so it
  // isn't handed back.
  const posted = () => asked.mock.calls.filter(([what]) => what === 'alert')
  wake({ key: 'seen', kind: 'call', table: '1' })
  hidden.mockReturnValue(true)
  wake({ key: 'dark', kind: 'order', table: '2', count: 1 })
  listeners.alert?.({ key: 'dark', kind: 'order' })
  listeners.alert?.({ key: 'pushed', kind: 'bill', table: '8' })
  await expect.poll(posted).toHaveLength(1)
  // The payload carries strings only: the count 1 becomes '1', and the missing sender becomes ''.
  expect(posted()[0]?.[1]).toMatchObject({
    key: 'dark',
    count: '1',
    from: '',
    body: '2 · 1\u00a0pozycja',
  })
  hidden.mockReturnValue(false)
  // The pointerdown of this click is what empties the board and sends `ack`.
  await board.click({ force: true })
  expect(asked.mock.calls.map(([what]) => what)).toContain('ack')

  listeners.opened?.({ route: '/desk' })
  await expect.poll(() => router.currentRoute.value.path).toBe('/desk')
  // Without `notice` a route is followed only from a screen that is no station's; with it, from
  // anywhere.
  listeners.opened?.({ route: '/waiter' })
  listeners.opened?.({ route: '/me', notice: true })
  await expect.poll(() => router.currentRoute.value.path).toBe('/me')

  await logout()
  // Read once without polling, so the request must be out by the time `logout` resolves.
  expect(await requestsTo('POST /push/staff/unregister')).toHaveLength(1)
})

test('whoever has not agreed yet is asked once, and can try it out in the settings', async () => {
  // The fake `requestPermissions` sets this back to 'granted', which the settings card reads
  // afterwards.
  permission = 'prompt'
  pending = []
  await openTablet('/desk')
  const dialog = page.getByRole('dialog', { name: 'Budzenie tabletu' })
  await dialog.getByRole('button', { name: 'Zezwól' }).click()
  await expect.element(dialog).not.toBeInTheDocument()

  const { default: WakeCard } = await import('./WakeCard.vue')
  const card = await renderScreen(WakeCard)
  await expect.element(card.getByText('Zapalanie ekranu').first()).toBeVisible()
  // The fake shell grants all three things that the wake status reads: notifications, full screen
  // and a token.
  expect(card.getByText('Włączone').elements()).toHaveLength(3)
  await card.getByRole('button', { name: 'Sprawdź budzenie' }).click()
  await expect.element(card.getByRole('status')).toHaveTextContent('Zgaś teraz ekran')
})
