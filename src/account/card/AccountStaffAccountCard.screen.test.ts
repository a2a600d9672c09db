/*
 * Checks the account card against the simulated server: password, switches, gender, photo, venue
 * and signing out. Faults come in two kinds. One with a `status` refuses the request, and the card
 * has to return to what stood before; one with `lose` does the work but keeps back the answer, and
 * the card has to find out what became of it. A fault lasts until its `times` are used up or
 * `/clear` is called, so clearing comes before any step that needs a working server.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { addAccount } from '@/core/session/accountSwitch'
import { login } from '@/core/session/calls'
import { nameOf } from '../../../platform/seed/people'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import StaffAccountCard from './AccountStaffAccountCard.vue'

/**
 * Looked up anew at each use, so one locator serves every dialog in these tests.
 */
const dialog = page.getByRole('dialog')

async function typePasswords(current: string, next: string, repeated: string) {
  await dialog.getByLabelText('Obecne hasło').fill(current)
  // Without `exact` the label of the repeated password would match too, as it contains these words
  // and case doesn't count.
  await dialog.getByLabelText('Nowe hasło', { exact: true }).fill(next)
  await dialog.getByLabelText('Powtórz nowe hasło').fill(repeated)
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
}

test('a new password is sent once it was repeated, and signs in without its blanks', async () => {
  const screen = await renderScreen(StaffAccountCard, { as: 'bar' })
  await screen.getByRole('button', { name: 'Zmień hasło' }).click()
  await typePasswords('morenta1', 'nowehaslo1', 'nowehaslo2')
  await expect.element(dialog.getByText('Hasła nie są takie same')).toBeVisible()
  // A repetition that differs is caught in the form, before anything is sent.
  expect(await requestsTo('POST /auth/change-password')).toHaveLength(0)

  // Seven characters, one fewer than the minimum of 8.
  await typePasswords('morenta1', 'krotkie', 'krotkie')
  await expect.element(dialog.getByText('Hasło jest za krótkie (min. znaków: 8)')).toBeVisible()
  await simulate('/fault', { path: '/auth/change-password', lose: true })
  await typePasswords('morenta1', 'nowehaslo1 ', 'nowehaslo1 ')
  await expect.element(dialog.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  // The first attempt already changed the password on the server. Sending the same form again,
  // with the old password still in it, has to end as a success.
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect(login('bar@demo.pl', 'nowehaslo1 ')).resolves.toHaveProperty('user')
})

test('what the server refuses goes back to what it was, and what it did without an answer stays', async () => {
  const screen = await renderScreen(StaffAccountCard, { as: 'owner' })
  const reserve = screen.getByRole('checkbox', { name: 'Mogę pracować w zastępstwie' })
  await expect.element(reserve).toBeChecked()
  await simulate('/fault', { path: '/auth/schedule-reserve', status: 500, times: 1 })
  await reserve.click()
  // The click shows the switch off at once, and the refusal puts it back on.
  await expect.element(reserve).toBeChecked()

  const photo = screen.getByRole('checkbox', { name: /moje zdjęcie/ })
  await simulate('/fault', { path: '/auth/photo-to-guests', lose: true })
  await photo.click()
  // After a lost answer `turn` first puts the switch back, then reads the account and finds it on.
  // `busy` ends only after that, so an enabled switch has its final state.
  await expect.element(photo).toBeEnabled()
  await simulate('/clear')
  await expect.element(photo).toBeChecked()
  // The switch ended as wished, so the missing answer isn't reported.
  await expect.element(screen.getByRole('alert')).not.toBeInTheDocument()

  await simulate('/fault', { path: '/auth/gender', status: 500, error: 'FORBIDDEN', times: 1 })
  await screen.getByRole('button', { name: 'Mężczyzna' }).click()
  await expect.element(screen.getByText('Brak uprawnień do tej operacji')).toBeVisible()
  // The store takes the new gender only after the server has, so a refusal leaves it untouched.
  expect(useAuthStore().userGender).toBe('female')
  await simulate('/fault', { path: '/auth/gender', lose: true })
  await screen.getByRole('button', { name: 'Mężczyzna' }).click()
  await expect.poll(() => useAuthStore().userGender).toBe('male')
  await simulate('/clear')
})

test('nobody turns a switch that couldn’t be read; read again, the card knows whose it is', async () => {
  await signInAs('owner')
  // With no address in the store, loading the card has to read the account again. The address
  // expected at the end can only come from there.
  useAuthStore().$patch({ userEmail: null, userFirstName: null })
  // Set to off on the server, while the card starts from on. An unchecked switch after the retry
  // therefore shows a value that was really read.
  await apiCall('/auth/schedule-reserve', { method: 'POST', body: { on: false } })
  await simulate('/fault', { path: '/auth/me', status: 500 })
  const screen = await renderScreen(StaffAccountCard)
  const retry = screen.getByRole('button', { name: 'Spróbuj ponownie' })
  await expect.element(retry).toBeVisible()
  const reserve = screen.getByRole('checkbox', { name: 'Mogę pracować w zastępstwie' })
  await expect.element(reserve).not.toBeInTheDocument()
  await simulate('/clear')
  await retry.click()
  await expect.element(reserve).not.toBeChecked()
  await expect.element(screen.getByText('owner@demo.pl')).toBeVisible()
})

test('a photo is framed and shown, and goes again', async () => {
  const screen = await renderScreen(StaffAccountCard, { as: 'waiter' })
  const canvas = document.createElement('canvas')
  canvas.width = 1000
  canvas.height = 500
  const pixels = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve))
  const input = page.elementLocator(
    screen.container.querySelector('[data-photo-file-input]') ?? document.body,
  )
  // Name and type claim a PNG but the content is text, so it fails only when the browser decodes
  // it.
  await userEvent.upload(input, new File(['no picture'], 'selfie.png', { type: 'image/png' }))
  await expect.element(screen.getByRole('alert')).toBeVisible()

  await userEvent.upload(input, new File([pixels ?? ''], 'selfie.png', { type: 'image/png' }))
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  const photo = screen.getByRole('img', { name: 'Kasia' })
  // The framed part is drawn anew and kept as JPEG, so the address differs in type from the PNG
  // that was chosen.
  await expect.element(photo).toHaveAttribute('src', expect.stringMatching(/^data:image\/jpeg/))

  await simulate('/fault', { path: '/avatars/me', lose: true })
  await screen.getByRole('button', { name: 'Usuń zdjęcie' }).click()
  // The server removed the photo without an answer reaching the card, which has to look for itself
  // and then show no error.
  await expect.element(photo).not.toBeInTheDocument()
  await expect.element(screen.getByRole('alert')).not.toBeInTheDocument()
  await simulate('/clear')
})

