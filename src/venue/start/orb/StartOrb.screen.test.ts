/*
 * Checks the orb inside a small frame with a router: the count it shows, where its link leads and
 * that it hides within a step. The server is reset and a new owner signed in beforehand.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { VApp } from 'vuetify/components'
import { apiCall } from '@/core/api/client'
import { signInAsNewOwner } from '../../../../tests/screens/newOwner'
import { renderScreen } from '../../../../tests/screens/renderScreen'
import { simulate } from '../../../../tests/screens/world'
import StartOrb from './StartOrb.vue'

beforeEach(async () => {
  await page.viewport(390, 844)
  await simulate('/reset')
  await signInAsNewOwner()
})

/** The frame, as far as the orb needs it. */
const Frame = defineComponent(() => () => {
  return h(VApp, () => [h('div', { id: 'frame-foot' }), h(StartOrb, { role: 'owner' })])
})

test('the next step is two taps away on every page, and out of the way within a step', async () => {
  const { router } = await renderScreen(Frame, { path: '/owner/menu' })
  const orb = page.getByRole('button', { name: 'Zanim otworzysz lokal' })
  await expect.element(orb).toHaveTextContent('0/7')
  // Marked through the API and not on a page: the link then leads to /owner/setup, and the count
  // at the end is 1/7.
  await apiCall('/venue/onboarding/mark', { method: 'POST', body: { step: 'channels' } })
  await orb.click()
  const next = page.getByRole('link', { name: 'Zrób to teraz' })
  await expect.element(next).toHaveAttribute('href', '/owner/setup')
  await next.click()
  // The route changes some time after the click, so the path is polled.
  await expect.poll(() => router.currentRoute.value.path).toBe('/owner/setup')
  await expect.element(orb).not.toBeInTheDocument()
  await router.push('/owner')
  await expect.element(orb).toHaveTextContent('1/7')
})
