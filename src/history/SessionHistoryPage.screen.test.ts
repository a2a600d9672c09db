/*
 * Renders the history page and the order lookup page as a member of staff would see them, over a
 * simulated world of orders. `simulate` changes that world or makes one of its paths fail. A
 * `morenta:sse:…` event dispatched on the window then stands for the live news that something
 * changed. The assertions wait for their element, so each step begins only once the screen shows
 * the result of the one before.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { renderScreen } from '../../tests/screens/renderScreen'
import { simulate } from '../../tests/screens/world'
import SessionHistoryPage from './SessionHistoryPage.vue'
import OrderLookupPage from './lookup/OrderLookupPage.vue'

test('the day is read by table or as one list, and grows while it is looked at', async () => {
  const screen = await renderScreen(SessionHistoryPage, { as: 'waiter' })
  // Without `exact`, the name "4" would also match regions that merely contain a 4.
  const table = screen.getByRole('region', { name: '4', exact: true })
  await expect.element(table.getByText('1× Kaczka z jabłkami')).toBeVisible()
  await simulate('/guest/call', { table: '4' })
  // The live stream belongs to the frame around this page.
  dispatchEvent(new CustomEvent('morenta:sse:session.changed', { detail: {} }))
  await expect.element(table.getByText('Przywołano kelnera')).toBeVisible()

  await screen.getByRole('button', { name: 'Wg czasu czynności' }).click()
  const newest = screen.getByRole('listitem').first()
  await expect.element(newest).toHaveTextContent(/4.*Przywołano kelnera.*Gość/)

  // The fault comes after a good reading, so the next event leads to one that fails. The alert has
  // to appear while the list that was already read stays on the screen.
  await simulate('/fault', { path: '/sessions/history', status: 500, error: 'OUTSIDE_HOURS' })
  dispatchEvent(new CustomEvent('morenta:sse:order.changed', { detail: {} }))
  await expect.element(screen.getByRole('alert')).toBeVisible()
  await expect.element(screen.getByText('Przywołano kelnera')).toBeVisible()
})

test('yesterday’s order is found by what somebody remembers of it', async () => {
  const screen = await renderScreen(OrderLookupPage, { as: 'manager' })
  const next = screen.getByRole('button', { name: 'Następny dzień' })
  // The page opens on today, which has no day after it until somebody steps back.
  await expect.element(next).toBeDisabled()
  await screen.getByRole('button', { name: 'Poprzedni dzień' }).click()
  await expect.element(next).toBeEnabled()
  const search = screen.getByRole('searchbox')
  await search.fill('#007')
  await expect.element(screen.getByText('Maria Łódzka')).toBeVisible()
  await expect.element(screen.getByText('Łucja Zając')).not.toBeInTheDocument()
  // Typed without Polish letters, "zajac" still has to find "Zając".
  await search.fill('zajac')
  await screen.getByRole('button', { name: /Łucja Zając/ }).click()

  const dialog = page.getByRole('dialog')
  await expect.element(dialog.getByText('! Bez majeranku')).toBeVisible()
  await expect.element(dialog.getByText(/Paragon \d+/)).toBeVisible()
  await dialog.getByRole('button', { name: 'Zamknij' }).click()

  // Now the list is there but a single order can't be read: the page has to say so and leave no
  // dialog open.
  await simulate('/fault', { path: '/order-lookup/', status: 404, error: 'NOT_FOUND' })
  await screen.getByRole('button', { name: /Łucja Zając/ }).click()
  await expect.element(screen.getByRole('alert')).toBeVisible()
  await expect.element(dialog).not.toBeInTheDocument()
})

test('an order that comes while today’s are looked through stands among them', async () => {
  const screen = await renderScreen(OrderLookupPage, { as: 'manager' })
  await expect.element(screen.getByText(/zł/).first()).toBeVisible()
  // The search is filled in before the order comes, so the new order has to appear under a search
  // that already stands.
  await screen.getByRole('searchbox').fill('Magda')
  const [order] = await simulate<[{ number: string }]>('/guest/takeout')
  dispatchEvent(new CustomEvent('morenta:sse:takeout.changed', { detail: {} }))
  await expect.element(screen.getByText(order.number)).toBeVisible()
})

test.each([
  ['the day', SessionHistoryPage, '/sessions/history', 'Przywołano kelnera'],
  ['the search', OrderLookupPage, '/order-lookup', /zł/],
])('%s that couldn’t be read can be asked for again', async (_, page, path, content) => {
  // The fault is set before the page is rendered, so that its very first reading fails. It is
  // cleared before the retry, which would otherwise meet it again.
  await simulate('/fault', { path, method: 'GET', status: 500 })
  // `page` is the component from the table here and hides the browser's `page` imported above.
  const screen = await renderScreen(page, { as: 'manager' })
  const retry = screen.getByRole('button', { name: 'Spróbuj ponownie' })
  await expect.element(retry).toBeVisible()
  await simulate('/clear')
  await retry.click()
  await expect.element(screen.getByText(content).first()).toBeVisible()
})
