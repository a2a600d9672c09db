/*
 * Creates a dish on the owner's phone while guests are already seated, then takes it through the
 * order, the kitchen ticket and the receipt. The waiter's page is opened on the pizza section
 * first and never reloaded, so the dish and its topping must reach it by themselves. The dish has
 * a long name and a short one, and the test checks which of them each place shows.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { finish, ticket } from './stationWork.ts'
import { tableService } from './tableService.ts'
import { JourneyVenue, press, useBrowser } from './venue.ts'

useBrowser()

const pizza = 'Pizza z pieczonym burakiem, kozim serem, orzechami i świeżym tymiankiem'

/** A drawing, as the phone's camera would hand it over. */
async function takePhoto(page: Page) {
  const dataUrl = await page.evaluate(() => {
    const canvas = document.createElement('canvas')
    canvas.width = canvas.height = 600
    canvas.getContext('2d')?.fillRect(100, 100, 400, 400)
    return canvas.toDataURL('image/jpeg')
  })
  // A data URL has its encoded bytes after the comma; they are decoded here because the file input
  // takes a buffer.
  const buffer = Buffer.from(dataUrl.split(',')[1] ?? '', 'base64')
  const input = page.getByRole('dialog').locator('[data-photo-snap-input]')
  await input.setInputFiles({ name: 'pizza.jpg', mimeType: 'image/jpeg', buffer })
  await page.getByRole('dialog').getByRole('img', { name: 'Zdjęcie' }).waitFor()
}

test('a pizza made up on a phone is sold, cooked and printed a moment later', async () => {
  const venue = new JourneyVenue()
  const [owner, waiter, kitchen] = await Promise.all([
    venue.signIn('owner', 'phone'),
    venue.signIn('waiter'),
    venue.signIn('kitchen'),
  ])
  // The guests have sat down already, and the waiter has the card before them.
  const table = tableService(waiter, '1')
  await table.seatGuests()
  // The section is open before the dish exists, so the button pressed later has to appear on a
  // page already loaded.
  await table.button('PIZZA').click()

  await owner.waitForURL('**/owner')
  await owner.goto('/owner/menu')
  await owner.getByRole('button', { name: 'Dodaj pozycję: PIZZA' }).click()
  const form = owner.getByRole('dialog', { name: 'Dodaj pozycję' })
  await form.getByRole('textbox', { name: 'Pozycja' }).fill(pizza)
  await form.getByRole('textbox', { name: 'Skrót (1-2 słowa)' }).fill('P. burak')
  await form.getByRole('textbox', { name: 'Cena' }).fill('39')
  // The forced click skips Playwright's check that the element can receive it.
  await form.getByRole('combobox', { name: 'Stanowisko' }).click({ force: true })
  await owner.getByRole('option', { name: 'Kuchnia gorąca' }).click()
  await takePhoto(owner)
  await form.getByRole('button', { name: 'Zapisz' }).click()
  await form.waitFor({ state: 'hidden' })

  await owner.getByRole('searchbox').fill('burak')
  await press(owner, `Więcej: ${pizza}`)
  await owner.getByText('Opcje dania', { exact: true }).click()
  // This dialog is looked up by role alone, which works because the form before it has been waited
  // away.
  const options = owner.getByRole('dialog')
  await options.getByRole('button', { name: 'Dodaj pytanie' }).click()
  await options.getByRole('textbox', { name: 'Pytanie' }).fill('Posypka')
  await options.getByRole('textbox', { name: 'Nazwa' }).fill('orzeszki pinii')
  await options.getByRole('textbox', { name: 'Dopłata' }).fill('6')
  await options.getByRole('button', { name: 'Zapisz' }).click()
  await options.waitFor({ state: 'hidden' })

  await table.button(`Skomponuj: ${pizza}`).click()
  const steps = waiter.getByRole('dialog').filter({ hasText: 'Skomponuj' })
  await steps.getByRole('button', { name: /Posypka/ }).click()
  await steps.getByRole('radio', { name: /orzeszki pinii/ }).click()
  await steps.getByRole('button', { name: 'Podsumowanie' }).click()
  await steps.getByRole('button', { name: /^Dodaj ·/ }).click()
  await table.send()

  await ticket(kitchen, 'P. burak')
    .getByText(/orzeszki pinii/)
    .waitFor()
  // count() doesn't wait, so zero means something only after the ticket with the short name has
  // arrived.
  expect(await ticket(kitchen, pizza).count()).toBe(0)

  await table.hideOrder()
  await finish(kitchen, 'P. burak')
  await table.openOrder()
  await table.tap(table.button(`Doniesiono: ${pizza}`))
  await table.button('Karta').click()
  await table.tap(table.button('Wydaj paragon'))
  // The receipt carries the first 60 of the name's 71 characters and so loses its last word; the
  // short name stays in the kitchen.
  const receipts = await venue.simulate<{ items: { name: string }[] }[]>('/printer/receipts')
  expect(receipts.flatMap(({ items }) => items.map(({ name }) => name))).toEqual([
    'Pizza z pieczonym burakiem, kozim serem, orzechami i świeżym',
  ])
})
