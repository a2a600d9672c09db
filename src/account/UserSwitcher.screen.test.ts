/*
 * Checks how several signed-in people share one device: taking over, starting to add somebody, a
 * colleague whose sessions were ended elsewhere, and removing one. The tests with colleagues need
 * a fixed order: sign in, add the others, hydrate the venue, turn sharing on, then render. The
 * account added last is the current one, and those before it are offered as buttons.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import NoticeHost from '@/components/notices/NoticeHost.vue'
import { runtimeConfig } from '@/core/config'
import { useAuthStore } from '@/core/session/auth'
import { addAccount } from '@/core/session/accountSwitch'
import { useShareDevice } from '@/core/session/shareDevice'
import { nameOf } from '../../platform/seed/people'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { simulate } from '../../tests/screens/world'
import UserSwitcher from './UserSwitcher.vue'

test('whoever takes over is named, also when the network is lost at that moment', async () => {
  await signInAs('bar')
  await addAccount({ email: 'waiter@demo.pl', password: 'morenta1' })
  await useAuthStore().hydrateActiveVenue()
  useShareDevice().setShareDevice(true)
  const { getByRole, getByText, router } = await renderScreen(UserSwitcher)
  await expect.element(getByText(nameOf('waiter'))).toBeVisible()

  // With `lose` the server does its work but the answer never arrives. Here the switch itself
  // succeeds and only the reading of the new person's account is lost.
  await simulate('/fault', { path: '/auth/me', lose: true })
  await getByRole('button', { name: nameOf('bar') }).click()
  await expect.poll(() => router.currentRoute.value.path).toBe('/desk')
  await expect.element(getByRole('button', { name: nameOf('waiter') })).toBeVisible()
  await simulate('/clear')

  // What is done from now on counts as the other one's, though nobody heard that they took over.
  await simulate('/fault', { path: '/auth/switch', lose: true })
  // This time the answer to the switch is lost. The button for `bar` shows that the screen has
  // moved on to `waiter` all the same.
  await getByRole('button', { name: nameOf('waiter') }).click()
  await expect.element(getByRole('button', { name: nameOf('bar') })).toBeVisible()
  await simulate('/clear')
})

test('whoever thinks better of joining leaves no password behind', async () => {
  await signInAs('bar')
  useShareDevice().setShareDevice(true)
  const screen = await renderScreen(UserSwitcher)
  async function open() {
    await screen.getByRole('button', { name: 'Zmień użytkownika' }).click()
    await screen.getByText('Dodaj użytkownika').click()
  }
  await open()
  const password = screen.getByLabelText('Hasło')
  await password.fill('morenta1')
  await screen.getByRole('button', { name: 'Anuluj' }).click()
  await expect.element(password).not.toBeInTheDocument()
  await open()
  // A locator searches anew at each use, so this is the field of the form opened second, not the
  // one that was filled.
  await expect.element(password).toHaveValue('')
})

test('a colleague who was signed out elsewhere is offered no more, and whoever tries reads why', async () => {
  await signInAs('bar')
  await addAccount({ email: 'waiter@demo.pl', password: 'morenta1' })
  await useAuthStore().hydrateActiveVenue()
  useShareDevice().setShareDevice(true)
  const screen = await renderScreen(() => [h(NoticeHost), h(UserSwitcher)])
  const colleague = screen.getByRole('button', { name: nameOf('bar') })
  await expect.element(colleague).toBeVisible()

  // Plays a second device. `credentials: 'omit'` keeps the browser's cookies out of it, so this
  // sign-in doesn't touch the session of the tablet. An empty token adds no header, since
  // spreading an empty string adds nothing.
  const phone = (path: string, body: object, token = '') =>
    fetch(`${runtimeConfig().apiBase}/api/v1/auth/${path}`, {
      method: 'POST',
      credentials: 'omit',
      headers: { 'Content-Type': 'application/json', ...(token && { Authorization: token }) },
      body: JSON.stringify(body),
    })
  const signedIn = await phone('login', { email: 'bar@demo.pl', password: 'morenta1' })
  const { data } = (await signedIn.json()) as { data: { token: string } }
  // Ends the sessions of `bar` everywhere, the one on the tablet included. The screen isn't told,
  // so the button is still there to be clicked and the refusal comes only then.
  await phone('logout-all', {}, `Bearer ${data.token}`)

  await colleague.click()
  await expect.element(screen.getByText(/nie jest już zalogowana na tym/)).toBeVisible()
  await expect.element(colleague).not.toBeInTheDocument()
})

test('without an answer a colleague has gone all the same, and the others stay', async () => {
  await signInAs('bar')
  await addAccount({ email: 'waiter@demo.pl', password: 'morenta1' })
  await addAccount({ email: 'kitchen@demo.pl', password: 'morenta1' })
  await useAuthStore().hydrateActiveVenue()
  useShareDevice().setShareDevice(true)
  const screen = await renderScreen(() => [h(NoticeHost), h(UserSwitcher)])
  const chip = (person: 'bar' | 'waiter') => screen.getByRole('button', { name: nameOf(person) })
  await expect.element(chip('bar')).toBeVisible()

  await simulate('/fault', { path: '/auth/remove-account', lose: true })
  await screen.getByRole('button', { name: 'Zmień użytkownika' }).click()
  await screen.getByText(`${nameOf('bar')} · `).click()
  await expect.element(chip('bar')).not.toBeInTheDocument()
  // The removal went through on the server and the chip is gone, so a notice about the missing
  // answer would only mislead.
  await expect.element(screen.getByText('Serwer morenty nie odpowiada')).not.toBeInTheDocument()

  // The short path covers the whole group of account calls, and without `times` the fault lasts
  // until `/clear`. A second attempt inside the switch would fail as well.
  await simulate('/fault', { path: '/auth', status: 500 })
  await chip('waiter').click()
  await expect.element(screen.getByRole('alert')).toBeVisible()
  // A failed switch must leave the colleague on offer and clickable, unlike one whose session is
  // known to have ended.
  await expect.element(chip('waiter')).toBeEnabled()
  await simulate('/clear')
})