test('somebody without a venue sees so, and is signed out also when the server is down', async () => {
  await login('none@demo.pl', 'morenta1').then(({ user }) => useAuthStore().setLoggedIn(user.id))
  // Emptied before hydrating, so that what the card says about the venue comes from the server and
  // not from the store.
  useAuthStore().setActiveVenue(null, null)
  await useAuthStore().hydrateActiveVenue()
  // Starts away from `/`, or the wait for that route after signing out would prove nothing.
  const screen = await renderScreen(StaffAccountCard, { path: '/settings' })
  await expect.element(screen.getByText('Brak przypisanego lokalu')).toBeVisible()

  // The server fails to end the session, yet the device has to forget it and leave the page.
  await simulate('/fault', { path: '/auth/logout', status: 503, times: 1 })
  await screen.getByRole('button', { name: 'Wyloguj', exact: true }).click()
  await dialog.getByRole('button', { name: 'Wyloguj' }).click()
  await expect.poll(() => screen.router.currentRoute.value.path).toBe('/')
  expect(useAuthStore().isLoggedIn).toBe(false)
})

test('whoever signs out of a shared tablet reads who else has to leave it', async () => {
  // The first test gave `bar` another password, so the server is reset before that account is used
  // again.
  await simulate('/reset')
  await signInAs('bar')
  await addAccount({ email: 'waiter@demo.pl', password: 'morenta1' })
  await useAuthStore().hydrateActiveVenue()
  const screen = await renderScreen(StaffAccountCard)
  await screen.getByRole('button', { name: 'Wyloguj', exact: true }).click()
  // The account added last is the one signing out, so the dialog names the other one, `bar`.
  await expect.element(dialog).toHaveTextContent(`wylogujesz też: ${nameOf('bar')}.`)
})
