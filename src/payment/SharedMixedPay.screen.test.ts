/*
 * Checks how a bill is split between cash and card. Whichever amount is typed last sets the other
 * one, and the screen reports the cash part through `update:cash`, or null when the split can't be
 * used. The last test looks at the keyboard that the two fields ask for.
 */
import { expect, test } from 'vitest'
import { renderScreen } from '../../tests/screens/renderScreen'
import { releaseSoftKeyboard, suppressSoftKeyboard } from '@/device/voice/dictation/softKeyboard'
import MixedPay from './SharedMixedPay.vue'

async function splitBill(due: number) {
  const screen = await renderScreen(MixedPay, { props: { due } })
  return {
    ...screen,
    cash: screen.getByRole('textbox', { name: 'Gotówką' }),
    card: screen.getByRole('textbox', { name: 'Kartą' }),
    // The cash part of the latest event. It is undefined while nothing was emitted, which differs
    // from null, the report of a split that is no use.
    parts: () => screen.emitted<[number | null]>('update:cash')?.at(-1)?.[0],
  }
}

test('one amount gives the other, and both follow the bill', async () => {
  const { cash, card, parts, rerender, getByRole } = await splitBill(100)
  await cash.fill('30')
  await expect.element(card).toHaveValue('70,00')
  // The bill grows by 10 and the typed cash stays at 30, so the card takes the difference: 110
  // less 30 is 80.
  await rerender({ due: 110 })
  await expect.element(card).toHaveValue('80,00')
  expect(parts()).toBe(30)
  await expect.element(getByRole('button', { name: 'Reszta' })).toBeVisible()

  // Now the card is the typed side and covers the whole bill. That leaves 0 in cash, which is no
  // mixed payment, so an alert appears and the earlier 30 is withdrawn with null.
  await card.fill('110')
  await expect.element(cash).toHaveValue('0,00')
  await expect.element(getByRole('alert')).toHaveTextContent('większa od zera')
  expect(parts()).toBeNull()
})

// Even while the soft keyboard is held back for dictation, both fields must keep asking for the
// decimal keys once they are clicked.
test('an amount is typed with its own keys, also where people speak to the device', async () => {
  const { cash, card } = await splitBill(100)
  suppressSoftKeyboard({ native: true })
  for (const field of [cash, card]) {
    await field.click()
    await expect.element(field).toHaveAttribute('inputmode', 'decimal')
  }
  releaseSoftKeyboard()
})
