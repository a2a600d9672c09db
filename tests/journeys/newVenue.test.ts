/*
 * Takes a new owner through the opening steps on one phone, with interruptions, and then sells a
 * dish from that phone to show that the venue works. A cook invited on the way uses a second phone
 * and finishes the dish. The steps must keep their order, since the progress counts checked inside
 * them depend on it.
 */
import { expect, test } from 'vitest'
import { join, opening } from './opening.ts'
import { finish } from './stationWork.ts'
import { tableService } from './tableService.ts'
import { JourneyVenue, openTile, press, useBrowser } from './venue.ts'

useBrowser()

test('a new owner walks from the invitation to the first dish sold, on a phone', async () => {
  const venue = new JourneyVenue()
  const phone = await join(venue, 'opening@demo.pl', 'Nadia')
  const steps = opening(phone, { isInterrupted: true })
  await steps.answerHowItSells()

  // A record that couldn't be read is no empty form, which would be stored over it.
  await venue.simulate('/fault', { path: '/venue', method: 'GET', status: 403, times: 1 })
  await steps.open('Dane lokalu')
  await phone.getByRole('button', { name: 'Spróbuj ponownie' }).waitFor()
  expect(await phone.getByRole('textbox').count()).toBe(0)
  // The simulated failure happens once, so coming back to the same step afterwards loads the
  // record normally.
  await openTile(phone, '/owner/start')

  await steps.describeVenue('Pod Dębami')
  await steps.setHours()
  await steps.furnish()
  await steps.takeOverMenu()
  await steps.inviteCook('kucharz@example.com')
  const cook = await join(venue, 'kucharz@example.com', 'Iga')
  // The cook has to look before the venue opens; after letGuestsIn this notice would no longer be
  // due.
  await cook.getByText('Lokal jeszcze nie przyjmuje gości').waitFor()

  await steps.letGuestsIn()
  await phone.getByText('Karta: 5 dań').waitFor()
  await phone.getByText(/^Zostało do dopracowania: .*Urządzenie fiskalne/).waitFor()
  await steps.beginDay()

  await openTile(phone, '/desk')
  const table = tableService(phone, 'Stolik 1')
  await table.table('Wolny').click()
  await press(phone, 'Odblokuj')
  await table.seatGuests()
  await table.choose({ ZUPY: ['Zupa dnia'] })
  await table.send()
  await table.hideOrder()
  await finish(cook, 'Zupa dnia')
  await table.tap(phone.getByRole('button', { name: 'Doniesiono', exact: true }))
  await table.openOrder()
  await table.openCheckout()
  await press(phone.getByRole('dialog', { name: 'Zamknięcie rachunku' }), 'Gotówka')
  await table.takeMoney()
  await phone.goto('/cash-report')
  await phone.getByRole('row', { name: /^Nadia Gotówka 18,00/ }).waitFor()
}, 180_000)
