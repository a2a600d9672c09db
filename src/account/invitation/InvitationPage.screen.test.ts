/*
 * Drives the invitation page in a browser, against a simulated server whose faults the tests
 * switch on and off. The cases run from a dead link through joining with a new or an existing
 * account to somebody who already works elsewhere. The server's state outlives a single test, so
 * the order of the tests counts unless one resets it.
 */
import { expect, test } from 'vitest'
import { useAuthStore } from '@/core/session/auth'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'
import InvitationPage from './InvitationPage.vue'

const open = (token: string) => renderScreen(InvitationPage, { path: `/invite?token=${token}` })

// A used token, one with an encoded slash and an empty one look alike to the reader. For the empty
// one useInvitation() has no path to ask and settles on "dead" without a call.
test.each(['used', 'no%2Fsuch', ''])('the link with the token "%s" is dead', async (token) => {
  const screen = await open(token)
  await expect.element(screen.getByText('Ten link już nie działa.')).toBeVisible()
  await expect.element(screen.getByRole('link', { name: 'Zaloguj się' })).toBeVisible()
})

test('a new colleague joins though no answer comes at first', async () => {
  // A lost answer isn't a refusal, so the page must offer another try instead of calling the link
  // dead.
  await simulate('/fault', { path: '/invite/new-waiter', lose: true })
  const screen = await open('new-waiter')
  const retry = screen.getByRole('button', { name: 'Spróbuj ponownie' })
  await expect.element(retry).toBeVisible()
  await simulate('/clear')
  await retry.click()

  await screen.getByRole('textbox', { name: 'Imię albo pseudonim' }).fill('Nina')
  await screen.getByText('Kobieta').click()
  await screen.getByLabelText('Hasło', { exact: true }).fill('morenta1')
  // The account is made, and nobody hears of it.
  await simulate('/fault', { path: '/auth/register', lose: true })
  const register = screen.getByRole('button', { name: 'Załóż konto' })
  await register.click()
  await expect.element(screen.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  // The second press meets an account that exists already, and must still lead to work.
  await register.click()
  await expect.poll(() => screen.router.currentRoute.value.path).toBe('/desk')
})

test('an invitation for somebody else signs the colleague out and asks for the right person', async () => {
  await signInAs('bar')
  const screen = await open('first-job')
  await expect.element(screen.getByText(/Wylogowaliśmy poprzednie konto/)).toBeVisible()
  await expect.element(screen.getByText('none@demo.pl')).toBeVisible()
  expect(useAuthStore().isLoggedIn).toBe(false)

  // Somebody else uses the link up in the meantime.
  await simulate('/fault', {
    path: '/invite/first-job/accept',
    status: 404,
    error: 'Invite not found or already used',
    times: 1,
  })
  // Signing in accepts the invitation by itself, and that call runs into the 404.
  await screen.getByLabelText('Hasło', { exact: true }).fill('morenta1')
  await screen.getByRole('button', { name: 'Zaloguj się' }).click()
  await expect
    .element(screen.getByText('Zaproszenie nieprawidłowe lub już wykorzystane.'))
    .toBeVisible()

  // The fault was good for one call, so this try goes through.
  await screen.getByRole('button', { name: 'Przyjmij zaproszenie' }).click()
  await expect.poll(() => screen.router.currentRoute.value.path).toBe('/desk')
})

test('whoever is at work elsewhere joins, and goes there after the shift', async () => {
  await signInAs('waiter')
  await simulate('/clock-in', { email: 'waiter@demo.pl' })
  const screen = await open('second-job')
  await expect.element(screen.getByText('Menadżer')).toBeVisible()
  await screen.getByRole('button', { name: 'Przyjmij zaproszenie' }).click()
  await expect.element(screen.getByText('Dołączono do lokalu „Demo nad Wisłą”.')).toBeVisible()

  // The shift keeps the session in the old venue, so a waiter's home opens although the invitation
  // was for a manager.
  await screen.getByRole('button', { name: 'Dalej' }).click()
  await expect.poll(() => screen.router.currentRoute.value.path).toBe('/desk')
})

test('whoever joins goes on there, though nobody hears that they have moved', async () => {
  // The test before has used this invitation up and left the waiter clocked in.
  await simulate('/reset')
  await signInAs('waiter')
  const screen = await open('second-job')
  await simulate('/fault', { path: '/auth/active-venue', lose: true })
  await screen.getByRole('button', { name: 'Przyjmij zaproszenie' }).click()
  // The manager's home shows that the move counted without its answer.
  await expect.poll(() => screen.router.currentRoute.value.path).toBe('/manager')
})
