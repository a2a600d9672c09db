/*
 * Plays a replacement from end to end: the owner has a schedule made and published, marks a cook
 * as ill and asks the other one, who accepts on a phone. Which cook is ill is read from the board
 * and not assumed, so both roles follow from the schedule that was made. The owner's page stays
 * open and has to show the answer without a reload.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { nameOf } from '../../platform/seed/people.ts'
import { JourneyVenue, openTile, press, useBrowser } from './venue.ts'

useBrowser()

/** Early in the week one cook is enough, and another one has time. */
const wednesday = 2
const cooks = ['kitchen', 'cook']

/** A person's Wednesday on the board, or that of all whom nobody has yet. */
function wednesdayOf(page: Page, name: string) {
  const row = page.getByRole('row').filter({ has: page.getByText(name, { exact: true }) })
  // Cells are counted from 0, so index 2 is the third day of the row.
  return row.getByRole('gridcell').nth(wednesday)
}

test('a week is planned and published, a cook falls ill, and whoever says yes stands in the plan', async () => {
  const venue = new JourneyVenue()
  // Until the morning nobody would be asked.
  await venue.simulate('/night', { on: false })
  const owner = await venue.signIn('owner')
  await openTile(owner, '/schedule')
  for (let weeks = 0; weeks < 2; weeks++) await press(owner, 'Następny okres')
  await press(owner, 'Ułóż')
  await owner.getByText(/^Grafik ułożony/).waitFor()
  await press(owner, 'Opublikuj')
  await press(owner.getByRole('dialog'), 'Opublikuj')
  await owner.getByText(/dosta\S+ powiadomienie/).waitFor()

  const shiftOf = (cook: string) =>
    wednesdayOf(owner, nameOf(cook)).getByRole('button', { name: /\d–\d\d:/ })
  // The counts stand in the order of the cooks: with [1, 0] the first falls ill and the second is
  // asked. The test needs one of each; were both planned, nobody would be left to ask.
  const planned = await Promise.all(cooks.map((cook) => shiftOf(cook).count()))
  const [ill = ''] = cooks.filter((_, place) => planned[place])
  const [healthy = ''] = cooks.filter((_, place) => !planned[place])
  await wednesdayOf(owner, nameOf(ill)).click({ position: { x: 60, y: 54 } })
  await owner.getByRole('listitem').getByText('L4').click()
  const search = owner.getByRole('dialog', { name: 'Znajdź zastępstwo' })
  await search.getByRole('checkbox', { name: nameOf(healthy) }).check()
  await search.getByRole('button', { name: /^Zapytaj/ }).click()
  await wednesdayOf(owner, 'Do obsadzenia')
    .getByText('Czekamy na odpowiedź')
    .waitFor({ state: 'attached' })

  const phone = await venue.signIn(healthy, 'phone')
  await press(phone.getByRole('dialog').filter({ hasText: 'Nowy grafik' }), 'OK, wiem')
  await press(phone.getByRole('dialog').filter({ hasText: 'Możesz przyjść?' }), 'Biorę')
  // The shift has to appear with the new cook before its absence from the other one's day means
  // anything.
  await shiftOf(healthy).waitFor()
  expect(await shiftOf(ill).count()).toBe(0)
  await owner.getByText('Czekamy na odpowiedź').waitFor({ state: 'detached' })
})
