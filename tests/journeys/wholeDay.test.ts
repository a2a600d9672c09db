/*
 * Follows one venue through a working day and checks that payments, receipts, stock and the
 * owner's figures tell the same story. Goods are bought, dishes are made and sold at the counter,
 * at a table and by delivery, then the buffet and the day are closed and the cheese is counted.
 * The end is compared with readings from the start, so these have to be taken before anything is
 * bought or sold. Steps run in parallel only where each works on a page of its own.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { round3, sumMoney } from '../../src/core/money.ts'
import { readFigures, readPayments, readStock } from './books.ts'
import { turnDay } from './crewWork.ts'
import { beginDelivering, bringToDoor } from './deliveryWork.ts'
import { finish, makeAhead } from './stationWork.ts'
import { approveCount, buyGoods, countGoods } from './storeWork.ts'
import { tableService } from './tableService.ts'
import { JourneyVenue, openTile, press, useBrowser } from './venue.ts'

useBrowser()

const goods = [
  'Mozzarella',
  'Żeberka wieprzowe',
  'Miód',
  'Pudełko na pizzę 32 cm',
  'Torba papierowa',
] as const
/**
 * The amounts tell two ways of rounding apart: line by line it is 327,11 + 229,56 = 556,67, while
 * the unrounded sum of 556,66 would be a grosz less.
 */
const bought = '12,115 kg mozzarella po 27 zł, 7,405 kg żeberka wieprzowe po 31 zł'

/** A large pizza with more cheese. Owners look on until they unlock the board. */
async function sellPizzaToGo(owner: Page) {
  await openTile(owner, '/desk')
  await owner.getByRole('tab', { name: /^Wydawanie/ }).click()
  await press(owner, 'Sprzedaż przy ladzie')
  const till = owner.getByRole('dialog', { name: 'Sprzedaż przy ladzie' })
  await press(till, 'Na wynos')
  await till.getByRole('tab', { name: 'PIZZA', exact: true }).click()
  await till.getByRole('listitem').getByRole('button', { name: 'Margherita' }).first().click()
  const steps = owner.getByRole('dialog').filter({ hasText: 'Skomponuj' })
  await steps.getByRole('radio', { name: '45 cm' }).click()
  await steps.getByRole('button', { name: /^Na wierzch/ }).click()
  await steps.getByRole('checkbox', { name: /^Mozzarella/ }).click()
  await steps.getByRole('button', { name: 'Podsumowanie' }).click()
  await steps.getByRole('button', { name: /^Dodaj ·/ }).click()
  // On the locked board this press doesn't finish the sale yet. After unlocking, the same payment
  // is pressed again, with the pizza still in the till.
  await press(till, 'Gotówka')
  await press(owner, 'Odblokuj')
  await press(till, 'Gotówka')
  const sold = till.getByRole('status').filter({ hasText: 'Numer' })
  // Read before the till is closed, because the number stands inside its dialog.
  const number = await sold.locator('strong').first().textContent()
  await till.getByTitle('Zamknij').click()
  return number ?? ''
}

/** Regular guests pay a tenth less, leave a tip, and have not enough cash. */
async function takeMoney(waiter: Page, table: ReturnType<typeof tableService>) {
  await table.serve(2)
  await table.openOrder()
  await table.openCheckout()
  const checkout = waiter.getByRole('dialog', { name: 'Zamknięcie rachunku' })
  await press(checkout, 'Upust na rachunek')
  await press(waiter, 'Daj upust')
  await press(checkout, 'Mieszana')
  await checkout.getByRole('radio', { name: /^10,00/ }).click()
  // The bill of 84,00 less a tenth is 75,60, and the tip makes it 85,60. With 50 in cash, 35,60 is
  // left for the card.
  await checkout.getByRole('textbox', { name: 'Gotówką' }).fill('50')
  await table.takeMoney()
}

