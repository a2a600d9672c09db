/*
 * Drives the coupon dialog in its two modes against a simulated server. In "sale" mode a coupon is
 * only checked and handed to the sale through `picked`; in "bill" mode a promotion code is tried
 * on a session that was opened beforehand. The tests look at the messages on screen, at the
 * emitted events and at the requests that were sent.
 */
import { beforeEach, expect, test } from 'vitest'
import { apiCall } from '@/core/api/client'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import CouponRedeemDialog from './SharedCouponRedeemDialog.vue'

// The reset comes before the sign-in, so that the waiter is signed in to the same world that the
// test then uses.
beforeEach(async () => {
  await simulate('/reset')
  await signInAs('waiter')
})

/**
 * `modelValue` is true before the given props are spread, so the dialog starts open unless a test
 * says otherwise.
 */
async function openDialog(props: object) {
  const screen = await renderScreen(CouponRedeemDialog, { props: { modelValue: true, ...props } })
  // Exact names matter for the keypad: a looser search for "1" could also match a longer name that
  // contains it.
  const button = (name: string) => screen.getByRole('button', { name, exact: true })
  // Presses the dialog's own keys one after another, so it serves codes of digits only. Codes with
  // letters are filled into the text box instead.
  const type = async (code: string) => {
    for (const digit of code) await button(digit).click()
  }
  return { ...screen, button, type }
}

test('a sale takes the coupon along, and nothing is sent before it', async () => {
  const { button, type, emitted, getByRole } = await openDialog({ mode: 'sale' })
  await expect.element(getByRole('tab', { name: 'Kod rabatowy' })).not.toBeInTheDocument()
  // Nothing is pressed after the last digit, so a complete code has to be looked up by itself. The
  // expired one must be cleared before the next is typed.
  await type('333333')
  await expect.element(getByRole('alert')).toHaveTextContent('już wygasł')
  await button('Wyczyść').click()
  await type('222222')
  await expect.element(getByRole('dialog')).toHaveTextContent('Flat white gratis')
  await button('Dodaj do sprzedaży').click()
  // Exactly one event with one coupon; the object may carry more fields than the two named here.
  expect(emitted('picked')).toMatchObject([[{ code: '222222', label: 'Flat white gratis' }]])
  const sent = await requestsTo('POST /')
  // The last two POST requests are the checks of the two codes. Had picking the coupon sent
  // anything by POST, it would stand at the end instead.
  expect(sent.map(({ path }) => path).slice(-2)).toEqual(['/coupons/check', '/coupons/check'])
})

test('a coupon that is looked up too long doesn’t go to the next guest', async () => {
  // The delay is far longer than the steps that follow, so the check is still under way when the
  // dialog closes and opens again.
  await simulate('/fault', { path: '/coupons/check', delay: 60_000 })
  const { button, type, rerender, getByRole } = await openDialog({ mode: 'sale' })
  await type('222222')
  // Closes and reopens the same mounted dialog, as happens between two guests, so whatever it
  // remembers could carry over.
  await rerender({ modelValue: false })
  await rerender({ modelValue: true })
  // The keys stay locked while the old check is pending, even though the dialog was opened anew.
  await expect.element(button('1')).toBeDisabled()
  await simulate('/clear')
  // Waiting for the key shows that the old check is over. Without this step the last expectation
  // could pass simply because the answer had not come yet.
  await expect.element(button('1')).toBeEnabled()
  await expect.element(getByRole('dialog')).not.toHaveTextContent('Flat white gratis')
})

test('a promotion code says why it takes nothing off', async () => {
  // The bill gets its code through the API before the dialog opens, so PIEROGI20 is already on it
  // when the codes are tried.
  const table = { method: 'POST', body: { tableId: 'sala-5' } }
  const { id: sessionId } = await apiCall<{ id: string }>('/sessions/open', table)
  const promotion = { method: 'POST', body: { code: 'PIEROGI20' } }
  await apiCall(`/sessions/${sessionId}/promo-code`, promotion)

  const { button, emitted, getByRole } = await openDialog({ mode: 'bill', sessionId })
  await getByRole('tab', { name: 'Kod rabatowy' }).click()
  // One unknown code, one that meets a different code on the bill, and the one that is there
  // already. The last is typed in small letters and still counts as the same code.
  const answers = {
    LATO: 'Nie ma takiego kodu rabatowego',
    BURGER10: 'Na tym rachunku jest już inny kod rabatowy',
    pierogi20: 'Kod naliczony',
  }
  // The three answers all differ, so an alert left from the code before can't satisfy the next
  // expectation.
  for (const [code, answer] of Object.entries(answers)) {
    await getByRole('textbox').fill(code)
    await button('Zastosuj').click()
    await expect.element(getByRole('alert')).toHaveTextContent(answer)
  }
  // A code that was already on the bill must not be reported as newly applied either.
  expect(emitted('applied')).toBeUndefined()
})
