/*
 * One table is followed from free to free again through four signed-in pages. The waiter acts
 * through one tableService, the manager only watches through another, and the kitchen and bar
 * answer with their tickets. Each stage waits for its effect on somebody else's page before the
 * next begins. The venue's books, compared at the end, therefore depend on the exact order of the
 * steps.
 */
import { expect, test } from 'vitest'
import { finish, ticket } from './stationWork.ts'
import { tableService } from './tableService.ts'
import { JourneyVenue, useBrowser } from './venue.ts'

useBrowser()

test('a table from the first order to the clean table, as all four see it', async () => {
  const venue = new JourneyVenue()
  const [waiter, kitchen, bar, manager] = await Promise.all([
    venue.signIn('waiter'),
    venue.signIn('kitchen'),
    venue.signIn('bar'),
    venue.signIn('manager'),
  ])
  // The sign-in has to reach its own page first, or its late navigation could replace the desk
  // opened next.
  await manager.waitForURL('**/manager')
  await manager.goto('/desk')
  const table = tableService(waiter, '1')
  const followed = tableService(manager, '1')
  await followed.table('Wolny').waitFor()

  await table.seatGuests()
  await table.choose({ BURGERY: ['Burger ostry'] })
  await table.button(/^Dodatki$/).click()
  await table.dialog.getByRole('radio', { name: 'Średni' }).click()
  await table.dialog.getByRole('checkbox', { name: '− cebula' }).click()
  await table.choose({
    ZUPY: ['Żurek na zakwasie', 'Żurek na zakwasie'],
    'DANIA GŁÓWNE': ['Pstrąg z patelni'],
    DODATKI: ['Frytki'],
    LEMONIADY: ['Lemoniada malinowa'],
  })
  await table.send()

  // The boards would look for themselves after half a minute.
  const atOnce = { timeout: 20_000 }
  // The limit of 20 seconds stays below that half minute, so a board that only looked for itself
  // would be too late to pass.
  await ticket(kitchen, 'B. ostry')
    .getByText(/cebula/)
    .waitFor(atOnce)
  for (const dish of ['2× Żurek', 'Pstrąg', 'Frytki']) await ticket(kitchen, dish).waitFor(atOnce)
  await ticket(bar, 'Lem. malina').waitFor(atOnce)
  // The sum falls as dishes go: 188 less 14 for the chips is 174, and less 54 for the trout is
  // 120.
  await followed.table('Zajęty 188,00').waitFor(atOnce)

  // Once its cook says how long the trout takes, it can't be taken back without asking.
  await ticket(kitchen, 'Pstrąg').getByRole('button', { name: 'Szczegóły' }).click()
  await ticket(kitchen, 'Pstrąg').getByRole('button', { name: '+1 min' }).click()
  // Nobody in the kitchen has touched the chips, so they vanish without a question. The trout,
  // given a minute more above, later has to wait for the cook's yes.
  await table.correct('Frytki', 'Pomyłka')
  await ticket(kitchen, 'Frytki').waitFor({ state: 'hidden' })

  await table.hideOrder()
  await finish(kitchen, 'B. ostry')
  await finish(kitchen, '2× Żurek')
  await finish(bar, 'Lem. malina')
  // The 3 after the sum stands for the burger, the soups and the lemonade just finished, and it
  // goes once they are served.
  await followed.table('Zajęty 174,00 zł 3').waitFor()
  await table.serve(3)
  await followed.table('Zajęty 174,00 zł$').waitFor()

  await table.openOrder()
  await table.line('min').filter({ hasText: 'Pstrąg' }).waitFor()
  await table.correct('Pstrąg', 'Gość nie je ryb')
  await ticket(kitchen, 'Gość nie je ryb').getByRole('button', { name: 'Tak' }).click()
  await table.line('Pstrąg').getByText('Gość nie je ryb').waitFor()
  await followed.table('Zajęty 120,00').waitFor()

  // The two soups make 56, the burger with the lemonade 64, together the 120 still owed.
  await table.splitBills([['2× Żurek'], ['B. ostry', 'Lem. malina']])
  await table.openCheckout()
  await table.bill(1).getByRole('button', { name: 'Gotówka' }).click()
  await table.tap(table.bill(1).getByRole('button', { name: 'Wydaj paragon' }))
  await followed.table('Paragon wystawiony').waitFor()
  await table.takeMoney(table.bill(1))
  await table.sendBlik('777123', table.bill(2))
  // The second bill is paid only when the bank settles, so this has to come before the table is
  // closed.
  await venue.simulate('/bank/settle')
  await table.closeTable()
  await followed.table('Do sprzątnięcia').waitFor()
  await table.clean()
  await followed.table('Wolny').waitFor()

  // The names tell who decided: Kasia took back the chips herself, while the trout is cancelled by
  // Piotr, who agreed to it. The bill settled through the bank is closed by the guest.
  expect(await venue.booksOf('1', manager)).toEqual({
    parties: 1,
    history: [
      'Kasia opened',
      'Kasia order_added 1× Burger ostry, 2× Żurek na zakwasie, 1× Pstrąg z patelni, 1× Frytki, 1× Lemoniada malinowa',
      'Kasia item_cancelled 1× Frytki',
      'Piotr item_ready 1× Burger ostry',
      'Piotr item_ready 2× Żurek na zakwasie',
      'Basia item_ready 1× Lemoniada malinowa',
      'Kasia item_served 1× Burger ostry, 2× Żurek na zakwasie, 1× Lemoniada malinowa',
      'Piotr item_cancelled 1× Pstrąg z patelni',
      'Kasia bill_closed 56',
      'guest bill_closed 64',
      'Kasia closed',
      'Kasia cleaned',
    ],
    receipts: [56, 64],
  })
})
