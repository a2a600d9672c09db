/*
 * Wraps a line of text in OwnersOnly and opens it as different roles. The owner sees the text,
 * while a manager ends at /desk, both when the page is opened and when the role in the auth store
 * changes under an open page.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { useAuthStore } from '@/core/session/auth'
import { renderScreen } from '../../tests/screens/renderScreen'
import OwnersOnly from './OwnersOnly.vue'

const books = () => h(OwnersOnly, () => 'Koszty lokalu')

test('the owner works with the page; whoever doesn’t own the venue is sent to the desk', async () => {
  const owners = await renderScreen(books, { as: 'owner', path: '/owner/costs' })
  await expect.element(owners.getByText('Koszty lokalu')).toBeVisible()
  // Taken down first, so the owner's text isn't left in the document beside the manager's screen.
  await owners.unmount()
  const managers = await renderScreen(books, { as: 'manager', path: '/owner/costs' })
  await expect.poll(() => managers.router.currentRoute.value.path).toBe('/desk')
  await expect.element(managers.getByText('Koszty lokalu')).not.toBeInTheDocument()
})

test('whoever stops being an owner while the page is open is sent to the desk, too', async () => {
  const screen = await renderScreen(books, { as: 'owner', path: '/owner/costs' })
  await expect.element(screen.getByText('Koszty lokalu')).toBeVisible()
  useAuthStore().venueRole = 'manager'
  await expect.poll(() => screen.router.currentRoute.value.path).toBe('/desk')
})
