/*
 * Puts two ToggleButtons in a VBtnToggle whose value lives in a ref, and follows the pressed state
 * that a screen reader announces.
 */
import { expect, test } from 'vitest'
import { h, ref } from 'vue'
import { VBtnToggle } from 'vuetify/components'
import { renderScreen } from '../../tests/screens/renderScreen'
import ToggleButton from './ToggleButton.vue'

test('whoever only hears a row of buttons is told which one is chosen, by a tap and from outside', async () => {
  const chosen = ref('cash')
  const Methods = () =>
    h(
      VBtnToggle,
      {
        modelValue: chosen.value,
        'onUpdate:modelValue': (next: string) => (chosen.value = next),
      },
      () => ['cash', 'card'].map((value) => h(ToggleButton, { value }, () => value)),
    )
  const { getByRole } = await renderScreen(Methods)
  // The state is part of the query, so finding the button is itself the check.
  const card = (pressed: boolean) => getByRole('button', { name: 'card', pressed })
  await expect.element(card(false)).toBeVisible()
  await card(false).click()
  await expect.element(card(true)).toBeVisible()
  // Nobody taps here: the group has to pass the new value down to its buttons.
  chosen.value = 'cash'
  await expect.element(card(false)).toBeVisible()
})
