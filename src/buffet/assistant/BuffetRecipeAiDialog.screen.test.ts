/*
 * Runs the dialog that asks an AI for buffet recipes against a simulated server, at phone width
 * and as a manager. Two tests make a fresh lunch through the API and open the dialog alone, by way
 * of openFor; the last opens it from the menu page of an event. They follow proposals from the
 * question to saving, and check both the texts on screen and the requests behind them.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { Ingredient } from '@/recipes/records'
import type { BuffetItem, BuffetService } from '../menu/records'
import BuffetMenuPage from '../menu/BuffetMenuPage.vue'
import BuffetRecipeAiDialog from './BuffetRecipeAiDialog.vue'

beforeEach(async () => {
  await page.viewport(360, 740)
  await simulate('/reset')
  await signInAs('manager')
})

const dialog = page.getByRole('dialog')
const inDialog = (name: string | RegExp) => dialog.getByRole('button', { name, exact: true })
const ask = () => inDialog('Zaproponuj receptury').click()
const path = (id: string) => `/buffet/services/${id}/recipes/ai`

/** A new lunch with these dishes. */
async function lunchOf(names: readonly string[]) {
  const body = { kind: 'lunch', name: 'Obiad' }
  const { id: serviceId } = await apiCall<BuffetService>('/buffet/services', {
    method: 'POST',
    body,
  })
  for (const name of names) {
    await apiCall('/buffet/items', { method: 'POST', body: { name, serviceId } })
  }
  // Read back because the dialog needs the ids that the server gave the dishes.
  const items = await apiCall<BuffetItem[]>(`/buffet/items?serviceId=${serviceId}`)
  return { serviceId, items: items.map(({ id, name }) => ({ id, name })) }
}

async function openFor(names: readonly string[]) {
  const lunch = await lunchOf(names)
  const ingredients = await apiCall<Ingredient[]>('/ingredients')
  const props = { ...lunch, ingredients, cardIngredientIds: null, modelValue: true }
  const { emitted } = await renderScreen(BuffetRecipeAiDialog, { props })
  return { ...lunch, emitted }
}

test('a long menu is asked and saved piece by piece, and a failure loses none of it', async () => {
  // 52 dishes are asked about in groups of 25, 25 and 2, and saved in groups of 50 and 2, so both
  // steps need more than one request.
  const names = Array.from({ length: 52 }, (_, index) => `Pierogi ruskie ${index + 1}`)
  const { serviceId, items, emitted } = await openFor(names)
  const [first] = items
  const second = { method: 'POST', every: 2, times: 1, status: 500 }
  // The second request is held for up to a minute so that the progress can be seen; clearing the
  // faults lets it go, and it counts as failed.
  await simulate('/fault', { ...second, path: path(serviceId), delay: 60_000 })
  await ask()
  await expect.element(dialog.getByText('Pytam… 50 z 52')).toBeVisible()
  await expect.element(inDialog('Anuluj')).toBeDisabled()
  await expect.poll(() => requestsTo(`POST ${path(serviceId)}`)).toHaveLength(2)
  await simulate('/clear')
  await expect.element(inDialog('Zapisz receptury (25)')).toBeEnabled()
  await dialog.getByRole('alert').getByRole('button', { name: 'Zapytaj jeszcze raz' }).click()
  // Asking again adds the 27 that were missing to the 25 kept before.
  await expect.element(inDialog('Zapisz receptury (52)')).toBeEnabled()

  // The last two recipes go in a request of their own.
  await simulate('/fault', { ...second, path: `${path(serviceId)}/apply` })
  await inDialog('Zapisz receptury (52)').click()
  await expect.element(dialog.getByText('Zapisano 50 receptur.')).toBeVisible()
  // The 50 stored ones are no longer counted, so a second press sends just the rest.
  await inDialog('Zapisz receptury (2)').click()
  await expect.element(dialog.getByText('Zapisano 2 receptury.')).toBeVisible()
  // One for each press, also for the one that stored only a part.
  expect(emitted('saved')).toHaveLength(2)
  const stored = await apiCall<{ lines: object[] }>(`/buffet/items/${first?.id}/recipe`)
  expect(stored.lines).not.toEqual([])
})

test('a proposal is put right line by line before it is saved', async () => {
  const { serviceId } = await openFor(['Pieczywo', 'Zupa dnia'])
  await ask()
  await expect.element(dialog.getByText('AI nie ułożyło receptury dla 1 pozycji')).toBeVisible()
  await inDialog(/^Pieczywo/).click()
  await expect.element(dialog.getByText('zostanie założony')).toBeVisible()
  await expect.element(dialog.getByText('Nowe składniki: Mieszanka ziół')).toBeVisible()

  const amounts = dialog.getByRole('textbox', { name: 'Ilość' })
  // A line without an amount keeps the recipe from being saved: the tick goes off and locks, and
  // comes back by itself with a valid amount.
  await amounts.first().fill('')
  const tick = dialog.getByRole('checkbox', { name: 'Pieczywo' })
  await expect.element(tick).not.toBeChecked()
  await expect.element(tick).toBeDisabled()
  await expect.element(inDialog('Zapisz receptury (0)')).toBeDisabled()
  // Typed with a decimal comma, it goes out as the number 12.5.
  await amounts.first().fill('12,5')
  await expect.element(tick).toBeChecked()

  // Butter is there already, and is weighed.
  await dialog.getByRole('combobox', { name: 'Składnik' }).nth(1).fill('masło')
  await page.getByRole('option', { name: 'Masło (g)' }).click()
  await expect.element(dialog.getByText('zostanie założony')).not.toBeInTheDocument()
  await inDialog('Zapisz receptury (1)').click()
  await expect.element(dialog.getByText('Zapisano 1 recepturę.')).toBeVisible()
  const [saved] = await requestsTo(`POST ${path(serviceId)}/apply`)
  // toMatchObject ignores extra fields but wants arrays of the same length: one proposal with two
  // lines, so the dish without a recipe isn't sent.
  expect(saved?.body).toMatchObject({
    proposals: [
      { lines: [{ qty: 12.5 }, { ingredientId: 'maslo', qty: 2, unit: 'g', noCard: false }] },
    ],
  })
})

test("with its last recipe, an event's purchases are counted", async () => {
  const events = await apiCall<{ id: string; time: string }[]>('/buffet/events?scope=all')
  const eventId = events.find(({ time }) => time === '17:00')?.id
  await renderScreen(BuffetMenuPage, { props: { eventId } })
  const propose = page.getByRole('button', { name: 'Zaproponuj receptury (AI)' })
  await propose.click()
  await ask()
  await inDialog('Zapisz receptury (1)').click()
  await expect.element(dialog.getByText('Zapisano 1 recepturę.')).toBeVisible()
  await inDialog('Zamknij').last().click()
  await expect.element(page.getByText('Zakupy przeliczone.')).toBeVisible()
  // No dish is left without a recipe, so there is nothing more to propose.
  await expect.element(propose).not.toBeInTheDocument()
  // The page reports the new count without asking for one itself.
  expect(await requestsTo(`POST /buffet/events/${eventId}/shopping`)).toEqual([])
})
