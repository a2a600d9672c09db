/*
 * Two couriers on phones and a manager at the map work through one shared venue, once undisturbed
 * and once while a fault loses answers. Guests order through the venue's simulated side,
 * beginDelivering puts each courier on duty, and delivery finds a parcel by its codes on whichever
 * page is asked. What one person does is mostly checked on another's page, so the steps must keep
 * their order. At the end the printed receipts show whether anything was charged twice.
 */
import type { Locator, Page } from 'playwright'
import { expect, test } from 'vitest'
import { beginDelivering, delivery } from './deliveryWork.ts'
import { JourneyVenue, press, useBrowser } from './venue.ts'

useBrowser()

/**
 * On the longitude of venuePlace in deliveryWork.ts and 0.0055° further north, which is about 610
 * m. The mark therefore has a clear distance to travel, almost all of it upwards.
 */
const onTheWay = { latitude: 52.2352, longitude: 21.0122 }

/** Where a mark stands on the map, seen from the venue's (px). */
async function awayFromVenue(manager: Page, mark: Locator): Promise<number> {
  const [there, here] = [
    await mark.boundingBox(),
    await manager.locator('.map-mark--venue').boundingBox(),
  ]
  // A mark that isn't drawn has no box and counts as 0 px away, so a poll for a greater distance
  // goes on instead of failing.
  return there && here ? Math.round(Math.hypot(there.x - here.x, there.y - here.y)) : 0
}

test.each([
  ['an evening', false],
  ['an evening on which every third answer is lost', true],
])('two couriers and a manager bring all guests of %s their food', async (_, losesAnswers) => {
  const venue = new JourneyVenue()
  const order = { channel: 'delivery', made: true, dish: 'margherita' }
  // A count of 2 makes two guests at one address, #105 and #106, and the next order becomes #107.
  // The couriers find their parcels by these numbers, so the order of the two calls matters.
  await venue.simulate('/guest/takeout', { ...order, count: 2, address: 'ul. Hoża 27' })
  await venue.simulate('/guest/takeout', { ...order, address: 'ul. Puławska 2', collect: 'cash' })
  const [kuba, iga, manager] = await Promise.all([
    beginDelivering(venue, 'courier', { ownClock: true }),
    beginDelivering(venue, 'rider', { ownClock: true }),
    venue.signIn('manager'),
  ])
  await manager.waitForURL('**/manager')
  await manager.goto('/courier')
  const onMap = manager.locator('.map-mark--courier').filter({ hasText: 'Kuba' })
  await onMap.waitFor()
  // Starts only after everyone is signed in and Kuba is on the map, so the preparations don't
  // depend on lost answers.
  if (losesAnswers) await venue.simulate('/fault', { lose: true, every: 3 })

  // Two guests in one house are one way.
  await press(delivery(kuba, '#105 + #106'), 'Biorę')
  await press(delivery(kuba, '#105 + #106'), 'Jadę')
  await delivery(kuba, '#105 + #106').getByText('W drodze').waitFor()
  // Timers due within these 20 seconds fire at once instead of being waited for. It needs the
  // clock that ownClock installed before the sign-in.
  await kuba.clock.fastForward(20_000)
  await kuba.context().setGeolocation(onTheWay)
  await manager.getByRole('article', { name: 'Kuba' }).getByText('2 torby').waitFor()
  await expect.poll(() => awayFromVenue(manager, onMap), { timeout: 40_000 }).toBeGreaterThan(30)

  // Nobody opens the door, and the guest still owes the money.
  await press(delivery(iga, '#107'), 'Biorę')
  await press(delivery(iga, '#107'), 'Jadę')
  await delivery(iga, '#107')
    .getByText(/Pobierz gotówką\s*45,40/)
    .waitFor()
  await press(delivery(iga, '#107'), 'Zapytaj gościa')
  await iga.getByPlaceholder('Pytanie do gościa').fill('Nikt nie otwiera. Gdzie zostawić?')
  await press(iga.getByRole('dialog'), 'Wyślij')
  await iga.getByRole('dialog').waitFor({ state: 'hidden' })
  await venue.simulate('/guest/chat', { number: '107', text: 'Pieniądze są pod wycieraczką' })
  await delivery(iga, '#107').getByText('Pieniądze są pod wycieraczką').waitFor()

  await press(delivery(iga, '#107'), 'Dostarczone')
  await iga.getByRole('radio', { name: 'Pod drzwiami' }).click()
  await iga.getByRole('textbox', { name: 'Gdzie dokładnie' }).fill('Na półce po lewej')
  // The phone's own screen serves as the photograph, so no picture file has to be kept beside the
  // test.
  const picture = { name: 'door.png', mimeType: 'image/png', buffer: await iga.screenshot() }
  await iga.locator('[data-photo-file-input]').setInputFiles(picture)
  await iga.getByRole('dialog').getByRole('img').waitFor()
  await press(iga.getByRole('dialog'), 'Dostarczone')
  await delivery(iga, '#107').waitFor({ state: 'hidden' })

  await press(delivery(kuba, '#105 + #106'), 'Dostarczone')
  await press(kuba.getByRole('dialog'), 'Dostarczone')
  await delivery(kuba, '#105 + #106').waitFor({ state: 'hidden' })

  // What nobody takes is given to somebody.
  await press(delivery(manager, '#102'), 'Przydziel kuriera')
  await manager.getByRole('dialog').getByRole('button', { name: /Iga/ }).click()
  await delivery(manager, '#102').waitFor({ state: 'hidden' })
  // The button offered is the one for setting off, so a parcel given by the manager needs no
  // taking first.
  await delivery(iga, '#102').getByRole('button', { name: 'Jadę' }).waitFor()

  const proof = manager.getByRole('listitem').filter({ hasText: '#107' })
  await proof.getByText('Iga · Pod drzwiami').waitFor()
  await press(proof, 'Zdjęcie z doręczenia: #107')
  await manager.getByRole('dialog').getByRole('img').waitFor()

  await venue.simulate('/clear')
  // #105, #106 and #107. The parcel #102 was only handed to Iga and doesn't count.
  await manager.getByText('Dostarczone dziś (3)').waitFor()
  // One for each guest, however they paid and whatever answers were lost.
  const receipts = await venue.simulate<{ total: number }[]>('/printer/receipts')
  // A repeated request that charged again would add a fourth entry, and a lost one would leave
  // fewer than three.
  expect(receipts.map(({ total }) => total)).toEqual([45.4, 45.4, 45.4])
})
