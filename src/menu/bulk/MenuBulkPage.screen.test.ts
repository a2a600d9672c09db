/*
 * Plays whole visits to the bulk page against a simulated server and compares what the page shows
 * with what is stored. Each test answers in one tab, and some let a colleague's change, a fault or
 * a delay come between the answer and its save. Changes made directly with apiCall stand for the
 * colleague, as the page doesn't learn of them by itself. Faults and delays hold until they are
 * cleared, so the order of simulate calls and clicks decides what each test proves.
 */
import { expect, test } from 'vitest'
import { apiCall } from '@/core/api/client'
import type { MenuBulkData } from './records'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import MenuBulkPage from './MenuBulkPage.vue'

/**
 * Asks the server anew at each call, so that a test sees what was stored and not what the page
 * believes. The lookups keep the state of that moment; after another change it has to be called
 * again.
 */
const stored = async () => {
  const { categories } = await apiCall<MenuBulkData>('/menu/bulk?channels=1')
  const items = categories.flatMap((category) => category.items)
  return {
    category: (id: string) => categories.find((one) => one.id === id),
    dish: (id: string) => items.find((one) => one.id === id),
  }
}

test('one save stores the answers and takes back nothing that a colleague has changed', async () => {
  const screen = await renderScreen(MenuBulkPage, {
    as: 'owner',
    path: '/owner/menu-bulk?tab=channels',
  })
  const soups = screen.getByRole('region', { name: 'ZUPY' })
  await soups.getByRole('checkbox', { name: 'Dostawa' }).first().click()
  await soups.getByRole('checkbox', { name: 'Na wynos' }).nth(1).click()
  await expect.element(screen.getByText('Niezapisane zmiany: 2')).toBeVisible()

  const { category } = await stored()
  const first = category('zupy')?.items[0]?.id ?? ''
  // From here on the server is ahead of the page, which still holds the menu from before these
  // three changes.
  await apiCall(`/menu/items/${first}`, {
    method: 'PATCH',
    body: { channelOverrides: { counter: 'off' } },
  })
  await apiCall('/menu/categories/zupy', { method: 'PATCH', body: { channelsOff: ['dine_in'] } })
  // Kept from the reading before the deletion, since its name is needed at the end to look for the
  // row.
  const gone = category('zupy')?.items[1]
  await apiCall(`/menu/items/${gone?.id}`, { method: 'DELETE' })

  await screen.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(screen.getByText('Wszystko zapisane')).toBeVisible()
  const after = await stored()
  // Both sides survive in one list: dine_in was switched off by the colleague and delivery here.
  // Sending the page's whole old list would have switched dine_in on again.
  expect(after.category('zupy')?.channelsOff).toEqual(['dine_in', 'delivery'])
  // The same for a single dish: counter comes from the colleague, takeout from the second click.
  expect(after.dish(first)?.channelOverrides).toEqual({ counter: 'off', takeout: 'off' })
  await expect.element(soups.getByRole('link', { name: gone?.name })).not.toBeInTheDocument()
})

test('two people who answer for the same dish are asked whose minutes count', async () => {
  const screen = await renderScreen(MenuBulkPage, {
    as: 'owner',
    path: '/owner/menu-bulk?tab=time',
  })
  const save = screen.getByRole('button', { name: 'Zapisz' })
  const soups = screen.getByRole('textbox', { name: 'Minuty: ZUPY' })
  const answer = screen.getByRole('dialog').getByRole('row', { name: /^Rosół z kury: Minuty/ })
  const colleague = (prepTimeMinutes: number) =>
    apiCall('/menu/items/rosol-z-kury', { method: 'PATCH', body: { prepTimeMinutes } })

  // Stored without an answer and corrected: that is nobody else's word.
  await soups.fill('31')
  await simulate('/fault', { path: '/menu/bulk', method: 'PATCH', lose: true })
  await save.click()
  await expect.element(screen.getByRole('alert')).toBeVisible()
  await simulate('/clear')
  // The server has 31 by now, though the page never got an answer. As 31 was sent from here, 32
  // must be saved without a question.
  await soups.fill('32')
  await save.click()
  await expect.element(screen.getByText('Wszystko zapisane')).toBeVisible()

  await soups.fill('20')
  // The page last saved 32 and is about to send 20, so a stored 7 is neither the old value nor the
  // new one: this dish needs a decision.
  await colleague(7)
  await save.click()
  await expect.element(answer).toHaveTextContent(/20.*7/)
  await screen.getByRole('button', { name: 'Weź zapisane' }).click()
  await expect.element(screen.getByText('Wszystko zapisane')).toBeVisible()
  const { category, dish } = await stored()
  expect(dish('rosol-z-kury')?.prepTimeMinutes).toBe(7)
  const times = category('zupy')?.items.map(({ prepTimeMinutes }) => prepTimeMinutes)
  // Taking the stored value settles only the dish in question: it keeps 7, while the other soups
  // still get the 20 of their category.
  expect(new Set(times)).toEqual(new Set([7, 20]))
})

