/*
 * Drives the recipe wizard as an owner on a rendered screen against a simulated server, and checks
 * the outcome both on the screen and through the API client. Faults are set with `simulate` by
 * path and method: once, on every n-th request, or with the answer lost. The tests follow
 * proposals from the first request through completing and saving, and check above all that a
 * broken-off step neither loses work nor overwrites anybody's recipe.
 */
import { beforeEach, expect, test } from 'vitest'
import { apiCall } from '@/core/api/client'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { Ingredient, Recipe, RecipeBook } from '../records'
import MenuRecipeAiWizard from './MenuRecipeAiWizard.vue'

beforeEach(() => simulate('/reset'))

async function showWizard(props = {}) {
  const screen = await renderScreen(MenuRecipeAiWizard, {
    as: 'owner',
    props: { modelValue: true, ...props },
  })
  await expect.element(screen.getByText('Receptury z AI')).toBeVisible()
  return screen
}

/**
 * Takes the first gap in the order of the book and passes over resale goods, as the wizard does
 * when it counts what is missing.
 */
async function dishWithoutRecipe() {
  const { categories } = await apiCall<RecipeBook>('/menu/recipes/book')
  for (const { name, items } of categories) {
    const dish = items.find(({ lines, isResale }) => !lines.length && !isResale)
    if (dish) return { ...dish, category: name }
  }
  throw new Error('Every dish has a recipe')
}

const recipeOf = (id: string) => apiCall<Recipe>(`/menu/items/${id}/recipe?withVersion=1`)

test('a recipe that a cook wrote while the proposals lay open is not replaced by a guess', async () => {
  const { getByRole, getByText } = await showWizard()
  const dish = await dishWithoutRecipe()
  await getByRole('button', { name: 'Zaproponuj receptury' }).click()
  // A dish comes ticked only when every quantity is above zero, so this proposal would be saved if
  // nobody interfered.
  await expect.element(getByRole('checkbox', { name: dish.name })).toBeChecked()
  const [flour] = await apiCall<Ingredient[]>('/ingredients')
  const lines = [{ ingredientId: flour?.id, quantity: 77 }]
  // This goes past the wizard, whose book is now out of date. Saving has to read the book anew
  // before it stores anything.
  await apiCall(`/menu/items/${dish.id}/recipe`, { method: 'PUT', body: { lines } })

  await getByRole('button', { name: /^Zapisz receptury/ }).click()
  // At least one other recipe must be stored, or the test would also pass if saving did nothing at
  // all.
  await expect.element(getByText(/^Zapisane receptury: [1-9]/)).toBeVisible()
  expect((await recipeOf(dish.id)).lines).toMatchObject([{ quantity: 77 }])
  await expect.element(getByRole('checkbox', { name: dish.name })).not.toBeInTheDocument()
  // The one PUT is the cook's own. A second would mean that the wizard tried to write, even if the
  // server had turned it down.
  expect(await requestsTo(`PUT /menu/items/${dish.id}/`)).toHaveLength(1)
})

test('a category whose answer was lost is asked for again, and the others stay', async () => {
  const { getByRole, getByText } = await showWizard()
  const dish = await dishWithoutRecipe()
  await expect.element(getByRole('button', { name: 'Zaproponuj receptury' })).toBeVisible()
  // Only the first request fails. Categories are asked in the order of the book, and the dish is
  // the first gap in it, so the failure falls on its category.
  await simulate('/fault', { path: '/menu/recipes/generate/dishes', status: 500, times: 1 })
  await getByRole('button', { name: 'Zaproponuj receptury' }).click()
  const group = getByRole('region', { name: dish.category })
  await expect.element(group.getByText('Tej kategorii nie udało się')).toBeVisible()
  await group.getByRole('button', { name: 'Spróbuj jeszcze raz' }).click()
  await expect.element(group.getByRole('checkbox', { name: dish.name })).toBeChecked()
  await expect.element(getByText('Tej kategorii nie udało się')).not.toBeInTheDocument()
})

test('recipes whose saving broke off, or got no answer, are counted and don’t count as unsaved', async () => {
  const { getByRole, getByText } = await showWizard()
  await getByRole('button', { name: 'Zaproponuj receptury' }).click()
  const save = getByRole('button', { name: /^Zapisz receptury/ })
  await expect.element(getByText(/Nic jeszcze nie zostało zapisane/)).toBeVisible()
  // Read before the first attempt, because the final message must reach this number although the
  // recipes are stored over three attempts.
  const wanted = /\d+/.exec(save.element().textContent ?? '')?.[0]
  const recipes = { path: '/menu/items/', method: 'PUT' }
  const failure = getByText('Serwer morenty nie odpowiada')
  // If the third PUT is the one refused, two recipes are stored by then, and the wizard has to
  // carry them over to the next attempt.
  await simulate('/fault', { ...recipes, status: 500, every: 3 })
  await save.click()
  await expect.element(failure).toBeVisible()
  await expect.element(getByText(/Nic jeszcze nie zostało zapisane/)).not.toBeInTheDocument()
  await simulate('/clear')
  // A recipe whose answer is lost may still be stored. The wizard remembers the dish, and counts
  // it at the next save if the book read anew shows its recipe.
  await simulate('/fault', { ...recipes, lose: true })
  await getByRole('alert').filter({ hasText: 'nie odpowiada' }).getByRole('button').click()
  await save.click()
  await expect.element(failure).toBeVisible()
  await simulate('/clear')
  await save.click()
  await expect.element(getByText(`Zapisane receptury: ${wanted}`)).toBeVisible()
})

test('what the kitchen makes ahead is created once its quantities are complete', async () => {
  const { getByRole, getByText } = await showWizard()
  await getByRole('tab', { name: /Półprodukty/ }).click()
  await getByRole('button', { name: 'Zaproponuj półprodukty' }).click()
  const create = getByRole('button', { name: /^Załóż półprodukty/ })
  // One empty quantity in any base is enough to block them all.
  await expect.element(create).toBeDisabled()
  await expect.element(getByText('Uzupełnij nazwy i ilości')).toBeVisible()
  const boxes = getByRole('textbox', { name: 'Ilość' })
  const isEmpty = (box: Element) => box instanceof HTMLInputElement && !box.value
  await boxes.nth(boxes.elements().findIndex(isEmpty)).fill('250')
  await create.click()
  await expect.element(getByText('Półprodukty założone')).toBeVisible()
  // Read back from the server, since the message on the screen alone doesn't prove that anything
  // was created.
  const { semis } = await apiCall<RecipeBook>('/menu/recipes/book')
  expect(semis.map(({ name }) => name)).toContain('Sos beszamelowy')
})

test('a recipe book that could not be read is asked for again', async () => {
  // Set before the wizard opens, because the book is read then; `times: 1` lets the second try
  // through.
  await simulate('/fault', { path: '/menu/recipes/book', status: 500, times: 1 })
  const { getByRole } = await showWizard()
  await getByRole('alert').getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(getByRole('button', { name: 'Zaproponuj receptury' })).toBeVisible()
})
