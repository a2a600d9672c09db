/*
 * Puts people to work through lost answers, a failing server, a dead network and an ended session,
 * then checks what became of their work. Each test has a venue of its own, so nothing but the
 * browser is shared. Troubles are set with `simulate` while people act on their pages; the first
 * three tests then read the platform's own books, and the last one looks at what the dialogs show.
 */
import { expect, test } from 'vitest'
import { finish, ticket } from './stationWork.ts'
import { tableService } from './tableService.ts'
import { fillSignIn, JourneyVenue, useBrowser } from './venue.ts'

useBrowser()

test('an evening on a phone where every third answer is lost and the server restarts', async () => {
  const venue = new JourneyVenue()
  const [waiter, kitchen, bar] = await Promise.all([
    venue.signIn('waiter', 'phone'),
    venue.signIn('kitchen'),
    venue.signIn('bar'),
  ])
  const table = tableService(waiter, '1')
  await table.table('Wolny').waitFor()
  const loseAnswers = () => venue.simulate('/fault', { lose: true, every: 3 })
  await loseAnswers()

  await table.seatGuests()
  await table.choose({
    ZUPY: ['Żurek na zakwasie', 'Żurek na zakwasie'],
    LEMONIADY: ['Lemoniada malinowa'],
  })
  await table.send()
  await ticket(kitchen, '2× Żurek').waitFor()
  await table.choose({ PIEROGI: ['Pierogi ruskie'] })

  await venue.simulate('/clear')
  await venue.simulate('/fault', { status: 503 })
  await venue.simulate('/streams/end')
  // Not awaited here, because `tap` goes on polling until its button is gone, which needs an
  // answer from the server. The kitchen works on meanwhile, and the promise is awaited once the
  // fault is cleared.
  const sending = table.send()
  await finish(kitchen, '2× Żurek')
  await kitchen.getByText('Czeka na wysłanie: 1').waitFor()
  await waiter.getByText('Serwer morenty nie odpowiada').first().waitFor()
  await venue.simulate('/clear')
  await loseAnswers()
  await sending

  await finish(kitchen, 'Ruskie')
  await finish(bar, 'Lem. malina')
  await table.hideOrder()
  // The button counts lines, not portions: two soups, one lemonade and one plate of pierogi make
  // 3.
  await table.serve(3)
  await table.openOrder()
  await table.button('Karta').click()
  await table.openCheckout()
  await table.takeMoney()
  await table.clean()

  // `booksOf` asks for the history just once, so a lost answer would fail the test here.
  await venue.simulate('/clear')
  const { history, ...books } = await venue.booksOf('1', waiter)
  // Had a repeated tap been carried out twice, there would be a second party or a second receipt.
  expect(books).toEqual({ parties: 1, receipts: [106] })
  // Who of the two got through first after the restart is chance.
  expect(history.sort()).toEqual([
    'Basia item_ready 1× Lemoniada malinowa',
    'Kasia cleaned',
    'Kasia closed 106',
    'Kasia item_served 2× Żurek na zakwasie, 1× Lemoniada malinowa, 1× Pierogi ruskie',
    'Kasia opened',
    'Kasia order_added 1× Pierogi ruskie',
    'Kasia order_added 2× Żurek na zakwasie, 1× Lemoniada malinowa',
    'Piotr item_ready 1× Pierogi ruskie',
    'Piotr item_ready 2× Żurek na zakwasie',
  ])
})

