/*
 * Plays the dialog of a set menu inside the whole menu editor, against a simulated server. One
 * test creates a set while the answer gets lost, saves again and reopens it from the list; the
 * other deletes a dish behind the back of an open set. Both end by saving, which closes the dialog
 * only when it succeeds.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import MenuEditorPage from '../editor/MenuEditorPage.vue'

beforeEach(() => simulate('/reset'))

const dialog = page.getByRole('dialog', { name: 'Zestaw' })
const picker = page.getByRole('dialog', { name: 'Dania do wyboru' })
const save = dialog.getByRole('button', { name: 'Zapisz' })

test('a set whose first answer was lost is there once, and opens with what it holds', async () => {
  await renderScreen(MenuEditorPage, { as: 'owner', path: '/owner/menu' })
  await page.getByRole('button', { name: 'Więcej' }).click()
  await page.getByText('Zestaw', { exact: true }).click()
  await dialog.getByRole('textbox', { name: 'Pozycja' }).fill('Uczta')
  await dialog.getByRole('textbox', { name: 'Cena' }).fill('39,5')
  await dialog.getByRole('textbox', { name: 'Nazwa części zestawu' }).fill('Zupa')
  // Name, price and part are filled in, but the part has no dishes yet.
  await expect.element(save).toBeDisabled()

  await dialog.getByRole('button', { name: 'Dania do wyboru' }).click()
  await picker.getByRole('button', { name: /^ZUPY/ }).click()
  await picker.getByRole('checkbox', { name: 'Żurek na zakwasie' }).click()
  await picker.getByRole('checkbox', { name: 'Rosół' }).click()
  await picker.getByRole('button', { name: 'Gotowe' }).click()
  await expect.element(picker).not.toBeInTheDocument()

  // The server keeps the set and only its answer is lost, so the dialog can't know that the set
  // exists.
  await simulate('/fault', { path: '/menu/sets', lose: true })
  await save.click()
  await expect.element(dialog.getByRole('alert')).toBeVisible()
  await simulate('/clear')
  // A different price shows whether the second save reaches the set that is already there, rather
  // than merely finding it.
  await dialog.getByRole('textbox', { name: 'Cena' }).fill('41')
  await save.click()
  await expect.element(dialog).not.toBeInTheDocument()

  await page.getByRole('searchbox').fill('uczta')
  const open = page.getByRole('button', { name: 'Edytuj pozycję: Uczta' })
  // Two entries here would mean that the repeated save created a second set.
  await expect.poll(() => open.elements()).toHaveLength(1)
  await open.click()
  await expect.element(dialog.getByRole('textbox', { name: 'Cena' })).toHaveValue('41,00')
  await expect.element(dialog.getByRole('button', { name: 'Dania do wyboru (2)' })).toBeVisible()
  // The second save became a change of the existing set: one PUT, carrying the price of 41.
  expect(await requestsTo('PUT /menu/sets')).toHaveLength(1)
})

test('a dish that has left the menu is found among those of a set', async () => {
  await renderScreen(MenuEditorPage, { as: 'owner', path: '/owner/menu?edit=lunch-dnia' })
  // The dish must be on screen by its name before it is deleted, or the set would not have been
  // open at the time.
  await expect.element(dialog.getByText('Rosół', { exact: true })).toBeVisible()
  await apiCall('/menu/items/rosol-z-kury', { method: 'DELETE' })
  // The deletion went past the page, which learns of it through this event.
  dispatchEvent(new Event('morenta:sse:menu.changed'))
  await dialog.getByRole('button', { name: 'Usuń: Tego dania nie ma już w menu' }).click()
  await save.click()
  await expect.element(dialog).not.toBeInTheDocument()
})
