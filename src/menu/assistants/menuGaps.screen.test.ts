/*
 * Drives the three dialogs that fill gaps in the menu: descriptions, preparation times and
 * stations. Each test opens a dialog on a reset world, changes or confirms its proposals and then
 * reads the dishes, or the recorded requests, from the server. Simulated faults either fail a
 * request or lose its answer, and they stay until cleared, so a retry comes after the clear.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import type { MenuCategory, MenuItem } from '../editor/records'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import MenuDescriptionsAiWizard from './MenuDescriptionsAiWizard.vue'
import MenuPrepTimeDialog from './MenuPrepTimeDialog.vue'
import MenuStationAssignDialog from './MenuStationAssignDialog.vue'

beforeEach(() => simulate('/reset'))

const opened = { as: 'owner', props: { modelValue: true } } as const

/**
 * Fetches the menu anew on each call, so it shows what is stored and not what a dialog believes. A
 * dish that isn't found gives undefined, which fails the toBeNull checks too.
 */
async function dish(id: string) {
  const menu = await apiCall<MenuCategory[]>('/menu')
  return menu.flatMap(({ items }) => items).find((item) => item.id === id)
}

test('descriptions are saved as the owner left them, and none that is empty', async () => {
  const screen = await renderScreen(MenuDescriptionsAiWizard, opened)
  await page.getByRole('button', { name: 'Zaproponuj opisy' }).click()
  await page.getByRole('textbox', { name: 'Cappuccino' }).fill('Z mlekiem od rolnika')
  // Only spaces count as empty: the dish keeps null instead of a blank description.
  await page.getByRole('textbox', { name: 'Americano' }).fill('  ')
  // Unticked, so its proposed text must not be stored.
  await page.getByRole('checkbox', { name: /^Flat white/ }).click()
  await page.getByRole('textbox', { name: 'Makowiec z lodami' }).fill('Z lodami waniliowymi')
  await page.getByRole('button', { name: /^Zapisz opisy/ }).click()
  await expect.poll(() => screen.emitted('changed')).toHaveLength(1)
  expect((await dish('cappuccino'))?.description).toBe('Z mlekiem od rolnika')
  expect((await dish('makowiec-z-lodami'))?.description).toBe('Z lodami waniliowymi')
  expect((await dish('americano'))?.description).toBeNull()
  expect((await dish('flat-white'))?.description).toBeNull()
})

test('descriptions whose answer got lost are saved by the next try, and counted as saved', async () => {
  // The first save does its work, but the dialog never hears of it.
  await simulate('/fault', { path: '/menu/bulk/descriptions', lose: true })
  const screen = await renderScreen(MenuDescriptionsAiWizard, opened)
  await page.getByRole('button', { name: 'Zaproponuj opisy' }).click()
  const save = page.getByRole('button', { name: /^Zapisz opisy/ })
  await save.click()
  await expect.element(page.getByText(/^Nie wiemy, czy to się zapisało/)).toBeVisible()
  await simulate('/clear')
  await save.click()
  await expect.poll(() => screen.emitted('changed')).toHaveLength(1)
  // Takes the first argument of the first event, the reply to the second try.
  const [reply] = screen.emitted<[{ updated: number }]>('changed')?.[0] ?? []
  const [input] = await requestsTo('POST /menu/bulk/descriptions')
  // The first request tells how many descriptions were sent. The retry must report that same
  // number, though they may already be stored by then.
  expect(input?.body).toHaveProperty('items.length', reply?.updated)
})

test('every time that is listed is saved as it was corrected', async () => {
  await renderScreen(MenuPrepTimeDialog, opened)
  await page.getByRole('textbox', { name: 'Zestaw surówek' }).fill('250')
  await page.getByRole('button', { name: 'Zapisz 3 czasy' }).click()
  await expect.element(page.getByText('Zapisano: 3')).toBeVisible()
  // 250 was typed, but 180 is stored: the time is cut to an upper limit.
  expect((await dish('zestaw-surowek'))?.prepTimeMinutes).toBe(180)
  await expect.element(page.getByText('Wszystkie dania mają już czas.')).not.toBeInTheDocument()
})

test('what a colleague has set meanwhile isn’t replaced, nor taken for theirs after a lost answer', async () => {
  const set = (id: string, body: Partial<MenuItem>) =>
    apiCall(`/menu/items/${id}`, { method: 'PATCH', body })
  const times = await renderScreen(MenuPrepTimeDialog, opened)
  const save = page.getByRole('button', { name: /^Zapisz/ })
  // The proposals must be on the screen before the colleague's change, or the dialog would already
  // open with it.
  await expect.element(save).toBeVisible()
  await set('zestaw-surowek', { prepTimeMinutes: 3 })
  await simulate('/fault', { path: '/menu/prep-times/apply', lose: true })
  await save.click()
  await expect.element(page.getByText(/^Nie wiemy, czy to się zapisało/)).toBeVisible()
  await simulate('/clear')
  await save.click()
  // Three dishes were listed and one got its time from the colleague, so 2 are counted, even
  // though the first try had its answer lost.
  await expect.element(page.getByText('Zapisano: 2')).toBeVisible()
  expect((await dish('zestaw-surowek'))?.prepTimeMinutes).toBe(3)
  expect((await dish('chleb-z-maslem'))?.prepTimeMinutes).toBe(12)
  // The locator for the save button is looked up on the whole page at each use, so the first
  // dialog has to go before the next one opens.
  await times.unmount()

  await renderScreen(MenuStationAssignDialog, opened)
  await expect.element(save).toBeVisible()
  await set('chleb-z-maslem', { prepStationId: 'bar' })
  await save.click()
  // Of the two dishes proposed, one has meanwhile been given to the bar; only the other is
  // assigned.
  await expect.element(page.getByText('Przypisane pozycje: 1.')).toBeVisible()
  expect((await dish('chleb-z-maslem'))?.prepStationId).toBe('bar')
})

test('a question that failed is not taken for a menu without gaps, and is asked again', async () => {
  await simulate('/fault', { path: '/menu/prep-times/suggest', status: 500 })
  await renderScreen(MenuPrepTimeDialog, opened)
  await expect.element(page.getByRole('alert')).toBeVisible()
  // An empty list after a failure must not read as good news.
  await expect.element(page.getByText('Wszystkie dania mają już czas.')).not.toBeInTheDocument()
  await simulate('/clear')
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(page.getByRole('button', { name: 'Zapisz 3 czasy' })).toBeVisible()
})

test('all dishes of a proposal go to the station that the owner chose', async () => {
  await renderScreen(MenuStationAssignDialog, opened)
  // Opens the choice of one proposal by the station it shows now. The other proposal keeps its
  // own, as the request below proves.
  await page.getByText('🍳 Kuchnia zimna').click()
  await page.getByRole('option', { name: '🍸 Bar' }).click()
  await page.getByRole('button', { name: 'Zapisz przypisania (2)' }).click()
  await expect.element(page.getByText('Przypisane pozycje: 2.')).toBeVisible()
  expect((await requestsTo('POST /menu/assign-stations/apply'))[0]?.body).toEqual({
    assignments: [
      { menuItemId: 'chleb-z-maslem', stationId: 'kitchen-hot' },
      { menuItemId: 'makowiec-z-lodami', stationId: 'bar' },
    ],
  })
})
