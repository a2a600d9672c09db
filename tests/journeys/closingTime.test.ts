/*
 * Follows one evening's money through a refund, a waiter's count, the daily report and the cash
 * report. Manager and waiter are two sessions in one venue, and the order matters: the last page
 * is checked for the refund and the shortfall that the earlier steps made.
 */
import { expect, test } from 'vitest'
import { JourneyVenue, openTile, press, useBrowser } from './venue.ts'

useBrowser()

/** "612,65 zł" */
const grosze = (text: string | null) => Number(text?.replace(/[^\d-]/g, ''))

test('a guest’s money goes back once, the waiter counts, and the day closes to the grosz', async () => {
  const venue = new JourneyVenue()
  const manager = await venue.signIn('manager')
  const waiter = await venue.signIn('waiter', 'phone')

  await openTile(manager, '/receipts')
  await press(manager, 'Koryguj: #1036')
  const correction = manager.getByRole('dialog', { name: 'Korekta paragonu — #1036' })
  await press(correction, 'Zwróć wszystko')
  await correction.getByRole('textbox', { name: 'Powód' }).fill('Zamówienie innego stolika')
  // The network goes while the money is on its way, and the manager taps again.
  await venue.simulate('/fault', { path: '/fiscal/receipts/', method: 'POST', lose: true })
  // This save loses its connection, so the dialog stays open and says that nothing will double.
  // The fault is cleared before the second save.
  await press(correction, 'Zapisz korektę')
  await correction.getByText(/nic się nie podwoi/).waitFor()
  await venue.simulate('/clear')
  await press(correction, 'Zapisz korektę')
  await manager.getByText('Korekta zapisana, gotówka wypłacona z szuflady').waitFor()

  await waiter.goto('/worktime')
  await press(waiter, 'Rozlicz gotówkę')
  await waiter.getByRole('textbox', { name: 'Policzone' }).fill('400')
  await waiter.getByRole('textbox', { name: 'Uwagi' }).fill('Brakuje reszty ze stolika 8')
  await press(waiter, 'Rozlicz')
  const outcome = waiter.getByRole('dialog', { name: 'Rozliczenie gotówki' })
  await outcome.getByText('Niedobór').waitFor()
  await press(outcome, 'Gotowe')

  await venue.simulate('/hours', { status: 'closed' })
  await press(manager, 'Sprawdź drukarkę')
  await press(manager, 'Raport dobowy')
  await press(manager.getByRole('dialog', { name: 'Raport dobowy' }), 'Drukuj')
  await manager.getByText('Raport dobowy wydrukowany').waitFor()

  await openTile(manager, '/cash-report')
  // A refund that was paid out twice would show a larger sum here.
  await manager.getByText('Zwroty gotówką: −146,00 zł').waitFor()
  const closes = manager.getByRole('region', { name: 'Rozliczone kasy' })
  // The `s` flag lets the pattern run across line breaks.
  expect(await closes.textContent()).toMatch(/Kasia.*Niedobór.*Brakuje reszty ze stolika 8/s)
  const people = manager.getByRole('region', { name: 'Osoba' }).getByRole('row')
  // The first row is skipped as the heading; the last cell of each other row is that person's sum.
  const sums = await people.evaluateAll((rows) =>
    rows.slice(1).map((row) => row.querySelector('td:last-child')?.textContent ?? ''),
  )
  const drawer = manager.getByRole('heading', { name: /Gotówka w szufladzie/ }).locator('..')
  const expected = /[\d\s]+,\d\d/.exec((await drawer.textContent()) ?? '')?.[0] ?? ''
  // Compared as whole grosze, "612,65 zł" being 61265, so that no rounding of fractions creeps
  // into the sum. An empty cell counts as 0.
  expect(sums.map(grosze).reduce((sum, own) => sum + own, 0)).toBe(grosze(expected))
})
