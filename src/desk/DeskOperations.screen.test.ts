/*
 * Runs the whole desk in a browser against a simulated server, and checks how it follows its
 * address and when it offers messages.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { renderScreen } from '../../tests/screens/renderScreen'
import { simulate } from '../../tests/screens/world'
import Desk from './DeskOperations.vue'

test('the manager looks at one role’s desk after the other', async () => {
  const { router } = await renderScreen(Desk, { as: 'manager', path: '/desk?as=waiter' })
  // The waiter comes up again at the end to show that going back works too. The screen stays
  // mounted, and only the address changes.
  for (const [role, board] of [
    ['waiter', 'Sala główna'],
    ['kitchen', 'Kuchnia gorąca'],
    ['bar', 'Bar'],
    ['waiter', 'Sala główna'],
  ]) {
    await router.push(`/desk?as=${role}`)
    await expect.element(page.getByRole('heading', { name: board }).first()).toBeVisible()
  }
})

test('messages are offered only while there is somebody to write to', async () => {
  const messages = page.getByRole('button', { name: 'Komunikat do kogoś' })
  const { unmount } = await renderScreen(Desk, { as: 'kitchen', path: '/desk' })
  await expect.element(messages).toBeVisible()
  await unmount()

  // From here on the server names nobody to write to, so the desk has to be rendered anew to ask
  // again.
  await simulate('/fault', { path: '/staff-messages/recipients', status: 200, data: [] })
  await renderScreen(Desk, { as: 'kitchen', path: '/desk' })
  // Waits for the board first, as the button would also be absent from a page that is still empty.
  await expect.element(page.getByRole('heading', { name: 'Kuchnia gorąca' })).toBeVisible()
  await expect.element(messages).not.toBeInTheDocument()
})

test('a notice leads to its tab each time, also after somebody has left it', async () => {
  const { router } = await renderScreen(Desk, { as: 'manager', path: '/desk?tab=kurier' })
  const tab = (name: string) => page.getByRole('tab', { name })
  const follow = async () => {
    await router.push('/desk?tab=kurier')
    await expect.element(tab('Kurier')).toHaveAttribute('aria-selected', 'true')
  }
  await follow()
  await tab('Sala').click()
  await expect.element(tab('Sala')).toHaveAttribute('aria-selected', 'true')
  // The same address leads back only because leaving the tab has taken it out of the query;
  // otherwise the push would change nothing.
  await follow()
})
