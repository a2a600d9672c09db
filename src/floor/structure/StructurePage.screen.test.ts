/*
 * Drives the whole page in a browser against a simulated server. The tests act through roles and
 * Polish labels, then check both what the page shows and which requests were sent. `simulate`
 * plants faults: one with `times: 1` hits a single request, while the others are removed by
 * `/clear` before the test goes on to what should succeed.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import StructurePage from './StructurePage.vue'

/**
 * Matches by contained text, so a renamed entry has to be looked up by its new name.
 */
const row = (name: string) => page.getByRole('listitem').filter({ hasText: name })
/**
 * The bodies of the recorded requests for one method and path, in a list, so that a comparison
 * also proves how many were sent.
 */
const bodies = async (call: string) => (await requestsTo(call)).map(({ body }) => body)

test('the owner adds a room, renames it and closes rooms but for the last', async () => {
  await renderScreen(StructurePage, { as: 'owner', path: '/admin/structure' })
  await page.getByRole('button', { name: 'Dodaj' }).click()
  const dialog = page.getByRole('dialog')
  // Nothing is filled in yet, so there is nothing to send.
  await expect.element(dialog.getByRole('button', { name: 'Dodaj' })).toBeDisabled()
  await dialog.getByRole('textbox', { name: 'Nazwa' }).fill(' Antresola ')
  await dialog.getByRole('textbox', { name: 'Długość' }).fill('150')
  // The first attempt is refused. The dialog has to stay open with its fields, since the second
  // click sends them without any new typing.
  await simulate('/fault', { path: '/rooms', method: 'POST', status: 409, error: 'BOOM', times: 1 })
  await dialog.getByRole('button', { name: 'Dodaj' }).click()
  await expect.element(dialog.getByText('BOOM')).toBeVisible()
  await dialog.getByRole('button', { name: 'Dodaj' }).click()
  await expect.element(row('Antresola')).toBeVisible()
  // The name goes out without its outer spaces, and the 150 typed as the length is raised to 200.
  // The height was never touched. Only the last request counts here, as the refused one came
  // before it.
  expect((await bodies('POST /rooms')).at(-1)).toEqual({
    name: 'Antresola',
    width: 200,
    height: 640,
  })

  // Guests sit in the main room, so it stays open.
  const isOpen = (name: string) => row(name).getByRole('checkbox')
  await isOpen('Sala główna').click()
  // Waits for the request first; the checkbox was checked before the click too, so looking at once
  // would prove nothing.
  await expect.poll(() => bodies('PATCH /rooms/sala')).toEqual([{ isActive: false }])
  await expect.element(isOpen('Sala główna')).toBeChecked()
  await expect.element(page.getByText('W tej sali siedzą jeszcze goście.')).toBeVisible()
  // One after the other.
  await expect.element(isOpen('Sala główna')).toBeEnabled()
  // A closed room is shown as closed, also when the answer was lost on its way.
  await simulate('/fault', { path: '/rooms/', method: 'PATCH', lose: true })
  // The change is sent but its answer is lost, so the page can't learn the new state from the
  // reply to this request.
  await isOpen('Antresola').click()
  await expect.element(row('Antresola').getByText('Nieczynne')).toBeVisible()
  // The fault has no `times`, so it would go on swallowing answers.
  await simulate('/clear')

  await expect.element(row('Sala bufetu').getByRole('checkbox')).not.toBeInTheDocument()
  await row('Antresola').getByRole('button', { name: 'Usuń' }).click()
  // Deleting is refused once as well: the question stays open with the error, and the same button
  // works at the second click.
  await simulate('/fault', {
    path: '/rooms',
    method: 'DELETE',
    status: 409,
    error: 'BOOM',
    times: 1,
  })
  await dialog.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(dialog.getByText('BOOM')).toBeVisible()
  await dialog.getByRole('button', { name: 'Usuń' }).click()
  await expect.element(row('Antresola')).not.toBeInTheDocument()
})

test('a station is renamed in its row, and the only bar can’t be closed', async () => {
  await renderScreen(StructurePage, { as: 'owner', path: '/admin/structure?tab=stations' })
  await expect.element(row('Kuchnia zimna').getByRole('checkbox')).toBeChecked()
  // Found by its position, the third in the list, so the order of the simulated stations matters.
  const bar = page.getByRole('listitem').nth(2)
  await expect.element(bar.getByRole('checkbox')).not.toBeInTheDocument()
  await row('Kuchnia zimna').getByRole('button', { name: 'Edytuj' }).click()
  // The field stands in the page itself, not in a dialog, and Enter saves it.
  const name = page.getByRole('textbox', { name: 'Nazwa' })
  await name.fill('Garmażerka')
  await userEvent.keyboard('{Enter}')
  await expect.element(row('Garmażerka').getByRole('button', { name: 'Edytuj' })).toBeVisible()
  // The kind is sent along although only the name was changed. One entry in the list means that
  // Enter saved just once.
  expect(await bodies('PATCH /stations/kitchen-cold')).toEqual([
    { name: 'Garmażerka', kind: 'kitchen' },
  ])
  // The renamed station is of the kitchen kind, so it has no row under the bar.
  await page.getByRole('button', { name: 'Bar/Lada' }).click()
  await expect.element(row('Garmażerka')).not.toBeInTheDocument()
})

test('rooms that could not be read are not called missing', async () => {
  // Set before the page is rendered, so that the very first reading fails, and without `times`, so
  // that it keeps failing.
  await simulate('/fault', { path: '/rooms', method: 'GET', status: 409, error: 'BOOM' })
  await renderScreen(StructurePage, { as: 'owner', path: '/admin/structure' })
  const retry = page.getByRole('button', { name: 'Spróbuj ponownie' })
  await expect.element(retry).toBeVisible()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  // Has to come before the retry, which would otherwise meet the same fault.
  await simulate('/clear')
  await retry.click()
  await expect.element(row('Taras')).toBeVisible()
})
