/*
 * Follows one person from the invitation to the removal, with the owner's page and the new cook's
 * phone side by side. The link from the simulated mail opens the account, a finished dish proves
 * that it works, and the removal is then tried from every side: the open page, the old link, the
 * password and the kitchen's address. What she did stays in the books.
 */
import { expect, test } from 'vitest'
import { hire } from './crewWork.ts'
import { finish } from './stationWork.ts'
import { JourneyVenue, openTile, press, useBrowser } from './venue.ts'

useBrowser()

test('a cook is invited, works the same evening, and is out everywhere once removed', async () => {
  const venue = new JourneyVenue()
  const owner = await venue.signIn('owner')
  await openTile(owner, '/admin/staff')
  await hire(owner, 'iga@example.com', { role: 'Kucharz', rate: '33' })

  const mails = await venue.simulate<{ email: string; link: string }[]>('/mail')
  const { link = '' } = mails.find(({ email }) => email === 'iga@example.com') ?? {}
  const iga = await venue.newDevice('phone')
  await iga.goto(link)
  await iga.getByRole('textbox', { name: 'Imię albo pseudonim' }).fill('Iga')
  await iga.getByRole('button', { name: 'Kobieta' }).click()
  await iga.getByLabel('Hasło', { exact: true }).fill('igaigaiga')
  await press(iga, 'Załóż konto')
  await iga.waitForURL('**/desk')
  // The dish belongs to an order already waiting at table 6, whose history is read at the end.
  await finish(iga, 'Margherita')

  // The owner's list was loaded before Iga accepted, so it is fetched anew.
  await owner.reload()
  const row = owner.getByRole('row').filter({ hasText: 'iga@example.com' })
  await row.getByText('Aktywne').waitFor()
  await press(row, 'Działania: Iga')
  await owner.getByRole('listitem').filter({ hasText: 'Usuń' }).click()
  await press(owner.getByRole('dialog', { name: 'Usunąć z lokalu: Iga?' }), 'Usuń')
  await row.waitFor({ state: 'detached' })

  // Nobody touches the phone, and it is signed out.
  await iga.getByRole('button', { name: 'Zaloguj się' }).waitFor()
  await iga.goto(link)
  await iga.getByText('Ten link już nie działa.').waitFor()
  await iga.goto('/')
  await iga.getByRole('textbox', { name: 'Adres e-mail' }).fill('iga@example.com')
  await iga.getByLabel('Hasło', { exact: true }).fill('igaigaiga')
  await press(iga, 'Zaloguj się')
  // The password is still accepted: the account outlives the removal and has merely lost its
  // venue.
  await iga.getByText('Konto gotowe — lokalu jeszcze nie ma').waitFor()
  await iga.goto('/kitchen')
  await iga.waitForURL((url) => url.pathname !== '/kitchen')

  // Her name still stands beside the dish although she no longer belongs to the venue.
  const { history } = await venue.booksOf('6', owner)
  expect(history).toContain('Iga item_ready 1× Margherita')
})
