/*
 * Walks two people through one mounted page for deleting an account: a founder who is held back
 * because of their venues, and a courier whose account really goes. Between them the dialog is
 * closed and the session cleared, which brings the sign-in form back. The deletion lasts on the
 * simulated server, so the courier can't sign in afterwards.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { useAuthStore } from '@/core/session/auth'
import { login } from '@/core/session/calls'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'
import DeleteAccountPage from './DeleteAccountPage.vue'

const dialog = page.getByRole('dialog')

async function signIn(email: string) {
  await page.getByRole('textbox', { name: 'Adres e-mail' }).fill(email)
  await page.getByLabelText('Hasło', { exact: true }).fill('morenta1')
  await page.getByRole('button', { name: 'Zaloguj się' }).click()
}

test('a founder has to hand the venues over first, anybody else is gone for good', async () => {
  const screen = await renderScreen(DeleteAccountPage, { path: '/delete-account' })
  await expect.element(screen.getByRole('button', { name: 'Zaloguj się' })).toBeVisible()
  // Only signing in is offered here, as a new account would be of no use for deleting one.
  await expect.element(screen.getByRole('tab', { name: 'Rejestracja' })).not.toBeInTheDocument()
  await signIn('founder@demo.pl')
  await expect.element(screen.getByText('Feliks')).toBeVisible()

  await screen.getByRole('button', { name: 'Usuń konto' }).click()
  const confirm = dialog.getByRole('button', { name: 'Usuń konto na zawsze' })
  // Stays disabled until a password is typed, so a single click can't delete anything.
  await expect.element(confirm).toBeDisabled()
  await dialog.getByLabelText('Wpisz hasło').fill('morenta1')
  await confirm.click()
  // The refusal names both venues that have to be handed over, and the founder's account remains.
  await expect.element(dialog.getByText('Demo nad Wisłą, Demo w parku')).toBeVisible()
  await dialog.getByRole('button', { name: 'Anuluj' }).click()

  useAuthStore().clearSession()
  await signIn('courier@demo.pl')
  await screen.getByRole('button', { name: 'Usuń konto' }).click()
  // The page was never mounted anew, so a refusal kept from the founder would show here.
  await expect.element(dialog.getByText('Demo nad Wisłą, Demo w parku')).not.toBeInTheDocument()
  await dialog.getByLabelText('Wpisz hasło').fill('morenta1')
  // The account is gone, and so is the session that could hear of it.
  await simulate('/fault', { path: '/auth/delete-account', lose: true })
  await confirm.click()
  // The answer is lost and the session ended with the account, yet the dialog has to report the
  // deletion as done.
  await expect.element(dialog.getByText('Konto zostało usunięte.')).toBeVisible()
  expect(useAuthStore().isLoggedIn).toBe(false)
  await dialog.getByRole('button', { name: 'Zamknij' }).click()
  await expect.poll(() => screen.router.currentRoute.value.path).toBe('/')
  // Asks the server itself, since an empty session on the device would not prove that the account
  // is gone.
  await expect(login('courier@demo.pl', 'morenta1')).rejects.toThrow('LOGIN_ERROR')
})
