/*
 * Drives the ingredient select in a browser the way a user does, finding the field and its options
 * by their role and visible Polish text. The tests share one small list of ingredients, and the
 * simulated world is reset before each of them, so none leans on what another left. What the
 * select tells its parent is checked through a listener or through the recorded events.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'
import type { BaseUnit } from '../records'
import IngredientSelect from './IngredientSelect.vue'

beforeEach(() => simulate('/reset'))

/**
 * The name serves as the id too, so an emitted id can be read as a name below.
 */
const one = (name: string, unit: BaseUnit, isSemiFinished = false) => {
  return { id: name, name, unit, isSemiFinished, categorySlug: 'vegetables' }
}
const ingredients = [one('Ser żółty', 'g'), one('Jajko', 'pcs'), one('Ciasto', 'g', true)]

test('an ingredient is found without its tails, and an adding select is empty again', async () => {
  const add = vi.fn()
  const { getByRole } = await renderScreen(IngredientSelect, {
    as: 'owner',
    props: { ingredients, modelValue: null, 'onUpdate:modelValue': add },
  })
  const field = getByRole('combobox', { name: 'Składnik' })
  await field.click()
  // Typed without ż, ó and ł: "zol" has to match the start of "żółty".
  await field.fill('ser zol')
  await getByRole('option', { name: 'Ser żółty (g)' }).click()
  // The listener never changes the prop, so `modelValue` is still null and the field must empty
  // itself.
  await expect.element(field).toHaveValue('')
  expect(add.mock.calls).toEqual([['Ser żółty']])
})

test('what the recipe holds stands first, under its own heading', async () => {
  const { getByRole, getByText } = await renderScreen(IngredientSelect, {
    as: 'owner',
    props: { ingredients, recipeIds: new Set(['Jajko']) },
  })
  await getByRole('combobox', { name: 'Składnik' }).click()
  await expect.element(getByText('Z receptury')).toBeVisible()
  const names = () =>
    getByRole('option')
      .elements()
      .map((option) => option.textContent)
  // "Jajko" is second in the list and moves up; the other two keep their order.
  await expect.poll(names).toEqual(['Jajko (szt)', 'Ser żółty (g)', 'Ciasto (g)półprodukt'])
})

test('what nobody has yet can be created from two letters on', async () => {
  const { getByRole, getByText, emitted } = await renderScreen(IngredientSelect, {
    as: 'owner',
    props: { ingredients, creates: true },
  })
  const field = getByRole('combobox', { name: 'Składnik' })
  await field.click()
  await field.fill('x')
  await expect.element(getByText('Wpisz nazwę składnika')).toBeVisible()
  // The field now holds "xyz " and the emitted name must come without the last space.
  await userEvent.keyboard('yz ')
  await getByText('Załóż „xyz”').click()
  expect(emitted('create')).toEqual([['xyz']])
})

test('a proposed name can stand for a new ingredient', async () => {
  const { getByRole, emitted } = await renderScreen(IngredientSelect, {
    as: 'owner',
    props: { ingredients, newName: 'Kapary', modelValue: 'Jajko' },
  })
  await getByRole('combobox', { name: 'Składnik' }).click()
  await getByRole('option', { name: '+ Kapary · nowy składnik' }).click()
  // Null stands for the new ingredient: its name is already known to whoever proposed it.
  expect(emitted('update:modelValue')).toEqual([[null]])
})
