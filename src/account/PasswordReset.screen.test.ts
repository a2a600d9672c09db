/*
 * Follows a reset link from the mail to the new password, and opens the page without a token. The
 * steps of the first test build on each other: the token must stay unused through the input
 * errors, so that the lost answer and the repeated request can be tried with it.
 */
import { expect, test } from 'vitest'
import { renderScreen } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import { apiCall } from '@/core/api/client'
import PasswordReset from './PasswordReset.vue'

test('the link from the mail sets a new password once', async () => {
  await apiCall('/auth/forgot-password', {
    method: 'POST',
    body: { email: 'bar@demo.pl', lang: 'pl' },
  })
  const mails = JSON.stringify(await simulate('/mail'))
  // Takes what follows 'token=' up to a quote or an ampersand: 'reset?token=abc&lang=pl' gives
  // 'abc'.
  const token = /reset\?token=([^"&]+)/.exec(mails)?.[1] ?? ''
  const screen = await renderScreen(PasswordReset, { path: `/auth/reset?token=${token}` })
  const submit = screen.getByRole('button', { name: 'Zapisz nowe hasło' })

  // Seven characters, one fewer than the minimum.
  await screen.getByLabelText('Hasło', { exact: true }).fill('krotkie')
  await submit.click()
  await expect.element(screen.getByText('Hasło jest za krótkie (min. znaków: 8)')).toBeVisible()
  await screen.getByLabelText('Hasło', { exact: true }).fill('nowehaslo1')
  await screen.getByLabelText('Powtórz hasło').fill('nowehaslo2')
  await submit.click()
  await expect.element(screen.getByText('Hasła nie są takie same')).toBeVisible()
  expect(await requestsTo('POST /auth/reset-password')).toHaveLength(0)

  await screen.getByLabelText('Powtórz hasło').fill('nowehaslo1')
  // The link is used up, and nobody hears of it.
  await simulate('/fault', { path: '/auth/reset-password', lose: true })
  await submit.click()
  await expect.element(screen.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  // The same token and password go out again, and this must end as a success, not as a used link.
  await submit.click()
  await expect.element(screen.getByText('Hasło zostało zmienione', { exact: false })).toBeVisible()
  // After the change the token is gone from the address.
  expect(screen.router.currentRoute.value.fullPath).toBe('/auth/reset')
})

test('without a token there is only the way back', async () => {
  const screen = await renderScreen(PasswordReset, { path: '/auth/reset' })
  await expect.element(screen.getByText('Brak lub nieprawidłowy link resetujący.')).toBeVisible()
  await expect.element(screen.getByRole('link', { name: 'Logowanie' })).toBeVisible()
})
