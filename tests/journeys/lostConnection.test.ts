/*
 * Cuts chosen devices off while the rest of the venue works on, and checks what they say and what
 * is left to do afterwards. A mark in the kitchen waits on the device and is sent later by itself,
 * whereas a document in the office has to be saved again by hand. The other two tests cover a
 * kitchen whose later code never arrives and a courier who loses the network on the way.
 */
import { expect, test } from 'vitest'
import { readStock } from './books.ts'
import { beginDelivering, delivery } from './deliveryWork.ts'
import { finish, ticket } from './stationWork.ts'
import { tableService } from './tableService.ts'
import { JourneyVenue, openTile, press, useBrowser } from './venue.ts'

useBrowser()

const salmon = 'Filet z łososia'

test('office and kitchen lose the network, and what they did and missed is there afterwards', async () => {
  const venue = new JourneyVenue()
  const [manager, supply, kitchen, waiter] = await Promise.all([
    venue.signIn('manager'),
    venue.signIn('supply', 'phone'),
    venue.signIn('kitchen'),
    venue.signIn('waiter'),
  ])
  await Promise.all([manager.waitForURL('**/manager'), supply.waitForURL('**/supply')])
  await openTile(supply, '/market-intake')
  const bought = supply.getByRole('textbox', { name: 'Dowód wewnętrzny' })
  await bought.fill('1,335 kg filet z łososia po 89 zł')
  await press(supply, 'Rozpoznaj')
  await openTile(manager, '/products')
  // The yardstick for the stock at the end, so it has to be read before the purchase and before
  // anything is served.
  const before = (await readStock(manager, [salmon]))[salmon]

  const offline = [manager, supply, kitchen].map((page) => page.context())
  await Promise.all(offline.map((context) => context.setOffline(true)))
  // Streams opened earlier are ended too, so that no page lives on from one.
  await venue.simulate('/streams/end')
  await finish(kitchen, 'Margherita')
  await kitchen.getByText('Czeka na wysłanie: 1').waitFor()
  await press(supply, 'Zapisz dokument')
  await supply.getByRole('alert').getByText('Brak internetu w tym urządzeniu').waitFor()
  // Whoever still has a network sells on.
  await tableService(waiter, '4').serve(2)

  await Promise.all(offline.map((context) => context.setOffline(false)))
  await supply.getByRole('alert').getByText('Internet wrócił').waitFor()
  // The first attempt was refused with an alert and not kept for later, so it takes a second
  // press.
  await press(supply, 'Zapisz dokument')
  // 118,815, and only once.
  const documents = supply.getByRole('listitem').filter({ hasText: 'Dowód wewnętrzny nr' })
  // 1.335 kg at 89 zł make 118.815, rounded up to 118.82. A document saved twice would match
  // twice, and waiting for a single element would fail.
  await documents.getByText('118,82 zł').waitFor()
  // 1.335 kg came in and 0.2 kg went out meanwhile, which leaves 1.135 more. The manager's page
  // was offline for it and has to catch up on both.
  await expect.poll(async () => (await readStock(manager, [salmon]))[salmon]).toBe(before + 1.135)
  await expect
    .poll(async () => (await venue.booksOf('6', waiter)).history)
    .toContain('Piotr item_ready 1× Margherita')
})

test('a kitchen that loses the network in its first second says so once, and keeps its marks', async () => {
  const venue = new JourneyVenue()
  const kitchen = await venue.signIn('kitchen')
  await ticket(kitchen, 'Margherita').waitFor()
  // Whatever the frame fetches behind the first screen never comes.
  await kitchen.route('**/LaterFrame-*', (route) => route.abort())
  await kitchen.goto('/kitchen')
  await ticket(kitchen, 'Margherita').waitFor()
  await kitchen.context().setOffline(true)
  await venue.simulate('/streams/end')
  await finish(kitchen, 'Margherita')
  await kitchen.getByText('Czeka na wysłanie: 1').waitFor()
  const loss = kitchen.getByText('Brak internetu w tym urządzeniu')
  await loss.first().waitFor()
  // The first message is awaited before counting, as count takes only what is there at that
  // moment.
  expect(await loss.count()).toBe(1)
})

test('a courier without a network is asked at the door all the same', async () => {
  const venue = new JourneyVenue()
  const order = { channel: 'delivery', made: true, dish: 'margherita', address: 'ul. Hoża 27' }
  await venue.simulate('/guest/takeout', order)
  const courier = await beginDelivering(venue, 'courier')
  const parcel = delivery(courier, '#105')
  await press(parcel, 'Biorę')
  await press(parcel, 'Jadę')
  await parcel.getByText('W drodze').waitFor()
  // The code for the question at the door must have been fetched by now, because without a network
  // it couldn't be loaded any more.
  await courier.waitForFunction(() =>
    performance.getEntriesByType('resource').some(({ name }) => name.includes('DeliveryOutcome')),
  )
  await courier.context().setOffline(true)
  await press(parcel, 'Dostarczone')
  // Reaching the question is enough here; it isn't answered, so nothing is sent.
  await courier.getByRole('dialog').getByRole('button', { name: 'Dostarczone' }).waitFor()
})
