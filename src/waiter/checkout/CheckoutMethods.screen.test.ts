/*
 * Renders the choice of payment methods with cash chosen and finds its parts by role, accessible
 * name and pressed state, so a tap has to move the pressed state too.
 */
import { expect, test } from 'vitest'
import { renderScreen } from '../../../tests/screens/renderScreen'
import CheckoutMethods from './CheckoutMethods.vue'

test('whoever only hears the buttons is told how the guests pay', async () => {
  const props = { methods: ['cash', 'card'] as const, modelValue: 'cash' as const }
  const { getByRole } = await renderScreen(CheckoutMethods, { props })
  const choices = getByRole('group', { name: 'Jak płacą?' })
  await expect
    .element(choices.getByRole('button', { name: 'Gotówka', pressed: true }))
    .toBeVisible()
  await choices.getByRole('button', { name: 'Karta', pressed: false }).click()
  await expect.element(choices.getByRole('button', { name: 'Karta', pressed: true })).toBeVisible()
  // Both buttons are checked after the tap, as two pressed ones would announce two methods at
  // once.
  await expect
    .element(choices.getByRole('button', { name: 'Gotówka', pressed: false }))
    .toBeVisible()
})
