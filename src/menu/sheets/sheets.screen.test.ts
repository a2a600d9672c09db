/*
 * Prints both sheets from the menu editor in a real browser and follows the window that the tap
 * opens: filled after a good answer, closed after a failed one.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { printedWindow } from '../../../tests/screens/printedWindow'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'
import MenuEditorPage from '../editor/MenuEditorPage.vue'

test('the menu is printed into the window that the tap opened, which closes when nothing came', async () => {
  await renderScreen(MenuEditorPage, { as: 'owner' })
  const more = page.getByRole('button', { name: 'Więcej', exact: true })
  await more.click()
  await page.getByText('Lista pozycji', { exact: true }).click()
  // Polled, because the window is open before its data has arrived.
  await expect.poll(() => printedWindow().document.querySelector('h1')?.innerText).toMatch(/^Lista/)
  expect(printedWindow().document.querySelector('.alarm')?.textContent).toContain('Pasztet')
  printedWindow().close()

  // The delay keeps the window open for a while before the failure closes it; the fault strikes
  // once, so the next tap succeeds.
  await simulate('/fault', { path: '/menu/print/options', status: 500, delay: 300, times: 1 })
  await more.click()
  await page.getByText('Opcje dań', { exact: true }).click()
  await expect.poll(() => printedWindow().closed).toBe(true)
  await more.click()
  await page.getByText('Opcje dań', { exact: true }).click()
  await expect.poll(() => printedWindow().document.body.innerText).toContain('Wysmażenie *')
})
