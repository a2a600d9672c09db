/*
 * Runs the owner's home page in a browser against a simulated server. It covers three things that
 * go on behind the page: figures reloaded by live events, uses of tiles counted on the account,
 * and the nudge towards an unfinished setup. Faults and events are sent to the simulated server,
 * and the tests then poll until the page has caught up.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { lastErrorSummary } from '@/core/api/lastError'
import { liveChannel, liveConnected } from '@/core/live/channel'
import { useAuthStore } from '@/core/session/auth'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import Home from './OwnerHome.vue'

beforeEach(async () => {
  await page.viewport(1024, 768)
  // The setup nudge marks the tab here once it has led the owner away; a leftover mark would keep
  // a later test from being redirected.
  sessionStorage.clear()
  await simulate('/reset')
})

afterEach(() => liveChannel.disconnect())

const link = (name: string | RegExp) => page.getByRole('link', { name })
const revenue = () => document.querySelector('[data-owner="revenue"]')?.textContent ?? ''
const recent = () =>
  [...document.querySelectorAll('[data-recent-tiles] a')].map((tile) => tile.textContent?.trim())

test('the figures follow the evening, and the last ones stay when a load fails', async () => {
  await renderScreen(Home, { as: 'owner' })
  await expect.element(page.getByText('Przychód')).toBeVisible()
  liveChannel.connect()
  // An event sent before the channel is connected could pass unheard.
  await expect.poll(() => liveConnected.value).toBe(true)
  const before = revenue()
  await simulate('/guest/order', { table: '4' })
  await expect.poll(revenue).not.toBe(before)

  const current = revenue()
  // `times: 1` spoils a single answer, so the load after 'session.changed' can succeed and clear
  // the message.
  await simulate('/fault', { path: '/stats/live', status: 403, error: 'FORBIDDEN', times: 1 })
  await simulate('/event', { type: 'writeoff.created' })
  const error = page.getByRole('alert')
  await expect.element(error).toBeVisible()
  expect(revenue()).toBe(current)
  // A report to the platform tells of it.
  expect(lastErrorSummary()).toContain('GET /stats/live')
  await simulate('/event', { type: 'session.changed' })
  await expect.element(error).not.toBeInTheDocument()
})

test('what is used most stands first, on every device', async () => {
  const { router, unmount } = await renderScreen(Home, { as: 'owner' })
  for (const name of [/Raport kasowy/, /Koszty ogólne/, /Raport kasowy/]) {
    // A name can match twice once a recent tile repeats it; `last()` settles on one link.
    await link(name).last().click()
    await expect.poll(() => router.currentRoute.value.path).not.toBe('/')
    await router.push('/')
  }
  // All three uses have to be saved before the page goes, or the second rendering might count too
  // few.
  await expect.poll(async () => (await requestsTo('POST /auth/ui-prefs')).length).toBe(3)
  await unmount()

  await signInAs('owner')
  await renderScreen(Home)
  await expect.poll(recent).toEqual(['Raport kasowy', 'Koszty ogólne'])
})

test('an unfinished setup takes the owner there once, and then only reminds', async () => {
  await simulate('/setup', { missing: ['basics'] })
  const { router, unmount } = await renderScreen(Home, { as: 'owner', path: '/owner' })
  await expect.poll(() => router.currentRoute.value.path).toBe('/owner/setup')
  await unmount()

  // The tab still bears the mark of the first visit, so now just the link appears.
  const second = await renderScreen(Home, { path: '/owner' })
  await expect.element(link('Uzupełnij')).toHaveAttribute('href', '/owner/setup')
  await expect.element(link(/Zanim otworzysz lokal/)).toBeInTheDocument()
  expect(second.router.currentRoute.value.path).toBe('/owner')
})

test('an answer about the setup that comes late takes nobody away from another page', async () => {
  const answers = () => performance.getEntriesByName(address).length
  const address = `${location.origin}${window.runtimeConfig?.apiBase}/api/v1/venue/onboarding`
  await simulate('/setup')
  // The delay leaves time to unmount the page before the answer is there.
  await simulate('/fault', { path: '/venue/onboarding', delay: 300 })
  performance.clearResourceTimings()
  const { router, unmount } = await renderScreen(Home, { as: 'owner', path: '/owner' })
  await unmount()
  await router.push('/desk')
  // Without waiting for the answer, the last check would pass before anything could go wrong.
  await expect.poll(answers).toBe(1)
  // One more round trip gives a wrongful redirect time to happen.
  await useAuthStore().hydrateActiveVenue()
  expect(router.currentRoute.value.path).toBe('/desk')
})
