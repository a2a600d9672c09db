/*
 * Runs the manager's home page in a browser against a simulated server and checks how its tiles
 * are arranged and its panel folded. Tiles are found by address and blocks by name, through data
 * attributes, so the order in the document is what counts as the order shown. What must outlast
 * the page is read back through the auth store.
 */
import { beforeEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { useAuthStore } from '@/core/session/auth'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { simulate } from '../../tests/screens/world'
import ManagerHome from '../pages/manager/index.vue'

beforeEach(async () => {
  await page.viewport(1024, 768)
  await simulate('/reset')
})

const button = (name: string) => page.getByRole('button', { name })
const tile = (to: string) => page.elementLocator(tileElement(to))
const tileElement = (to: string) => {
  // Throwing here names the missing tile, where a `null` would fail later and less clearly.
  const found = document.querySelector<HTMLElement>(`[data-tile-to="${to}"]`)
  if (!found) throw new Error(`no tile leads to ${to}`)
  return found
}
const shown = (block: string) =>
  [...document.querySelectorAll<HTMLElement>(`[data-tile-block="${block}"]`)].map(
    ({ dataset }) => dataset['tileTo'],
  )

/** What another device gets to know. */
async function savedOnAccount() {
  // Hydrates before each read, so a poll over this function asks anew on every try.
  await useAuthStore().hydrateActiveVenue()
  const { tileOrder, uiPrefs } = useAuthStore()
  return { tileOrder, collapsed: uiPrefs.collapsed }
}

test('tiles are arranged by hand or keyboard, on the account, and put back', async () => {
  await renderScreen(ManagerHome, { as: 'manager' })
  await expect.element(page.getByRole('link', { name: /Pulpit/ })).toBeVisible()
  await button('Ułóż kafle').click()
  // Nothing has been arranged since the reset, so there is nothing to put back.
  await expect.element(button('Przywróć kolejność')).toBeDisabled()

  await userEvent.dragAndDrop(tile('/live'), tile('/desk'))
  await expect.poll(() => shown('manager').slice(0, 2)).toEqual(['/live', '/desk'])
  // Another block's tiles are no place for it.
  await userEvent.dragAndDrop(tile('/desk'), tile('/orders'))

  tileElement('/orders').focus()
  // Usually '/shopping' stands before '/orders'; one step to the left swaps the two.
  await userEvent.keyboard('{ArrowLeft}')
  await expect.poll(() => shown('supply.ordering').slice(0, 2)).toEqual(['/orders', '/shopping'])
  // The focus has to travel with the tile, or a second arrow key would move nothing.
  expect(document.activeElement).toBe(tileElement('/orders'))

  const firstSaved = async () => {
    const { tileOrder } = await savedOnAccount()
    return [tileOrder['manager']?.[0], tileOrder['supply.ordering']?.[0]]
  }
  await expect.poll(firstSaved).toEqual(['/live', '/orders'])

  await button('Przywróć kolejność').click()
  await expect.element(button('Przywróć kolejność')).toBeDisabled()
  await expect.poll(async () => (await savedOnAccount()).tileOrder).toEqual({})
})

test('an order that couldn’t be kept goes back, and says why', async () => {
  await renderScreen(ManagerHome, { as: 'manager' })
  await button('Ułóż kafle').click()
  // Set up after the page has loaded, so that it is the saving that fails.
  await simulate('/fault', { path: '/auth/tile-order', status: 403, error: 'FORBIDDEN' })
  await userEvent.dragAndDrop(tile('/live'), tile('/desk'))
  await expect.element(page.getByRole('alert')).toHaveTextContent('uprawnie')
  expect(shown('manager')[0]).toBe('/desk')
})

test('a folded panel stays folded, and opens only for arranging', async () => {
  const { unmount } = await renderScreen(ManagerHome, { as: 'manager' })
  const suppliers = page.getByText('Dostawcy', { exact: true })
  const panel = button('Panel zaopatrzenia')
  await panel.click()
  await expect.element(suppliers).not.toBeVisible()
  await expect.element(panel).toHaveAttribute('aria-expanded', 'false')
  // Waits until the folding is saved; unmounting earlier could let the next rendering read the old
  // state.
  await expect.poll(async () => (await savedOnAccount()).collapsed).toEqual(['manager.supply'])
  await unmount()

  await signInAs('manager')
  await renderScreen(ManagerHome)
  await expect.element(suppliers).not.toBeVisible()
  await button('Ułóż kafle').click()
  await expect.element(suppliers).toBeVisible()
  await button('Gotowe').click()
  // Arranging opened the panel for a while without changing the saved folding.
  await expect.element(suppliers).not.toBeVisible()
})