test('nobody leaves unsaved answers by accident, and a refused save keeps them', async () => {
  const screen = await renderScreen(MenuBulkPage, {
    as: 'owner',
    path: '/owner/menu-bulk?tab=time',
  })
  const pizza = screen.getByRole('textbox', { name: 'Minuty: PIZZA' })
  // An emptied field is an answer too: it counts as one change and ends up stored as null.
  await pizza.fill('')
  await expect.element(screen.getByText('Niezapisane zmiany: 1')).toBeVisible()
  // Not awaited, because the navigation ends only after the question has been answered; awaiting
  // it here would keep the click below from ever coming.
  void screen.router.push('/owner')
  await screen.getByRole('button', { name: 'Anuluj' }).click()
  expect(screen.router.currentRoute.value.path).toBe('/owner/menu-bulk')

  await simulate('/fault', { path: '/menu/bulk', status: 500 })
  await screen.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(screen.getByRole('alert')).toBeInViewport()
  // The count still being 1 shows that the refused answer was kept; the second save then sends it
  // without anything being typed again.
  await expect.element(screen.getByText('Niezapisane zmiany: 1')).toBeVisible()
  await simulate('/clear')
  await screen.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(screen.getByText('Wszystko zapisane')).toBeVisible()
  expect((await stored()).dish('margherita')?.prepTimeMinutes).toBeNull()
})

test('what the assistant proposes waits to be saved like any other answer', async () => {
  const screen = await renderScreen(MenuBulkPage, {
    as: 'owner',
    path: '/owner/menu-bulk?tab=prep',
  })
  await screen.getByRole('button', { name: 'Zapytaj AI' }).click()
  await expect.element(screen.getByText('TO ZROBIŁA SZTUCZNA INTELIGENCJA')).toBeVisible()
  await expect.element(screen.getByText(/^Niezapisane zmiany: \d+/)).toBeVisible()
  // The proposal is only on the page so far, so the server must still have the old value.
  expect((await stored()).dish('rosol-z-kury')?.prepMode).toBe('to_order')
  await screen.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(screen.getByText('Wszystko zapisane')).toBeVisible()
  expect((await stored()).dish('rosol-z-kury')?.prepMode).toBe('batch')
  await expect.element(screen.getByText('TO ZROBIŁA SZTUCZNA INTELIGENCJA')).not.toBeInTheDocument()
})

test('what the assistant proposes while a save is on its way waits for the next one', async () => {
  // The test above stores batch for rosol-z-kury, while the last line here relies on to_order.
  await simulate('/reset')
  const screen = await renderScreen(MenuBulkPage, {
    as: 'owner',
    path: '/owner/menu-bulk?tab=prep',
  })
  await screen.getByRole('checkbox', { name: 'robione wcześniej: Tatar wołowy' }).click()
  const proposals = '/menu/bulk/ai/prep'
  await simulate('/fault', { path: proposals, delay: 60_000 })
  await simulate('/fault', { path: '/menu/bulk', method: 'PATCH', delay: 60_000 })
  await screen.getByRole('button', { name: 'Zapytaj AI' }).click()
  await screen.getByRole('button', { name: 'Zapisz' }).click()
  // The save must have left before the proposals are let through, or they could go out with it and
  // the test would prove nothing.
  await expect.poll(() => requestsTo('PATCH /menu/bulk')).toHaveLength(1)
  // Releases the proposals alone; the save stays delayed until everything is cleared below.
  await simulate('/clear', { path: proposals })
  await expect.element(screen.getByText('TO ZROBIŁA SZTUCZNA INTELIGENCJA')).toBeVisible()
  await simulate('/clear')
  // The tick made by hand was part of the save under way, so it arrives once the delay is gone.
  await expect.poll(async () => (await stored()).dish('tatar-wolowy')?.prepMode).toBe('batch')
  // Waits until no part of the page is inert, so that the count is read after the save has
  // settled.
  await expect.poll(() => screen.container.querySelector('[inert]')).toBeNull()
  await expect.element(screen.getByText(/^Niezapisane zmiany: \d+/)).toBeVisible()
  expect((await stored()).dish('rosol-z-kury')?.prepMode).toBe('to_order')
})
