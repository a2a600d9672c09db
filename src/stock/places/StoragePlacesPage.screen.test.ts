/*
 * Plays through the page of storage places in a browser, against a simulated platform that records
 * requests and can be told to fail. The tests cover moving a good, adding and deleting a place,
 * and a deletion that somebody else made first. Each starts from a reset world, so they don't
 * depend on each other's changes. Faults are set just before the step that should meet them.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import { apiCall } from '@/core/api/client'
import type { WarehouseContents } from './records'
import StoragePlacesPage from './StoragePlacesPage.vue'

beforeEach(() => simulate('/reset'))

const place = (name: string) => page.getByRole('region', { name, exact: true })
const heading = (name: string) => page.getByRole('button', { name, exact: true })
const moveTo = async (card: string, target: string) => {
  await page.getByRole('button', { name: `Przenieś: ${card}` }).click()
  await page.getByRole('listitem').filter({ hasText: target }).click()
}
const bodies = async (call: string) => (await requestsTo(call)).map(({ body }) => body)

test('a cook finds a good without Polish letters and puts it elsewhere', async () => {
  await renderScreen(StoragePlacesPage, { as: 'kitchen' })
  // Waiting for a place first matters: before the page has loaded, the missing button below would
  // prove nothing.
  await expect.element(heading('Chłodnia')).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Dodaj miejsce' })).not.toBeInTheDocument()
  await expect.element(page.getByText('Bez miejsca')).toBeVisible()

  const search = page.getByRole('searchbox')
  // The search has to treat "l" as "ł", or "maslo" would not find "Masło".
  await search.fill('maslo')
  await expect.element(heading('Zamrażarka')).not.toBeInTheDocument()
  await expect.element(page.getByRole('listitem')).toHaveTextContent('Masło')
  await moveTo('Masło', 'Zamrażarka')
  await expect.element(place('Zamrażarka').getByText('Masło')).not.toBeInTheDocument()
  await search.fill('')
  // The goods of the place are looked for only after its heading is clicked.
  await heading('Zamrażarka').click()
  await expect.element(place('Zamrażarka').getByText('Masło')).toBeVisible()
  await expect.poll(() => bodies('PATCH /warehouses/move')).toHaveLength(1)

  // Fails a single move. The good must then still lie in the freezer, with the error in sight.
  await simulate('/fault', { path: '/warehouses/move', status: 409, error: 'BOOM', times: 1 })
  await moveTo('Masło', 'Bez miejsca')
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await expect.element(place('Zamrażarka').getByText('Masło')).toBeVisible()
})

test('a place is added once, renamed, and says what lies in it before it goes', async () => {
  await renderScreen(StoragePlacesPage, { as: 'supply' })
  await page.getByRole('button', { name: 'Dodaj miejsce' }).click()
  const dialog = page.getByRole('dialog')
  const name = dialog.getByRole('textbox', { name: 'Nazwa' })
  await name.fill('  ')
  await expect.element(dialog.getByRole('button', { name: 'Zapisz' })).toBeDisabled()
  // The blanks around the name must be gone from the request, which is checked further down.
  await name.fill(' Spiżarnia ')
  // The platform makes it, but nobody hears of it.
  await simulate('/fault', { path: '/warehouses', method: 'POST', lose: true })
  await userEvent.keyboard('{Enter}')
  await expect.element(dialog.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  // The first attempt was carried out although its answer got lost, so this one repeats it. The
  // heading below has to match exactly one element; a second place of that name would make the
  // check fail.
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(heading('Spiżarnia')).toBeVisible()
  expect((await bodies('POST /warehouses')).at(-1)).toEqual({
    name: 'Spiżarnia',
    kind: 'fridge',
    categorySlugs: [],
  })

  await page.getByRole('button', { name: 'Edytuj: Zamrażarka' }).click()
  await dialog.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(dialog.getByText('Usunąć miejsce „Zamrażarka”?')).toBeVisible()
  // The number depends on the simulated data, and the open ending accepts each Polish plural, as
  // in "5 produktów". \s also matches a no-break space.
  await expect.element(dialog.getByText(/^\d+\sprodukt/)).toBeVisible()
  await simulate('/fault', {
    path: '/warehouses',
    method: 'DELETE',
    status: 409,
    error: 'BOOM',
    times: 1,
  })
  await dialog.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(dialog.getByText('BOOM')).toBeVisible()
  // The fault was good for one request, so the same button in the still open dialog now succeeds.
  await dialog.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(heading('Zamrażarka')).not.toBeInTheDocument()
})

test('a place that a colleague has deleted meanwhile leaves the list', async () => {
  await renderScreen(StoragePlacesPage, { as: 'supply' })
  const dialog = page.getByRole('dialog')
  await page.getByRole('button', { name: 'Edytuj: Zamrażarka' }).click()
  await dialog.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(dialog.getByText('Usunąć miejsce „Zamrażarka”?')).toBeVisible()
  const { locations } = await apiCall<WarehouseContents>('/warehouses/contents')
  const freezer = locations.find(({ name }) => name === 'Zamrażarka')
  // Deletes the place past the page, whose dialog is already open and still offers it.
  await apiCall(`/warehouses/${freezer?.id}`, { method: 'DELETE' })
  await dialog.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(dialog.getByText('ktoś mógł to już usunąć')).toBeVisible()
  await dialog.getByRole('button', { name: 'Anuluj' }).click()
  // The other place is checked first, so that the freezer's absence can't come from an empty list.
  await expect.element(heading('Chłodnia')).toBeVisible()
  await expect.element(heading('Zamrażarka')).not.toBeInTheDocument()
})
