/*
 * Mounts the transfer dialog in a browser against a simulated server and checks both what it shows
 * and what the server has booked. A test types quantities into the venue fields, sets up a fault
 * or changes the stock behind the dialog's back, and then taps send. The faults are set after the
 * dialog has opened, so that loading its goods and venues goes undisturbed. Summaries handed to
 * `onDone` pile up in `done`, which shows how often and with what text the dialog reported a
 * transfer.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { StockProduct } from '../records'
import type { StockTransfer } from './records'
import StockTransferDialog from './StockTransferDialog.vue'
import type { TransferTarget } from './transferPlan'

beforeEach(async () => {
  await simulate('/reset')
  await simulate('/channels', { inNetwork: true })
  await signInAs('owner')
})

const onHand = async (name: string) => {
  const cards = await apiCall<StockProduct[]>('/products')
  const card = cards.find((one) => one.name === name)
  if (!card) throw new Error(name)
  return card
}

async function openFor(name: string, props: Record<string, unknown> = {}) {
  const { id: productId, unit, quantity: available } = await onHand(name)
  const targets = await apiCall<TransferTarget[]>('/stock-transfers/targets')
  const done: string[] = []
  const rows = [{ productId, name, unit, available }]
  const onDone = (summary: string) => done.push(summary)
  // The given props come last, so a test can put its own `rows` in place of these or add
  // `initial`. The dialog gets two targets at most, while `venues` names all that the server
  // returned.
  const given = { modelValue: true, rows, targets: targets.slice(0, 2), onDone, ...props }
  const { rerender } = await renderScreen(StockTransferDialog, { props: given })
  /** What the page does when stock has moved. */
  const follow = async () => {
    // Reads the stock anew and replaces `available` alone. It starts from the rows built above, so
    // rows that a test passed in `props` would be lost here.
    const { quantity } = await onHand(name)
    await rerender({ rows: rows.map((row) => ({ ...row, available: quantity })) })
  }
  return { done, available, venues: targets.map((one) => one.name), follow }
}

/**
 * The default takes the place of undefined, so `first?.name` can be passed as it is.
 */
const field = (venue = '') => page.getByRole('textbox', { name: venue })
/**
 * Without `exact` the name would also match any button whose longer text contains this word.
 */
const send = page.getByRole('button', { name: 'Przekaż', exact: true })

test('goods whose transfer was never answered leave once, however often it is sent', async () => {
  const { done, available, venues, follow } = await openFor('Mąka pszenna')
  const [first = '', second = ''] = venues
  await expect.element(send).toBeDisabled()
  await field(first).fill('2,5')
  await field(second).fill('1')
  // 2.5 and 1 are planned, so 3.5 less than the stock stays here, written with a decimal comma as
  // on the screen.
  const staying = page.getByText(`${available - 3.5} kg`.replace('.', ','))
  await expect.element(staying).toBeVisible()

  // The platform books it, but no answer comes, however often the request is repeated.
  await simulate('/fault', { path: '/stock-transfers', method: 'POST', lose: true })
  await send.click()
  await expect.element(page.getByRole('alert')).toBeVisible()
  // The first venue's load may have left, so its field is locked and the same load can be
  // repeated. Sending stopped there: nothing went to the second venue, and its field stays open.
  await expect.element(field(first)).toBeDisabled()
  await expect.element(field(second)).toBeEnabled()
  await simulate('/clear')
  // The stock lacks the load already; it isn't counted again.
  await follow()
  // The stock passed in is 2.5 lower by now. Taking the plan of 3.5 from that would show 6 less
  // than at first, so the dialog goes on counting from the rows as they were before the unanswered
  // load.
  await expect.element(staying).toBeVisible()
  // This tap repeats the first venue's load as it was and then sends the second venue's for the
  // first time; one summary covers both.
  await send.click()
  await expect.poll(() => done).toHaveLength(1)
  expect(done[0]).toBe(
    `Przekazano do: ${first} — 1\u00a0pozycja · Przekazano do: ${second} — 1\u00a0pozycja`,
  )
  // Had the repeated load been booked again, 6 would be gone instead of 3.5, in three transfers
  // instead of two.
  expect((await onHand('Mąka pszenna')).quantity).toBe(available - 3.5)
  expect(await apiCall<StockTransfer[]>('/stock-transfers')).toHaveLength(2)
})

test('what the second venue can’t get stays to be sent; the first has its goods', async () => {
  const { done, venues } = await openFor('Mąka pszenna')
  const [first = '', second = ''] = venues
  await field(first).fill('3')
  await field(second).fill('4')
  const refusal = { name: 'Mąka pszenna', onHand: 2.5, unit: 'kg' }
  // Venues are served one after another in the order of the targets, so with `every: 2` the first
  // request passes and the second is refused.
  await simulate('/fault', {
    path: '/stock-transfers',
    method: 'POST',
    status: 409,
    error: 'TRANSFER_EXCEEDS_STOCK',
    data: refusal,
    every: 2,
  })
  await send.click()
  await expect.element(page.getByText('Za mało na stanie: Mąka pszenna — 2,5')).toBeVisible()
  // A send that breaks off still reports what had left before the refusal.
  expect(done).toEqual([`Przekazano do: ${first} — 1\u00a0pozycja`])
  // A field is emptied once its venue's load is booked; the refused quantity stays for another
  // try.
  await expect.element(field(first)).toHaveValue('')
  await expect.element(field(second)).toHaveValue('4')
  expect(await requestsTo('POST /stock-transfers')).toHaveLength(2)
})

test('a planned split is filled in as far as the goods go', async () => {
  const { id: productId } = await onHand('Mąka pszenna')
  const targets = await apiCall<TransferTarget[]>('/stock-transfers/targets')
  const [first, second] = targets
  const wanted = { [first?.id ?? '']: 8, [second?.id ?? '']: 5 }
  // Of the 90 on hand 10 came with this delivery, and that is the limit. The first venue gets its
  // 8, the second min(5, 10 − 8) = 2.
  const rows = [{ productId, name: 'Mąka pszenna', unit: 'kg', available: 90, arrived: 10 }]
  await openFor('Mąka pszenna', { rows, initial: { [productId]: wanted } })
  await expect.element(field(first?.name)).toHaveValue('8')
  await expect.element(field(second?.name)).toHaveValue('2')
  await expect.element(page.getByText('Przyszło: 10')).toBeVisible()
})

test('what somebody has used up meanwhile doesn’t leave as less without a word', async () => {
  const { venues, follow } = await openFor('Mąka pszenna')
  const [first = ''] = venues
  await field(first).fill('20')
  const { id } = await onHand('Mąka pszenna')
  await apiCall(`/products/${id}`, { method: 'PATCH', body: { quantity: 3 } })
  await follow()
  // The tap takes the focus from the field, which cuts 20 to the 3 on hand. A send so soon after a
  // cut does nothing, so the user sees the lower quantity before it leaves.
  await send.click()
  await expect.element(page.getByText('Za mało na stanie: Mąka pszenna — 3')).toBeVisible()
  await expect.element(field(first)).toHaveValue('3')
  expect(await requestsTo('POST /stock-transfers')).toEqual([])
})
