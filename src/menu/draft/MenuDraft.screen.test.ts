/*
 * Drives the menu editor page in a browser against a simulated server, from an empty menu to an
 * imported card or a sample. The helpers bring the page to a known state, and the tests then
 * compare what the screen shows with what the server holds and which requests it got. Faults are
 * set through simulate just before the step that should meet them.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { watchSessionResets } from '@/core/session/sessionReset'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import MenuEditorPage from '../editor/MenuEditorPage.vue'
import type { MenuCategory } from '../editor/records'
import { useMenuPreviewStore } from './useMenuPreviewStore'

// Registered once for the whole run; the last test counts on a change of user clearing the
// preview.
beforeAll(watchSessionResets)
beforeEach(() => simulate('/reset'))

const button = (name: string) => page.getByRole('button', { name, exact: true })
const heading = (name: string) => page.getByRole('heading', { name, exact: true })
const dialog = page.getByRole('dialog')

async function openEmptyMenu() {
  await signInAs('owner')
  // Both the preview and the stored menu are emptied, as the start screen with its three ways is
  // for a menu with nothing in it.
  useMenuPreviewStore().clear()
  await apiCall('/menu', { method: 'DELETE' })
  const screen = await renderScreen(MenuEditorPage, { path: '/owner/menu' })
  await expect.element(page.getByText('Zacznij menu na jeden z trzech sposobów:')).toBeVisible()
  return screen
}

/**
 * The names must differ: files alike in name, size and time of change count as one page.
 */
async function pickPages(...names: string[]) {
  await expect.element(dialog.getByText('JPG, PNG lub PDF.')).toBeVisible()
  const input = document.querySelector('.v-dialog [data-photo-file-input]')
  await userEvent.upload(
    input ?? document.body,
    names.map((name) => new File([name], name, { type: 'application/pdf' })),
  )
}

/**
 * Ends with the card on the screen but not stored, which is where the tests of saving begin.
 */
async function importMenu() {
  await openEmptyMenu()
  await button('Importuj menu (AI)').click()
  await pickPages('1.pdf', '2.pdf')
  await dialog.getByRole('button', { name: 'Wyślij' }).click()
  await expect.element(heading('ZUPY')).toBeVisible()
}

test('photos that show no menu are told apart, and kept for another try', async () => {
  await openEmptyMenu()
  await button('Importuj menu (AI)').click()
  const send = dialog.getByRole('button', { name: 'Wyślij' })
  await expect.element(send).toBeDisabled()
  await pickPages('1.pdf', '2.pdf', '3.pdf')
  // The server answers, but with a reason instead of a menu, and the alert asks for better photos.
  await simulate('/menu-import', { reason: 'unreadable' })
  await send.click()
  await expect.element(dialog.getByRole('alert')).toHaveTextContent('zrób je ponownie')
  // Now the request itself fails, once, and the alert has the general text, since the photos
  // aren't to blame.
  await simulate('/fault', { path: '/menu/import', status: 500, times: 1 })
  await send.click()
  await expect.element(dialog.getByRole('alert')).toHaveTextContent('Nie udało się odczytać menu')
  await dialog.getByRole('button', { name: 'Usuń: 2.pdf' }).click()
  // With 2.pdf gone, 3.pdf moves up from third place to second.
  await expect.element(dialog.getByText('2. 3.pdf')).toBeVisible()
  // No page is picked again: the two that are left were kept through both failures.
  await send.click()
  await expect.element(heading('NAPOJE')).toBeVisible()
  // The imported card is a draft, so the server's menu is still empty.
  expect(await apiCall('/menu')).toEqual([])
})

