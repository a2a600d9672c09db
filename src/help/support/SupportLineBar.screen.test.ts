/*
 * Runs the bar together with its watcher in a browser, against a simulated server that the tests
 * steer through `simulate`. They cover who sees the bar, who can end the support, and when the
 * current screen is reported. `openPage` signs in and connects before it renders, and `shown`
 * reads back the reports that the server received.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { useRouter } from 'vue-router'
import { liveChannel, liveConnected } from '@/core/live/channel'
import type { VenueRole } from '@/core/session/roles'
import { watchSessionResets } from '@/core/session/sessionReset'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import SupportLineBar from './SupportLineBar.vue'
import { startSupportLineWatcher } from './supportLineWatcher'
import { supportSessions } from './supportSessions'

/**
 * The watcher is started within `setup`, because `useRouter` works by injection and has no router
 * to give outside it.
 */
const AnyPage = defineComponent(() => {
  startSupportLineWatcher(useRouter())
  return () => h(SupportLineBar)
})

const bar = page.getByRole('status')

beforeAll(watchSessionResets)
beforeEach(async () => {
  liveChannel.disconnect()
  await simulate('/reset')
})
// Done here and not at the end of the test, so that a failed test doesn't leave its fake clock to
// the next.
afterEach(() => vi.useRealTimers())
afterAll(() => liveChannel.disconnect())

async function openPage(as: VenueRole, path = '/desk') {
  await signInAs(as)
  liveChannel.connect()
  // The page is rendered only once the channel is up, so that no test begins on a half-made
  // connection.
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  return renderScreen(AnyPage, { path })
}

/** What the consultants were shown, oldest first: "/desk", or "(/desk)" for the periodic reports. */
async function shown() {
  const reports = await requestsTo('POST /venue/support/screen')
  return reports.map(({ body }) => {
    const { path, active } = body as { path: string; active: boolean }
    return active ? path : `(${path})`
  })
}

test('the owner sees each consultant once, and sends them away', async () => {
  await openPage('owner')
  await simulate('/support/start', { supportName: '' })
  await expect.element(bar).toHaveTextContent('Wsparcie morenty jest z Tobą na linii')
  // "Ola " with a blank at its end counts as the "Ola" already there, and the session without a
  // name adds nothing to the brackets.
  for (const supportName of ['Ola', 'Jan', 'Ola ']) {
    await simulate('/support/start', { supportName })
  }
  await expect.element(bar).toHaveTextContent('Wsparcie morenty (Ola, Jan) jest z Tobą na linii')

  // The fault strikes once: the first click brings the alert and leaves the bar, the second gets
  // through.
  await simulate('/fault', { path: '/venue/support/end', status: 500, error: 'X', times: 1 })
  const end = bar.getByRole('button', { name: 'Zakończ wsparcie' })
  await end.click()
  await expect.element(bar.getByRole('alert')).toBeVisible()
  await end.click()
  await expect.element(bar).not.toBeInTheDocument()
})

test('a waiter sees a consultant only while being followed', async () => {
  await openPage('waiter')
  await simulate('/support/start')
  // Waits until the session has arrived; otherwise the check for a missing bar would pass before
  // there was anything to show.
  await vi.waitFor(() => expect(supportSessions.value).toHaveLength(1))
  await expect.element(bar).not.toBeInTheDocument()
  await simulate('/support/follow', { email: 'waiter@demo.pl' })
  await expect.element(bar).toHaveTextContent('Wsparcie morenty (Wiktor)')
  await expect.element(bar.getByRole('button')).not.toBeInTheDocument()
  await simulate('/support/follow', { email: 'bar@demo.pl' })
  await expect.element(bar).not.toBeInTheDocument()
})

test('consultants hear of every move, of taps now and then, and of a quiet screen regularly', async () => {
  await simulate('/support/start')
  // Set before the page opens, so that its intervals run on the fake clock. `setTimeout` stays
  // real.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] })
  const { router } = await openPage('waiter', '/desk?tab=hall')
  const tapAfter = async (seconds: number) => {
    vi.advanceTimersByTime(seconds * 1000)
    await userEvent.click(document.body)
  }
  await expect.poll(shown).toEqual(['/desk?tab=hall'])

  // The tap at 1 s follows the opening report too closely and sends nothing; the one at 11 s sends
  // the second "/desk?tab=hall".
  await tapAfter(1)
  await tapAfter(10)
  await router.push('/waiter')
  await expect.poll(shown).toEqual(['/desk?tab=hall', '/desk?tab=hall', '/waiter'])

  // At 30 s the screen is known from the move at 11 s; at 60 s it is told again.
  vi.advanceTimersByTime(20_000)
  vi.advanceTimersByTime(30_000)
  await expect.poll(async () => (await shown()).slice(3)).toEqual(['(/waiter)'])

  await router.push('/invite?token=secret')
  // The query is left out of this report, though "/desk" kept its own.
  await expect.poll(async () => (await shown()).slice(4)).toEqual(['/invite'])
})

test('a consultant’s own device tells nothing', async () => {
  await simulate('/support/start', { email: 'owner@demo.pl' })
  const { router } = await openPage('owner')
  // The session has to be known before the move, or the silence would prove nothing.
  await vi.waitFor(() => expect(supportSessions.value).toHaveLength(1))
  await router.push('/owner')
  expect(await shown()).toEqual([])
  await expect.element(bar).not.toBeInTheDocument()
})
