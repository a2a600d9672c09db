/*
 * Plays one table's evening against an owner who reprices one dish and deletes two others while
 * the waiter's order is open. Owner, waiter and kitchen each have a page on the same venue, and
 * the steps alternate between them, so their order matters: the first dish is sent before it is
 * deleted, while the soups and the dessert are still unsent when the menu changes. The bill, the
 * owner's order list and the venue's books must then agree on one total.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { finish } from './stationWork.ts'
import { tableService } from './tableService.ts'
import { JourneyVenue, openTile, press, useBrowser } from './venue.ts'

useBrowser()

async function deleteDish(owner: Page, name: string) {
  await owner.getByRole('searchbox').fill(name)
  await press(owner, `Więcej: ${name}`)
  await owner.getByText('Usuń', { exact: true }).click()
  await press(owner.getByRole('dialog'), 'Potwierdź')
  // The next deletion types into the same search box and looks for a dialog by role alone, so this
  // one has to be gone first.
  await owner.getByRole('dialog').waitFor({ state: 'hidden' })
}

test('a menu that changes while it is sold costs the guests what their waiter sees', async () => {
  const venue = new JourneyVenue()
  await venue.simulate('/charges', { serviceChargePct: 7.5 })
  const [owner, waiter, kitchen] = await Promise.all([
    venue.signIn('owner'),
    venue.signIn('waiter'),
    venue.signIn('kitchen'),
  ])
  await owner.waitForURL('**/owner')
  await openTile(owner, '/owner/menu')
  const table = tableService(waiter, '1')
  await table.seatGuests()
  await table.choose({ 'DANIA GŁÓWNE': ['Kotlet z selera'] })
  await table.send()
  await table.choose({ ZUPY: Array(3).fill('Krem z pomidorów'), DESERY: ['Panna cotta'] })

  await owner.getByRole('searchbox').fill('Krem z pomidorów')
  await press(owner, '22,00 zł')
  await owner.getByRole('textbox', { name: 'Cena' }).fill('33,33')
  await owner.keyboard.press('Enter')
  await owner.getByRole('button', { name: '33,33 zł' }).waitFor()
  await deleteDish(owner, 'Kotlet z selera')
  await deleteDish(owner, 'Panna cotta')

  await table.dialog.getByText('Panna cotta: Chwilowo niedostępne').waitFor()
  await table.button('Mniej: Panna cotta').first().click()
  // Three soups at the new 33,33 make 99,99, although they were chosen at 22,00; the removed
  // dessert adds nothing.
  await table.button(/^Dodaj do zamówienia · \d+ · 99,99/).waitFor()
  await table.send()
  await table.hideOrder()
  // What has left the menu is cooked, served and paid like anything else that was ordered.
  await finish(kitchen, 'Seler')
  await finish(kitchen, 'Krem pomidor')
  await table.serve(2)
  await table.openOrder()
  await table.button('Karta').click()
  await table.openCheckout()
  const checkout = waiter.getByRole('dialog', { name: 'Zamknięcie rachunku' })
  // 36,00 for the deleted main course and 99,99 for the soups make 135,99; the 7.5% service charge
  // adds 10,20, which gives 146,19.
  await checkout.getByText('146,19 zł').waitFor()
  await table.takeMoney()

  await openTile(owner, '/manager/orders')
  const order = owner.locator('[data-lookup-row]').filter({ hasText: 'Kotlet z selera' })
  await order.getByText('146,19 zł').waitFor()
  expect((await venue.booksOf('1', waiter)).receipts).toEqual([146.19])
})
