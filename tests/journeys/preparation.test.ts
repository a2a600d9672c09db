/*
 * Follows a production plan between two people of one venue: a manager fills it from a template
 * and sends it, a cook reports what was made, and each sees on their own page what the other did.
 * The steps build on each other, since the last one changes an amount that the cook already has.
 */
import { expect, test } from 'vitest'
import { finish, ticket } from './stationWork.ts'
import { JourneyVenue, useBrowser } from './venue.ts'

useBrowser()

test('what the office plans for the day is made at the station, and both know how much', async () => {
  const venue = new JourneyVenue()
  const [manager, cook] = await Promise.all([venue.signIn('manager'), venue.signIn('kitchen')])
  await Promise.all([manager.waitForURL('**/manager'), cook.waitForURL('**/desk')])
  await Promise.all([manager.goto('/prep'), cook.goto('/kitchen')])

  // A locator is looked up anew at each use, so this one serves the template's dialog and later
  // the one for editing.
  const dialog = manager.getByRole('dialog')
  await manager.getByRole('button', { name: 'Więcej' }).click()
  await manager.getByRole('button', { name: 'Wypełnij z szablonu' }).click()
  await dialog.getByRole('textbox', { name: 'Goście dziś' }).fill('60')
  await dialog.getByRole('button', { name: 'Wypełnij z szablonu' }).click()
  await manager.getByRole('button', { name: /^Wyślij/ }).click()

  await cook.getByRole('tab', { name: /^Produkcja/ }).click()
  const made = ticket(cook, 'Bulion drobiowy').getByRole('textbox', { name: 'Zrobiona ilość' })
  // For 60 guests the plan asks for 5, and the field starts with that amount; the cook then
  // reports 4,5 with a decimal comma.
  expect(await made.inputValue()).toBe('5')
  await made.fill('4,5')
  await finish(cook, 'Bulion drobiowy', 'Zrobione')
  const done = manager.getByRole('listitem').filter({ hasText: 'Zrobiona ilość: 4,5' })
  await done.filter({ hasText: 'Bulion drobiowy' }).filter({ hasText: 'Piotr' }).waitFor()

  await manager.getByRole('button', { name: 'Edytuj: Zupa rybna' }).click()
  await dialog.getByRole('textbox', { name: 'Ilość' }).fill('25')
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  const news = ticket(cook, 'Zupa rybna').getByRole('button', { name: /^plan: 20.+25/ })
  await news.waitFor()
  // The changed plan must outlast a reload and go away only when the cook taps it.
  await cook.reload()
  await cook.getByRole('tab', { name: /^Produkcja/ }).click()
  await news.click()
  await news.waitFor({ state: 'hidden' })
})
