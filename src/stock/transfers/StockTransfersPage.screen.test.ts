/*
 * Checks the page of a month's transfers against a simulated server: how it fills while open, what
 * it prints and what it says when loading fails. Transfers are booked straight through the API, so
 * the open page learns of them from the event that the test dispatches afterwards.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { printedWindow } from '../../../tests/screens/printedWindow'
import { simulate } from '../../../tests/screens/world'
import type { StockProduct } from '../records'
import StockTransfersPage from './StockTransfersPage.vue'
import type { TransferTarget } from './transferPlan'

beforeEach(async () => {
  await simulate('/reset')
  await simulate('/channels', { inNetwork: true })
  await signInAs('owner')
})

/**
 * Sends to the first target each time, so two calls give two transfers whose buttons have the same
 * name and differ by position alone.
 */
async function passOn(name: string, qty: number) {
  const [target] = await apiCall<TransferTarget[]>('/stock-transfers/targets')
  const cards = await apiCall<StockProduct[]>('/products')
  const productId = cards.find((card) => card.name === name)?.id
  const body = { toVenueId: target?.id, lines: [{ productId, qty }] }
  await apiCall('/stock-transfers', { method: 'POST', body })
  return target?.name
}

test('what left this month is listed with its goods, live, and goes on paper', async () => {
  await renderScreen(StockTransfersPage)
  await expect.element(page.getByText('W tym miesiącu nie było przekazań.')).toBeVisible()
  const print = page.getByRole('button', { name: 'Drukuj / PDF' })
  await expect.element(print).toBeDisabled()

  const venue = await passOn('Mąka pszenna', 2.5)
  dispatchEvent(new CustomEvent('morenta:sse:transfers.changed'))
  const transfer = page.getByRole('button', { name: `Wydane do: ${venue}` })
  await transfer.click()
  await expect.element(page.getByText('2,5 kg')).toBeVisible()
  // The transfer went out, so the total of what came in stays at zero.
  await expect.element(page.getByText('Razem przyjęte: 0,00 zł')).toBeVisible()

  await passOn('Masło', 1)
  dispatchEvent(new CustomEvent('morenta:sse:transfers.changed'))
  // The newer transfer takes the first place and moves the opened one to the second. What is open
  // must follow the transfer, not its position in the list.
  await expect.element(transfer.nth(1)).toHaveAttribute('aria-expanded', 'true')
  await expect.element(transfer.nth(0)).toHaveAttribute('aria-expanded', 'false')
  await print.click()
  const headings = [...printedWindow().document.querySelectorAll('h2')]
  // 17 characters reach just past a one-digit number, which leaves out the day, time and author.
  // On paper the older transfer comes first, the reverse of the page.
  expect(headings.map(({ textContent }) => textContent?.slice(0, 17))).toEqual([
    'Przekazanie nr 3 ',
    'Przekazanie nr 4 ',
  ])
})

test('a month that can’t be read isn’t called empty', async () => {
  await simulate('/fault', { path: '/stock-transfers', status: 500, error: 'BOOM', times: 2 })
  await renderScreen(StockTransfersPage)
  await expect.element(page.getByText('BOOM')).toBeVisible()
  // A failed load leaves the transfers undefined, which must not be taken for an answered, empty
  // list.
  await expect.element(page.getByText('nie było przekazań')).not.toBeInTheDocument()
  await page.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(page.getByText('nie było przekazań')).toBeVisible()
})
