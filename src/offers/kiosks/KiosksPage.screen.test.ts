/*
 * Drives the kiosks page in a browser against a simulated server, where a test can plant faults
 * and read which requests arrived. The tests either have an answer refused or lost, or write past
 * the page with apiCallNoData, so that its list is out of date when the user acts. What counts is
 * that the page ends up showing what the server holds.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCallNoData } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import KiosksPage from './KiosksPage.vue'

// The promise is returned, so a test waits for the reset. The last two tests both need the kiosk
// Taras, which the first of them deletes.
beforeEach(() => simulate('/reset'))

const kiosk = (name: string) => page.getByRole('region', { name, exact: true })
const dialog = page.getByRole('dialog')

test('a kiosk that is switched off is shown so, and stays on where the server refuses', async () => {
  await renderScreen(KiosksPage, { as: 'owner' })
  const entrance = kiosk('Wejście')
  await expect.element(entrance).toHaveTextContent(/Ostatnio widziany: \d/)
  // The key stands percent-encoded in the address, since a bare plus in a query may be read as a
  // space.
  await expect
    .element(entrance.getByRole('textbox'))
    .toHaveValue(expect.stringMatching(/\/kiosk\/wejscie\?key=a%2BB%2F7kQ$/))
  const isOn = entrance.getByRole('checkbox')
  // The fault holds for one request: the first click is refused and must leave the switch on, the
  // second goes through.
  await simulate('/fault', {
    path: '/kiosks',
    method: 'PATCH',
    status: 409,
    error: 'BOOM',
    times: 1,
  })
  await isOn.click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await expect.element(isOn).toBeChecked()
  await isOn.click()
  await expect.element(entrance.getByText('Nie pokazuje kodu')).toBeVisible()
  await expect.element(isOn).not.toBeChecked()
})

test('a kiosk is added once though its answer was lost, renamed and deleted', async () => {
  await renderScreen(KiosksPage, { as: 'owner' })
  await page.getByRole('button', { name: 'Dodaj kiosk' }).click()
  const name = dialog.getByRole('textbox', { name: 'Gdzie wisi' })
  const add = dialog.getByRole('button', { name: 'Dodaj', exact: true })
  await name.fill('  ')
  await expect.element(add).toBeDisabled()
  await name.fill(' Bar ')
  // Without a count the fault lasts until it is cleared. The kiosk is stored although the dialog
  // gets no answer, so the second click must not create another one.
  await simulate('/fault', { path: '/kiosks', method: 'POST', lose: true })
  await add.click()
  await expect.element(dialog.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  await add.click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.poll(() => kiosk('Bar').elements()).toHaveLength(1)
  await expect.element(kiosk('Bar')).toHaveTextContent('Nigdy się nie połączył')

  await page.getByRole('button', { name: 'Zmień nazwę: Bar' }).click()
  await name.fill('Ogród')
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await page.getByRole('button', { name: 'Usuń: Ogród' }).click()
  await dialog.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(kiosk('Ogród')).not.toBeInTheDocument()
  expect(await requestsTo('DELETE /kiosks')).toHaveLength(1)
})

test('a kiosk that somebody else has deleted meanwhile is gone here, too', async () => {
  await renderScreen(KiosksPage, { as: 'owner' })
  await page.getByRole('button', { name: 'Usuń: Taras' }).click()
  // Deletes the kiosk while the question is still open. The page's own deletion then finds
  // nothing, which counts as done and not as a failure.
  await apiCallNoData('/kiosks/taras', { method: 'DELETE' })
  await dialog.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(kiosk('Taras')).not.toBeInTheDocument()
})

test('two owners rename one kiosk: the second is asked whose name stays', async () => {
  await renderScreen(KiosksPage, { as: 'owner' })
  await page.getByRole('button', { name: 'Zmień nazwę: Taras' }).click()
  const name = dialog.getByRole('textbox', { name: 'Gdzie wisi' })
  await name.fill('Ogród')
  // By now three names differ: Taras when the dialog opened, Ogród typed here, Patio on the
  // server.
  await apiCallNoData('/kiosks/taras', { method: 'PATCH', body: { name: 'Patio' } })
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  // The question opens above the rename dialog, so the last one is read. Its text runs together
  // label, own name and stored name.
  await expect.element(dialog.last()).toHaveTextContent('Gdzie wisiOgródPatio')
  await dialog.getByRole('button', { name: 'Weź zapisane' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(kiosk('Patio')).toBeVisible()
})
