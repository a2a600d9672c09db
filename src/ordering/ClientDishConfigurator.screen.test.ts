/*
 * Tests the dialog in which a dish is put together, using dishes of the demo menu. `compose` signs
 * in, finds the dish and mounts the dialog inside a small owner that holds its open state and
 * records what it hands over. The tests then click through the steps and check prices, limits and
 * the options that come out.
 */
import { expect, test, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import type { MenuBoard } from '@/menu/records'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import DishConfigurator from './ClientDishConfigurator.vue'

/** The configurator with an owner who opens it for one dish of the demo menu. */
async function compose(itemId: string, props: Record<string, unknown> = {}) {
  // Signing in comes first, because the menu is then asked for as the waiter.
  await signInAs('waiter')
  const board = await apiCall<MenuBoard>('/menu/board')
  const item = board.flatMap(({ items }) => items).find(({ id }) => id === itemId)
  const open = ref(true)
  const done = vi.fn<(line: unknown) => void>()
  // The owner feeds `open` back into the dialog, so closing it really works as in use. The test's
  // props may replace the dish or the price format, but not the open state or the recorder, which
  // come after them.
  const owner = defineComponent(
    () => () =>
      h(DishConfigurator, {
        item,
        fmt: (amount: number) => amount.toFixed(2),
        ...props,
        modelValue: open.value,
        'onUpdate:modelValue': (next: boolean) => (open.value = next),
        onDone: done,
      }),
  )
  const screen = await renderScreen(owner)
  const dialog = screen.getByRole('dialog')
  return {
    open,
    done,
    dialog,
    button: (name: string | RegExp) => dialog.getByRole('button', { name }),
    step: (name: string) => dialog.getByRole('navigation').getByRole('button', { name }),
    choice: (name: string | RegExp) => dialog.getByRole('radio', { name }),
    extra: (name: string | RegExp) => dialog.getByRole('checkbox', { name }),
  }
}

test('a pizza is put together step by step and added with its price', async () => {
  const { button, choice, extra, step, open, done } = await compose('margherita')
  await choice('45 cm').click()
  await button('Dalej').click()
  await extra('bazylia').click()
  // An extra and its "without" counterpart exclude each other.
  await expect.element(extra('bez bazylia')).not.toBeChecked()
  await step('Podsumowanie').click()
  await button('Więcej').click()
  // The price is for both pieces: two at 50.00 make 100.00.
  await button('Dodaj · 100.00').click()
  // The dough was never tapped: the classic one is chosen from the start and must be handed over
  // too.
  const optionIds = [
    'margherita-rozmiar-45-cm',
    'margherita-skladniki-bazylia',
    'pizza-ciasto-klasyczne',
  ]
  // Also proves that it was handed over just once.
  expect(done.mock.calls).toEqual([[{ optionIds, qty: 2, again: false }]])
  expect(open.value).toBe(false)
})

test('the dearest extra is the one in the price', async () => {
  const { dialog, extra, step } = await compose('margherita')
  await step('Sosy').click()
  await extra('Czosnkowy').click()
  // While it is the only sauce, it costs nothing extra.
  await expect.element(extra('Czosnkowy')).toHaveTextContent('w cenie')
  await extra('Miodowo-musztardowy').click()
  await expect.element(extra('Miodowo-musztardowy')).toHaveTextContent('w cenie')
  // The dearer sauce takes over the free place, so the garlic one now costs its 3.00: 32.00 for
  // the dish and 3.00 make the 35.00 below.
  await expect.element(extra('Czosnkowy')).toHaveTextContent('+3.00')
  await expect.element(dialog.getByText('35.00')).toBeVisible()
})

test('nothing is added while a choice is missing, and no more than allowed is taken', async () => {
  const { dialog, button, step, extra, done } = await compose('lody-domowe')
  // The summary can be reached with a choice still missing; it names the step and keeps the button
  // locked.
  await step('Podsumowanie').click()
  await expect.element(dialog.getByRole('alert')).toHaveTextContent('Smaki')
  await expect.element(button(/^Dodaj ·/)).toBeDisabled()

  await step('Smaki').click()
  // Four flavours are tapped and three are allowed, so the last tap has no effect and the earlier
  // ones stay.
  for (const taste of ['Wanilia', 'Truskawka', 'Czekolada', 'Pistacja']) await extra(taste).click()
  await expect.element(extra('Czekolada')).toBeChecked()
  await expect.element(extra('Pistacja')).not.toBeChecked()
  await step('Podsumowanie').click()
  await button('Dodaj i następne').click()
  // The line is handed over while the dialog stays open for the next one.
  expect(done).toHaveBeenCalledOnce()

  // The next one starts from the beginning.
  await expect.element(extra('Wanilia')).not.toBeChecked()
})

test('a required answer stays when tapped again, an optional one can be taken back', async () => {
  const { step, choice } = await compose('stek-z-antrykotu')
  await choice('Średni').click()
  // The second tap must not clear it, since this step needs an answer.
  await choice('Średni').click()
  await expect.element(choice('Średni')).toBeChecked()
  await step('Sos').click()
  await choice('Pieprzowy').click()
  await expect.element(choice('Pieprzowy')).toBeChecked()
  await choice('Pieprzowy').click()
  await expect.element(choice('Pieprzowy')).not.toBeChecked()
})

test('an edited line keeps its choices, within the portions that are left', async () => {
  const { step, button, dialog } = await compose('stek-z-antrykotu', {
    editing: true,
    initialOptionIds: ['stek-z-antrykotu-sos-pieprzowy', 'stek-z-antrykotu-wysmazenie-sredni'],
    initialQty: 5,
    maxQty: 3,
  })
  await expect.element(step('Sos')).toHaveTextContent('Pieprzowy')
  await step('Podsumowanie').click()
  // Five were asked for and three are left, so the quantity is brought down to 3 and can't be
  // raised.
  await expect.element(dialog.getByRole('status')).toHaveTextContent('3')
  await expect.element(button('Więcej')).toBeDisabled()
  // Editing concerns one existing line, so there is no way to go on to another.
  await expect.element(button('Dodaj i następne')).not.toBeInTheDocument()
})
