/*
 * Covers the life of an account on a phone: joining by invitation, sharing the device with a
 * manager, signing out and, in a second test with another person, deletion. The first test changes
 * settings as one person and reads them as the other, so it depends on who is active at each step.
 * Theme and language have to follow the person and not the phone.
 */
import { expect, test } from 'vitest'
import { JourneyVenue, joinDevice, useBrowser } from './venue.ts'

useBrowser()

test('a new waiter joins with the link from the mail, settles in and shares the phone', async () => {
  const venue = new JourneyVenue()
  const mails = await venue.simulate<{ email: string; link: string }[]>('/mail')
  const { link = '' } = mails.find(({ email }) => email === 'new@demo.pl') ?? {}
  const phone = await venue.newDevice('phone')
  await phone.goto(link)
  await phone.getByRole('heading', { name: 'Demo' }).waitFor()
  await phone.getByRole('textbox', { name: 'Imię albo pseudonim' }).fill('Iga')
  await phone.getByRole('button', { name: 'Kobieta' }).click()
  await phone.getByLabel('Hasło', { exact: true }).fill('igaigaiga')
  await phone.getByRole('button', { name: 'Załóż konto' }).click()
  await phone.waitForURL('**/desk')
  await phone.getByRole('heading', { name: 'Sala główna' }).first().waitFor()

  // Both people reach their settings through this helper. It takes the labels as arguments because
  // they depend on the language in use.
  const openSettings = async (menu: string, settings: string) => {
    await phone.getByRole('button', { name: menu, exact: true }).first().click()
    await phone.getByRole('navigation').getByRole('link', { name: settings }).click()
    await phone.waitForURL('**/settings')
  }
  const theme = () => phone.evaluate(() => document.documentElement.dataset['theme'])
  await openSettings('Menu', 'Ustawienia')
  await phone.getByRole('radio', { name: /^Jasny/ }).click()
  // The phone is marked as shared before the manager joins on it; later Iga is picked by name on
  // the settings page without signing in again.
  await phone.getByRole('checkbox', { name: /^Współdzielony tablet/ }).click()
  await phone.getByRole('button', { name: 'Pulpit' }).click()
  await phone.waitForURL('**/desk')

  await joinDevice(phone, 'manager')
  await phone.waitForURL('**/manager')
  // Iga has just chosen the light theme, so a dark one here shows that her choice did not pass to
  // the manager.
  expect(await theme()).toBe('dark')
  await openSettings('Menu', 'Ustawienia')
  await phone.getByRole('button', { name: 'Polski' }).click()
  await phone.getByText('Deutsch').click()
  await phone.getByRole('heading', { name: 'Einstellungen' }).waitFor()

  await phone.getByRole('main').getByRole('button', { name: 'Iga' }).click()
  await phone.waitForURL('**/desk')
  await openSettings('Menu', 'Ustawienia')
  // The Polish heading shows that the manager's switch to German left Iga's language alone.
  await phone.getByRole('heading', { name: 'Ustawienia' }).waitFor()
  expect(await theme()).toBe('light')

  await phone.getByRole('button', { name: 'Wyloguj', exact: true }).click()
  await phone.getByRole('dialog').getByRole('button', { name: 'Wyloguj' }).click()
  await phone.getByRole('button', { name: 'Zaloguj się' }).waitFor()
  // The invitation was used up when the account was made, so the same link must now be refused.
  await phone.goto(link)
  await phone.getByText('Ten link już nie działa.').waitFor()
})

test('whoever deletes their account reads that it is gone before the sign-in page takes over', async () => {
  const phone = await new JourneyVenue().signIn('bar', 'phone')
  await phone.waitForURL('**/desk')
  await phone.goto('/settings')
  await phone.getByRole('button', { name: 'Usuń konto' }).click()
  await phone.getByLabel('Wpisz hasło').fill('morenta1')
  await phone.getByRole('button', { name: 'Usuń konto na zawsze' }).click()
  await phone.getByText('Konto zostało usunięte.').waitFor()
  // The message stays until it is closed, and only then is the sign-in button looked for.
  await phone.getByRole('button', { name: 'Zamknij' }).click()
  await phone.getByRole('button', { name: 'Zaloguj się' }).waitFor()
})