test('an imported card is corrected, and stored once though its answer was lost', async () => {
  await importMenu()
  await heading('NAPOJE').click()
  await button('16,00 zł').click()
  await page.getByRole('textbox', { name: 'Cena' }).fill('17')
  await userEvent.keyboard('{Enter}')
  await button('Usuń: DANIA GŁÓWNE').click()
  await dialog.getByRole('button', { name: 'Potwierdź' }).click()
  await expect.element(heading('DANIA GŁÓWNE')).not.toBeInTheDocument()
  // The new price and the deleted category have changed the draft alone.
  expect(await requestsTo('PATCH /menu')).toEqual([])
  // A slip beside the save button doesn't cost the whole card.
  await button('Zamknij podgląd').click()
  // Closing the preview asks first, and cancelling must leave the draft as it was for the save
  // below.
  await dialog.getByRole('button', { name: 'Anuluj' }).click()
  await expect.element(dialog).not.toBeInTheDocument()

  // The card is sent, but its answer gets lost, so the page can't know whether it was stored.
  await simulate('/fault', { path: '/menu/import/commit', lose: true })
  await button('Zapisz menu').click()
  await expect.element(page.getByRole('alert')).toBeVisible()
  // What may be stored already can't be changed into a second card.
  await expect.element(button('Dodaj kategorię')).not.toBeInTheDocument()
  // The card is still shown, but inside an inert element, so it can't be clicked or typed in.
  expect(heading('ZUPY').element().closest('[inert]')).not.toBeNull()

  // Lifts the fault, so that the second save gets its answer.
  await simulate('/clear')
  await button('Zapisz menu').click()
  await expect.element(button('Zapisz menu')).not.toBeInTheDocument()
  await expect.element(button('Więcej')).toBeVisible()
  const menu = await apiCall<MenuCategory[]>('/menu')
  // Two names, not four: sending the card again didn't store it a second time. The deleted
  // category is missing too.
  expect(menu.map(({ name }) => name)).toEqual(['ZUPY', 'NAPOJE'])
  // The corrected price arrived with the card.
  expect(menu[1]?.items[0]).toMatchObject({ name: 'Lemoniada', price: 17 })
})

test('a refused card stays, and what was cut of its names is told once it is stored', async () => {
  await importMenu()
  // A refusal is a clear answer, unlike a lost one: nothing was stored, so the card may still be
  // changed. It happens once, and the next save goes through.
  await simulate('/fault', {
    path: '/menu/import/commit',
    status: 403,
    error: 'FORBIDDEN',
    times: 1,
  })
  await button('Zapisz menu').click()
  await expect.element(page.getByRole('alert')).toBeVisible()
  // This button is gone while an outcome is unknown; here it has to work.
  await button('Dodaj kategorię').click()
  await dialog.getByRole('textbox', { name: 'Kategoria' }).fill('DESERY')
  await userEvent.keyboard('{Enter}')
  await expect.element(heading('DESERY')).toBeVisible()
  await button('Zapisz menu').click()
  // The dialog with the shortened names opens after the save that succeeds, not after the refused
  // one.
  await expect.element(dialog.getByText('Pieczony filet', { exact: true })).toBeVisible()
  await dialog.getByRole('button', { name: 'Gotowe' }).click()
  await expect.element(heading('DESERY')).toBeVisible()
  // Three imported categories and DESERY.
  expect(await apiCall<MenuCategory[]>('/menu')).toHaveLength(4)
})

test('a sample is tried without a trace, and goes with the person who looked at it', async () => {
  const screen = await openEmptyMenu()
  await button('Pokaż przykładową kartę').click()
  await heading('Zupy').click()
  // Switches the dish off in the sample, which the next line sees on the screen.
  await page.getByRole('checkbox', { name: 'Dostępna: Żurek' }).click()
  await expect.element(page.getByText('Niedostępne')).toBeVisible()
  await button('Edytuj pozycję: Żurek').click()
  await expect.element(dialog.getByText('Zdjęcie i opcje dania dodasz')).toBeVisible()
  // Moves the dish from the kitchen to the bar; the list must show the new station though no
  // server has it.
  await dialog.getByText('Kuchnia', { exact: true }).click()
  await page.getByRole('option', { name: 'Bar/Lada' }).click()
  await dialog.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect
    .element(page.getByRole('listitem').filter({ hasText: 'Żurek' }))
    .toHaveTextContent('Bar/Lada')

  // It is there again when the page is.
  await screen.unmount()
  // The address asks to edit a dish that doesn't exist, and the sample must be shown all the same.
  await renderScreen(MenuEditorPage, { path: '/owner/menu?edit=gone' })
  await expect.element(heading('Zupy')).toBeVisible()
  // Neither the availability nor the station was sent as a change to the menu.
  expect(await requestsTo('PATCH /menu')).toEqual([])

  // Another person signs in while the page is open, and gets the start screen instead of the
  // sample.
  await signInAs('manager')
  await expect.element(page.getByText('Zacznij menu na jeden z trzech sposobów:')).toBeVisible()
})
