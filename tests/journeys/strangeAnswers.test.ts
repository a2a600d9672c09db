/*
 * Puts false answers in the place of the server's and checks that no work is lost or done twice.
 * In each of three workplaces the page must admit that nobody answered or keep the work waiting,
 * and a repeated attempt must end in a single result. The venue's receipts, requests and books are
 * read beside what the pages show.
 */
import { expect, test } from 'vitest'
import { finish, ticket } from './stationWork.ts'
import { JourneyVenue, openTile, press, useBrowser } from './venue.ts'

useBrowser()

const nobodyAnswers = 'Serwer morenty nie odpowiada'

test("a proxy's pages come in the server's place, at the till, in the kitchen and in the office", async () => {
  const venue = new JourneyVenue()
  const [waiter, kitchen, owner] = await Promise.all([
    venue.signIn('waiter'),
    venue.signIn('kitchen'),
    venue.signIn('owner'),
  ])

  await waiter.getByRole('tab', { name: /^Wydawanie/ }).click()
  await press(waiter, 'Sprzedaż przy ladzie')
  const till = waiter.getByRole('dialog', { name: 'Sprzedaż przy ladzie' })
  const cart = till.getByRole('region', { name: 'Do zapłaty' })
  await press(till, 'Na wynos')
  await till.getByRole('listitem').getByRole('button', { name: 'Tatar wołowy' }).first().click()
  const receipts = () => venue.simulate<unknown[]>('/printer/receipts')
  const before = (await receipts()).length
  // Sold, and a gateway has lost its patience.
  await venue.simulate('/fault', { path: '/counter/sale', lose: true, status: 524, times: 1 })
  await press(cart, 'Gotówka')
  await till.getByRole('alert').getByText(nobodyAnswers).waitFor()
  await press(cart, 'Gotówka')
  await till.getByRole('status').filter({ hasText: 'Numer' }).waitFor()
  // Two presses, one receipt: the first sale went through although its answer was lost, so the
  // second must not sell again.
  expect(await receipts()).toHaveLength(before + 1)

  // A network that wants to be signed in to answers everything with its own page.
  await ticket(kitchen, 'Margherita').waitFor()
  // With no limit on its times, the fault also meets the retry and lasts until it is cleared.
  await venue.simulate('/fault', { method: 'PATCH', status: 200 })
  await finish(kitchen, 'Margherita')
  const waiting = kitchen.getByText('Czeka na wysłanie: 1')
  const marks = () => venue.simulate<{ method: string }[]>('/requests')
  await waiting.click()
  // More than one PATCH proves that the tap really sent the mark again; after another false answer
  // it must still be waiting.
  await expect
    .poll(async () => (await marks()).filter(({ method }) => method === 'PATCH').length)
    .toBeGreaterThan(1)
  await waiting.waitFor()
  await venue.simulate('/clear')
  await waiting.click()
  await waiting.waitFor({ state: 'hidden' })
  const { history } = await venue.booksOf('6', kitchen)
  expect(history.filter((event) => event.includes('ready 1× Margherita'))).toEqual([
    'Piotr item_ready 1× Margherita',
  ])

  await openTile(owner, '/admin/structure')
  await press(owner, 'Dodaj')
  const question = owner.getByRole('dialog')
  await question.getByRole('textbox', { name: 'Nazwa' }).fill('Antresola')
  await press(question, 'Dodaj')
  const room = owner.getByRole('listitem').filter({ hasText: 'Antresola' })
  await press(room, 'Usuń: Antresola')
  // None of these answers may pass for a deletion. The last one loses the answer as at the till,
  // so the final press asks again for a room that may already be gone, and must still succeed.
  for (const fault of [{ status: 200 }, { status: 404 }, { status: 500, lose: true }]) {
    await venue.simulate('/fault', { method: 'DELETE', ...fault, times: 1 })
    await press(question, 'Usuń')
    await question.getByText(nobodyAnswers).waitFor()
  }
  await press(question, 'Usuń')
  await room.waitFor({ state: 'hidden' })
})
