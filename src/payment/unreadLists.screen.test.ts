/*
 * Checks that a list which couldn't be read is told as a failure and not mistaken for an empty
 * one. Both tests refuse the first read, expect an alert without the misleading message, press
 * retry and then expect the real content.
 */
import { beforeEach, expect, test } from 'vitest'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { simulate } from '../../tests/screens/world'
import PluSheet from './SharedPluSheet.vue'
import StaffDiscountDialog from './SharedStaffDiscountDialog.vue'

beforeEach(async () => {
  await simulate('/reset')
  await signInAs('waiter')
})

test('discounts that could not be read are no missing discounts', async () => {
  // The refusal holds for one request, so the retry further down gets the list.
  await simulate('/fault', { path: '/staff-discounts', status: 409, error: 'X', times: 1 })
  const { getByRole, getByText } = await renderScreen(StaffDiscountDialog, {
    props: { modelValue: true, mode: 'bill' },
  })
  await expect.element(getByRole('alert')).toBeVisible()
  await expect.element(getByText(/Teraz nie ma upustów/)).not.toBeInTheDocument()
  await getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(getByRole('radio', { name: 'Stały gość' })).toBeVisible()
})

test('a dish has no code for the till only if the list of codes says so', async () => {
  await simulate('/fault', { path: '/menu/fiscal-codes', status: 409, error: 'X', times: 1 })
  const soup = { menuItemId: 'rosol-z-kury', name: 'Rosół z kury', qty: 2, unitPrice: 22 }
  const toast = { name: 'Grzanka', qty: 1, unitPrice: 5 }
  const { getByRole } = await renderScreen(PluSheet, {
    props: { modelValue: true, lines: [soup, toast] },
  })
  await expect.element(getByRole('alert')).toBeVisible()
  // The toast really has no code, but while the list is unread not even that may be said.
  await expect.element(getByRole('dialog')).not.toHaveTextContent(/brak PLU/)
  await getByRole('button', { name: 'Spróbuj ponownie' }).click()
  // The soup gets its code and comes first; the toast, without a menuItemId, goes last.
  await expect.element(getByRole('listitem').first()).toHaveTextContent(/2\*\s*\d+/)
  await expect.element(getByRole('listitem').last()).toHaveTextContent(/brak PLU/)
})
