/*
 * Takes one product from the shortage list through an order, a shared edit, sending and a partial
 * delivery, until the missing rest is wanted again. Two people work on the same order on separate
 * devices, and the locators at the top find the same line on either page. The steps build on each
 * other: 20 ordered at 30,00 make the 600,00 on the paper, and 2 received leave 18 to buy.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { JourneyVenue, press, useBrowser } from './venue.ts'

useBrowser()

const duck = 'Połówka kaczki'
const butcher = (page: Page) =>
  page.getByRole('region', { name: 'Mięsny Dworek' }).filter({ hasText: duck })
const amount = (page: Page) => butcher(page).getByRole('textbox', { name: `Ilość: ${duck}` })
const onList = (page: Page) => page.getByRole('listitem').filter({ hasText: duck })

test('what runs short is ordered, comes in part, and the rest is back on the list', async () => {
  const venue = new JourneyVenue()
  const [supply, manager] = await Promise.all([
    venue.signIn('supply', 'phone'),
    venue.signIn('manager'),
  ])
  await supply.waitForURL('**/supply')
  await manager.waitForURL('**/manager')
  await supply.goto('/shopping?tab=radar')
  await onList(supply).waitFor()

  await supply.goto('/orders')
  await press(supply, 'Ułóż zamówienia')
  await press(supply, 'Dołóż nowe')
  await amount(supply).fill('20')
  // A colleague corrects the price in the same line meanwhile.
  await manager.goto('/orders')
  const price = `Cena: ${duck}`
  await butcher(manager).getByRole('textbox', { name: price }).fill('30')
  await manager.keyboard.press('Tab')
  const theirPrice = butcher(supply).getByRole('textbox', { name: price })
  await expect.poll(() => theirPrice.inputValue()).toBe('30,00')
  // The colleague's price arrives in the same line, and must not put back an older amount over the
  // 20 typed here.
  expect(await amount(supply).inputValue()).toBe('20')

  // The wait begins before the press, because a window that opens at once could be missed
  // afterwards.
  const opened = supply.waitForEvent('popup')
  await press(butcher(supply), 'Wyślij zamówienie')
  const paper = await opened
  await paper.getByText('600,00 zł').first().waitFor()
  await paper.close()
  await butcher(supply).getByText('Wysłane').waitFor()

  // Two people stand at the door with the same delivery.
  for (const page of [supply, manager]) {
    await press(butcher(page), 'Odbierz dostawę')
    await page.getByRole('dialog').getByRole('textbox', { name: duck }).fill('2')
  }
  await press(supply, 'Przyjmij na stan')
  await butcher(supply)
    .getByText(/odebrane 2/)
    .waitFor()
  // This dialog was opened before the other delivery was booked, so the refusal has to come on
  // submitting; otherwise 4 would be taken in instead of 2.
  await press(manager, 'Przyjmij na stan')
  await manager.getByRole('dialog').getByText('Ta dostawa jest już odebrana.').waitFor()

  // Two of twenty are too few: the other eighteen are wanted again.
  await supply.goto('/shopping?tab=radar')
  await onList(supply).getByText('przyjęto 2 z 20 szt — do kupienia 18 szt').waitFor()
})