test('what a cook marks without a network arrives once and in order, also after a reload', async () => {
  const venue = new JourneyVenue()
  await venue.simulate('/guest/order', { table: '6', dish: 'rosol-z-kury' })
  const kitchen = await venue.signIn('kitchen')
  // Keeps the order in which the platform lists the events, since that order is part of what is
  // checked.
  const ready = async (table: string) => {
    const { history } = await venue.booksOf(table, kitchen)
    return history.filter((event) => event.includes('item_ready'))
  }
  await ticket(kitchen, 'Rosół').waitFor()

  await kitchen.context().setOffline(true)
  for (const dish of ['Rosół', 'Margherita', 'B. klasyk']) await finish(kitchen, dish)
  await kitchen.getByRole('button', { name: /^4 · 1/ }).click()
  await kitchen.getByRole('button', { name: 'Cały stolik gotowy — 4 (1)' }).click()
  // Three single dishes and one whole table make four marks.
  await kitchen.getByText('Czeka na wysłanie: 4').waitFor()
  // The failed reload throws the page away, so the marks have to outlive its memory.
  await expect(kitchen.reload()).rejects.toThrow('ERR_INTERNET_DISCONNECTED')
  await kitchen.context().setOffline(false)
  await kitchen.goto('/desk')

  // Table 4 was marked last. Once its mark is there, the earlier ones must be too if the order was
  // kept, so table 6 is read without polling.
  await expect.poll(() => ready('4')).toEqual(['Piotr item_ready 1× Kotlet schabowy'])
  expect(await ready('6')).toEqual([
    'Piotr item_ready 1× Rosół z kury',
    'Piotr item_ready 1× Margherita',
    'Piotr item_ready 2× Burger klasyczny',
  ])
  // A count doesn't wait. Without a ticket that is known to come, a board still empty would pass
  // for one without the burger.
  await ticket(kitchen, 'Żeberka').waitFor()
  expect(await ticket(kitchen, 'B. klasyk').count()).toBe(0)
})

test('a cook who was signed out elsewhere signs in again, and nothing that waited is lost', async () => {
  const venue = new JourneyVenue()
  const [kitchen, phone] = [await venue.signIn('kitchen'), await venue.signIn('kitchen', 'phone')]
  await ticket(kitchen, 'Margherita').waitFor()
  await kitchen.context().setOffline(true)
  await finish(kitchen, 'Margherita')
  await kitchen.getByText('Czeka na wysłanie: 1').waitFor()

  // Runs inside the phone's page, so that the request goes out from that device, while the offline
  // kitchen can't hear of it yet.
  await phone.evaluate(() =>
    fetch(`${window.runtimeConfig?.apiBase}/api/v1/auth/logout-all`, { method: 'POST' }),
  )
  await kitchen.context().setOffline(false)
  await kitchen.getByText(/^Sesja wygasła/).waitFor()
  await fillSignIn(kitchen, 'kitchen')
  await ticket(kitchen, 'B. klasyk').waitFor()
  // Polled, because the waiting mark is sent on its own after the sign-in, with no tap to wait
  // for.
  await expect
    .poll(async () => (await venue.booksOf('6', kitchen)).history)
    .toContain('Piotr item_ready 1× Margherita')
})

test('guests who couldn’t be seated are seated by the next tap, and never called absent by it', async () => {
  const venue = new JourneyVenue()
  const waiter = await venue.signIn('waiter', 'phone')
  await waiter.getByRole('button', { name: /^3 Zarezerwowany/ }).click()
  const booking = waiter.getByRole('dialog', { name: '3' })
  const seat = booking.getByRole('button', { name: 'Gość przyszedł' })
  await venue.simulate('/fault', { path: '/reservations/', status: 409, error: 'ORDER_NOT_OPEN' })
  // Once the dialog has come to rest.
  await seat.click({ trial: true })
  const before = await seat.boundingBox()
  await seat.click()
  await booking.getByRole('alert').waitFor()
  // If the alert moved the button, a second tap on the same spot could land on another one.
  expect(await seat.boundingBox()).toEqual(before)

  await booking.getByRole('button', { name: 'Nieprzyjście' }).click()
  const question = waiter.getByRole('dialog', { name: 'Nieprzyjście' })
  // The guest's name shows that the question is drawn; only then does a count of 0 mean that the
  // earlier refusal isn't repeated in it.
  await question.getByText('Tomasz Lis').waitFor()
  expect(await question.getByText('To zamówienie jest już zamknięte').count()).toBe(0)
})
