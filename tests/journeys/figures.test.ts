/*
 * Reads the same day's business from several of the owner's pages, lets a waiter sell, take back
 * and throw away, and reads the pages again. Only the differences are compared, so whatever the
 * venue had sold before doesn't matter. readPages must therefore run once before and once after
 * all the waiter's work. Each action touches its own set of figures, which shows whether a page
 * counts something it shouldn't.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { sumMoney } from '../../src/core/money.ts'
import { readAmount } from './books.ts'
import { tableService } from './tableService.ts'
import { JourneyVenue, openTile, press, useBrowser } from './venue.ts'

useBrowser()

/** What the owner's pages say of today, or of the week for what they don't tell by the day. */
async function readPages(owner: Page): Promise<Record<string, number>> {
  // Waits for the element to be there, but not for a later change of its number.
  const read = async (place: string) => readAmount(await owner.locator(place).textContent())
  // The home page, with a tile of the same name, may still be on its way out.
  const readTile = (title: string) =>
    read(`.stats-page__content .figure:has(:text-is("${title}")) .figure__value`)
  const showTab = (name: string) => owner.getByRole('tab', { name }).click()

  // The pages are visited one after another in a single browser page, so each figure has to be
  // read before the next tile is opened.
  await openTile(owner, '/live')
  const live = await read('[data-live=revenue] .figure__value')
  await openTile(owner, '/stats')
  await press(owner, 'Dziś')
  const [sold, pieces] = [await readTile('Przychód'), await readTile('Pozycje')]
  await showTab('Kontrola')
  const takenBack = await readTile('Anulowane')
  await showTab('Straty')
  const thrownAway = await readTile('Zniszczenie')
  await openTile(owner, '/journal')
  const visits = await read('[data-jr=value] dd')
  await openTile(owner, '/cash-report')
  const cash = await read('h2:has-text("Gotówka w szufladzie") + div')
  return { live, sold, visits, pieces, takenBack, thrownAway, cash }
}

async function sellAtCounter(waiter: Page, dish: string) {
  await waiter.getByRole('tab', { name: /^Wydawanie/ }).click()
  await press(waiter, 'Sprzedaż przy ladzie')
  const till = waiter.getByRole('dialog', { name: 'Sprzedaż przy ladzie' })
  await till.getByRole('listitem').getByRole('button', { name: dish }).first().click()
  // The same number is looked for in the status below, which shows that the sale has gone through
  // before the till is closed.
  await press(till, '12')
  // Below the cart, others who have ordered can pay, too.
  await press(till.getByRole('region', { name: 'Do zapłaty' }), 'Gotówka')
  await till.getByRole('status').filter({ hasText: '12' }).waitFor()
  await till.getByTitle('Zamknij').click()
}

async function throwAway(waiter: Page, dish: string) {
  await press(waiter, 'Menu')
  await waiter.getByRole('navigation').getByRole('link', { name: 'Straty' }).click()
  await waiter.getByRole('combobox', { name: 'Wybierz pozycję' }).fill(dish)
  // The typed text alone chooses nothing; the dish has to be picked from the list it opens.
  await waiter.getByRole('option', { name: dish }).click()
  await waiter.getByRole('textbox', { name: 'Co się stało?' }).fill('Taca')
  await press(waiter, 'Zapisz protokół')
  await waiter.getByText('Strata zapisana').waitFor()
}

test('what is sold, taken back and thrown away now stands on every page that tells of it', async () => {
  const venue = new JourneyVenue()
  const [owner, waiter] = await Promise.all([venue.signIn('owner'), venue.signIn('waiter')])
  const before = await readPages(owner)

  const table = tableService(waiter, '1')
  await table.seatGuests()
  await table.choose({ ZUPY: ['Żurek na zakwasie', 'Krem z pomidorów'] })
  await table.send()
  // The soup is sent before it is taken back, so it counts as cancelled and not merely as never
  // ordered.
  await table.correct('Krem z pomidorów', 'Pomyłka')
  await table.hideOrder()
  await sellAtCounter(waiter, 'Carpaccio z buraka')
  await throwAway(waiter, 'Żurek na zakwasie')

  const after = await readPages(owner)
  const gained = Object.entries(after).map(([name, amount]) => {
    // Adding the earlier amount with its sign turned gives the gain: 100 before and 132 after make
    // 32. A figure that wasn't there before counts as 0.
    return [name, sumMoney([amount, -(before[name] ?? 0)])]
  })
  // The soup at the table and the starter at the counter; the other soup was taken back.
  const sales = 28 + 32
  // The table hasn't paid, yet its 28 is already in the revenue and the visits; the drawer holds
  // only the 32 from the counter. The cancelled soup appears solely as 22 taken back. The one
  // thrown away adds 4.72 to the losses, not the 28 it sells for, and is no piece sold.
  expect(Object.fromEntries(gained)).toEqual({
    live: sales,
    sold: sales,
    visits: sales,
    pieces: 2,
    takenBack: 22,
    thrownAway: 4.72,
    cash: 32,
  })
})
