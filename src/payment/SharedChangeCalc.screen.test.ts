/*
 * Mounts the change calculator for a bill of 47.50 and reads what it tells the waiter. Both tests
 * open it through `openCalculator`; the first fills the field with typed amounts, the second
 * speaks to it through the installed recogniser.
 */
import { expect, test } from 'vitest'
import { installRecognizer, say } from '../../tests/screens/recognizer'
import { renderScreen } from '../../tests/screens/renderScreen'
import ChangeCalc from './SharedChangeCalc.vue'

// Runs while the file loads, before either test mounts the calculator, so `say` has a recogniser
// to speak to.
installRecognizer()

/**
 * The calculator is opened with its button before the field for the guest's cash is used. Each
 * call mounts a screen of its own, so no amount carries over between rows.
 */
async function openCalculator() {
  const screen = await renderScreen(ChangeCalc, { props: { due: 47.5 } })
  await screen.getByRole('button', { name: 'Reszta' }).click()
  return { ...screen, received: screen.getByRole('textbox', { name: 'Gość dał' }) }
}

// 50 less 47.50 leaves 2.50, and 50.5 leaves 3.00. A comma and a point both work as the decimal
// sign. The exact sum is no shortage but a change of 0.00, while 0 counts as an amount that is too
// small.
test.each([
  ['50', 'Do wydania: 2,50 zł'],
  ['50,5', 'Do wydania: 3,00 zł'],
  ['47.50', 'Do wydania: 0,00 zł'],
  ['40', 'Za mało — do zapłaty (47,50 zł)'],
  ['0', 'Za mało — do zapłaty (47,50 zł)'],
  ['?', ''],
])('for %j it says "%s"', async (given, answer) => {
  const { received, getByRole } = await openCalculator()
  await received.fill(given)
  await expect.element(getByRole('status')).toHaveTextContent(answer)
})

test('the cash can be said instead of typed', async () => {
  const { received, getByRole } = await openCalculator()
  await getByRole('button', { name: 'Asystent głosowy' }).click()
  // The words are said only once the screen shows that it is listening; said earlier, they could
  // be missed.
  await expect.element(getByRole('status').first()).toHaveTextContent('Słucham…')
  say('sto złotych')
  // The field keeps the words as they were heard, with a capital, and the change is still worked
  // out from them: "sto" is 100, and 100 less 47.50 is 52.50.
  await expect.element(received).toHaveValue('Sto złotych')
  await expect.element(getByRole('status')).toHaveTextContent('52,50 zł')
})