test('from the delivery to the count, stock, sales, cash and documents agree', async () => {
  const venue = new JourneyVenue()
  await venue.simulate('/last-guests-leave')
  await venue.simulate('/day', { open: false })
  const [owner, supply] = await Promise.all([
    venue.signIn('owner'),
    venue.signIn('supply', 'phone'),
  ])
  await Promise.all([owner.waitForURL('**/owner'), supply.waitForURL('**/supply')])
  const before = await readFigures(owner)
  await turnDay(owner, 'Rozpocznij dzień')

  await openTile(supply, '/products')
  // Has to be read before `buyGoods` runs, or the purchase would be counted twice in the expected
  // stock.
  const stock = await readStock(supply, goods)
  const [waiter, kitchen, courier] = await Promise.all([
    venue.signIn('waiter'),
    venue.signIn('kitchen'),
    beginDelivering(venue, 'courier'),
    // Each line is rounded for itself: 327,105 and 229,555.
    buyGoods(supply, bought, '556,67 zł'),
  ])
  // These 5,1 come back in the last stock check as 25,5 portions, which take 5,61 kg of ribs and
  // 0,31875 of honey.
  await makeAhead(kitchen, 'Żeberka', '5,1', 'Wydane')
  await kitchen.getByRole('tab', { name: /^Zamówienia/ }).click()

  const table = tableService(waiter, '1')
  async function seatBooking() {
    // Five minutes ahead is near enough for the board to show the table as soon to be taken, which
    // the next line looks for.
    await venue.simulate('/guest/book', { table: '1', guestName: 'Ewa Lis', inMinutes: 5 })
    await table.table('Wkrótce rezerwacja').click()
    await press(waiter, 'Gość przyszedł')
    await table.openOrder()
    await table.choose({ 'DANIA GŁÓWNE': ['Żeberka w miodzie'], ZUPY: ['Krem z pomidorów'] })
    await table.send()
    await table.hideOrder()
  }
  const atTheDoor = { channel: 'delivery', dish: 'margherita', collect: 'cash' }
  const [[brought], toGo] = await Promise.all([
    venue.simulate<[{ number: string }]>('/guest/takeout', atTheDoor),
    sellPizzaToGo(owner),
    seatBooking(),
  ])
  // Two of the tickets are for a Margherita, so one is found by its order number and the other by
  // its size.
  for (const dish of ['Żeberka', 'Krem pomidor', `#${brought.number}`, '45 cm']) {
    await finish(kitchen, dish)
  }
  async function closeBuffet() {
    await owner.getByRole('tab', { name: /^Na wynos/ }).click()
    await press(owner, 'Wydaj')
    // Waits until the order is handed out before the owner's page moves on to the buffet.
    await owner.getByRole('button', { name: 'Wydaj' }).waitFor({ state: 'hidden' })
    await openTile(owner, '/buffet')
    await press(owner, 'Zamknij serwis')
    await press(owner.getByRole('dialog'), 'Resztę zjedli goście')
    await press(owner.getByRole('dialog'), 'Zapisz zamknięcie')
    await owner.getByText(/^Zamknięto \d/).waitFor()
  }
  // Courier, waiter and owner each have their own page here, so no step takes a screen away from
  // another.
  await Promise.all([bringToDoor(courier, brought.number), takeMoney(waiter, table), closeBuffet()])

  const places = [`Nr ${toGo}`, `#${brought.number}`, '1']
  expect(await readPayments(waiter, places)).toEqual([
    '58,50 zł',
    '45,40 zł',
    'Napiwek 10,00 zł · Gotówka 50,00 zł + Karta 35,60 zł · 75,60 zł',
  ])
  // The totals leave the tip out: 58,50 + 45,40 + 75,60 = 179,50. Cash is 58,50 + 45,40 + 50,00 =
  // 153,90.
  const receipts = await venue.simulate<{ total: number; cash: number }[]>('/printer/receipts')
  expect(sumMoney(receipts.map(({ total }) => total))).toBe(179.5)
  expect(sumMoney(receipts.map(({ cash }) => cash))).toBe(153.9)

  await turnDay(owner, 'Zakończ dzień')

  // Two pizzas with 120 g each, one of them larger and with 60 g more.
  const mozzarella = round3(stock.Mozzarella + 12.115 - 0.12 - 0.297)
  // Counts 0,1 kg less than was worked out, so that there is a difference for the owner to
  // approve. From then on the counted amount is the stock.
  await countGoods(supply, 'Mozzarella', round3(mozzarella - 0.1))
  await approveCount(owner, 'Olga', '−0,1 kg')

  await openTile(supply, '/products')
  await press(owner, 'Ekran główny')
  // `round3` takes off the tiny errors of adding fractions, which `toEqual` would not forgive.
  // Only the two pizzas that left the house used a box and a bag each.
  expect(await readStock(supply, goods)).toEqual({
    Mozzarella: round3(mozzarella - 0.1),
    // 25,5 portions for the buffet, and one at the table.
    'Żeberka wieprzowe': round3(stock['Żeberka wieprzowe'] + 7.405 - 5.61 - 0.45),
    Miód: round3(stock.Miód - 0.31875 - 0.04),
    'Pudełko na pizzę 32 cm': stock['Pudełko na pizzę 32 cm'] - 2,
    'Torba papierowa': stock['Torba papierowa'] - 2,
  })
  expect(await readFigures(owner)).toEqual({
    revenue: sumMoney([before.revenue, 179.5]),
    tips: sumMoney([before.tips, 10]),
  })
})
