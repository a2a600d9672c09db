/*
 * Drives the start page through its sign-in form and checks where each account ends up: on its own
 * route, on a page that shows its address, or in a dialog with venues to choose from. All tests
 * talk to one simulated server, and two of them reset it before they plant a fault. A fault has to
 * be planted before the sign-in or click whose request it should hit.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useAuthStore } from '@/core/session/auth'
import { renderScreen } from '../../tests/screens/renderScreen'
import { simulate } from '../../tests/screens/world'
import StartPage from './StartPage.vue'

async function signIn(email: string) {
  await page.getByRole('textbox', { name: 'Adres e-mail' }).fill(email)
  await page.getByLabelText('Hasło', { exact: true }).fill('morenta1')
  await page.getByRole('button', { name: 'Zaloguj się' }).click()
}

test('whoever signs in after somebody without a venue gets to their own work', async () => {
  const { router } = await renderScreen(StartPage)
  await signIn('none@demo.pl')
  await expect.element(page.getByText('none@demo.pl')).toBeVisible()

  // The session is dropped while the page stays mounted, so anything it kept from the first person
  // would show up in the second sign-in.
  useAuthStore().clearSession()
  await signIn('waiter@demo.pl')
  await expect.poll(() => router.currentRoute.value.path).toBe('/desk')
})

test('who has no page of their own yet can ask again when the answer failed', async () => {
  await simulate('/reset')
  // `times: 1` lets only the first request fail, so that the one sent by the retry button gets its
  // answer.
  await simulate('/fault', { path: '/auth/resolve-venue', status: 500, times: 1 })
  await renderScreen(StartPage)
  await signIn('none@demo.pl')
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(page.getByText('none@demo.pl')).toBeVisible()
})

test('a venue that can’t be chosen now says why, and the others stay on offer', async () => {
  await simulate('/reset')
  await simulate('/fault', { path: '/auth/active-venue', status: 409, error: 'SHIFT_OPEN' })
  await renderScreen(StartPage)
  await signIn('two@demo.pl')
  const venues = page.getByRole('dialog').getByText(/Demo|Bistro|Sister/)
  await venues.first().click()
  await expect.element(page.getByRole('alert')).toHaveTextContent('Masz otwartą zmianę')
  await expect.element(venues.first()).toBeEnabled()
})
