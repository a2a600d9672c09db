/*
 * Mounts the sign-in card and takes it through signing in, registering and asking for a reset
 * link. The tests fill in fields by their Polish labels, press the buttons and read the messages.
 * Where the server's part matters, they make it fail or wait with simulate, or count what reached
 * it with requestsTo.
 */
import { expect, test } from 'vitest'
import { renderScreen } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import { useAuthStore } from '@/core/session/auth'
import AuthCard from './AuthCard.vue'

test('says what is missing before it asks the server', async () => {
  const screen = await renderScreen(AuthCard, { props: { allowRegister: false } })
  await screen.getByRole('textbox', { name: 'Adres e-mail' }).fill('kasia')
  await screen.getByRole('button', { name: 'Zaloguj się' }).click()
  await expect.element(screen.getByText('Nieprawidłowy adres e-mail')).toBeVisible()
  await expect.element(screen.getByText('Podaj hasło')).toBeVisible()
  // 'kasia' is no address and the password is empty; with no request sent, both messages must come
  // from the card itself.
  expect(await requestsTo('POST /auth/login')).toHaveLength(0)
})

test('tells a wrong password from a server that is down, and keeps what was typed', async () => {
  const screen = await renderScreen(AuthCard, { props: { allowRegister: false } })
  await screen.getByRole('textbox', { name: 'Adres e-mail' }).fill('waiter@demo.pl')
  // Without exact, the label would also match longer ones that contain the word.
  await screen.getByLabelText('Hasło', { exact: true }).fill('wrong')
  await screen.getByRole('button', { name: 'Zaloguj się' }).click()
  await expect.element(screen.getByText('Błąd logowania. Sprawdź dane.')).toBeVisible()

  await screen.getByLabelText('Hasło', { exact: true }).fill('morenta1')
  // The page of a café's network knows nothing of passwords.
  await simulate('/fault', { path: '/auth/login', status: 401, times: 1 })
  // The password is right this time, so the 401 comes from the fault alone and must not be shown
  // as a wrong password. With times at 1, the next try gets through.
  await screen.getByRole('button', { name: 'Zaloguj się' }).click()
  await expect.element(screen.getByText('Serwer morenty nie odpowiada')).toBeVisible()

  await screen.getByRole('button', { name: 'Zaloguj się' }).click()
  await expect.poll(() => useAuthStore().venueRole).toBe('waiter')
  // The button was pressed three times, but only the try that succeeded may emit.
  expect(screen.emitted('success')).toEqual([[useAuthStore().userId, 'login']])
})

test('somebody who has an account already is led to sign in', async () => {
  const screen = await renderScreen(AuthCard, { props: { initialTab: 'register' } })
  await screen.getByRole('textbox', { name: 'Imię albo pseudonim' }).fill('Kasia')
  await screen.getByRole('button', { name: 'Kobieta' }).click()
  // The same address signs in as a waiter in the test above, so it is taken.
  await screen.getByRole('textbox', { name: 'Adres e-mail' }).fill('waiter@demo.pl')
  await screen.getByLabelText('Hasło', { exact: true }).fill('morenta1')
  await screen.getByRole('button', { name: 'Załóż konto' }).click()
  await expect.element(screen.getByText('Ten adres ma już konto', { exact: false })).toBeVisible()
  const email = screen.getByRole('textbox', { name: 'Adres e-mail' })
  // The address typed for the new account is carried over, so that only signing in is left to do.
  await expect.element(email).toHaveValue('waiter@demo.pl')
  await expect.element(screen.getByRole('button', { name: 'Zaloguj się' })).toBeVisible()
})

test('a reset link is sent, and an unknown address is named', async () => {
  const screen = await renderScreen(AuthCard, { props: { allowRegister: false } })
  await screen.getByRole('textbox', { name: 'Adres e-mail' }).fill('nobody@demo.pl')
  await screen.getByRole('button', { name: 'Nie pamiętasz hasła?' }).click()
  await screen.getByRole('button', { name: 'Wyślij link' }).click()
  await expect
    .element(screen.getByText('Ten adres e-mail nie jest zarejestrowany', { exact: false }))
    .toBeVisible()
  await screen.getByRole('textbox', { name: 'Adres e-mail' }).fill('waiter@demo.pl')
  await screen.getByRole('button', { name: 'Wyślij link' }).click()
  await expect.element(screen.getByText('Wysłaliśmy link', { exact: false })).toBeVisible()

  // The address is corrected while the link to another one is on its way.
  const send = screen.getByRole('button', { name: 'Wyślij link' })
  // A delay of 60,000 ms keeps the request waiting while the address is changed below.
  await simulate('/fault', { path: '/auth/forgot-password', delay: 60_000 })
  await send.click()
  await screen.getByRole('textbox', { name: 'Adres e-mail' }).fill('bar@demo.pl')
  await simulate('/clear')
  // This wait comes first: while the request is still running, a missing message would prove
  // nothing.
  await expect.element(send).not.toHaveClass('v-btn--loading')
  await expect.element(screen.getByRole('status')).not.toBeInTheDocument()
})
