/*
 * Checks that the venue switcher follows whoever is signed in, and that a refused change of venue
 * is explained. Both tests start with a founder who has several venues, signed in by calls and not
 * through a form.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import NoticeHost from '@/components/notices/NoticeHost.vue'
import { useAuthStore } from '@/core/session/auth'
import { login } from '@/core/session/calls'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { simulate } from '../../tests/screens/world'
import VenueSwitcher from './VenueSwitcher.vue'

async function signInFounder() {
  const { user } = await login('founder@demo.pl', 'morenta1')
  // The id goes into the store first, so that the venue is read for somebody who already counts as
  // signed in.
  useAuthStore().setLoggedIn(user.id)
  await useAuthStore().hydrateActiveVenue()
}

test('whoever takes over a shared tablet is offered their own venues only', async () => {
  await signInFounder()
  const { getByRole } = await renderScreen(VenueSwitcher)
  await expect.element(getByRole('button')).toBeVisible()
  // Replaces the person beneath the mounted switcher. Nothing is rendered again by the test, so
  // the button has to vanish by itself.
  await signInAs('waiter')
  await expect.element(getByRole('button')).not.toBeInTheDocument()
})

test('whoever is still clocked in reads why they stay in this venue', async () => {
  await signInFounder()
  // The reason appears as a notice, so the host that shows notices is rendered beside the
  // switcher.
  const screen = await renderScreen(() => [h(NoticeHost), h(VenueSwitcher)])
  const refusal = { path: '/auth/active-venue', status: 409, error: 'SHIFT_OPEN' }
  await simulate('/fault', refusal)
  await screen.getByRole('button', { name: 'Demo nad Wisłą' }).click()
  await screen.getByText('Demo w parku').click()
  await expect.element(screen.getByText(/^Masz otwartą zmianę/)).toBeVisible()
  await simulate('/clear')
})
