/*
 * Plays the life of purchase orders on the orders page: drafting, sending, receiving, cancelling
 * and passing goods on. The tests act through the screen, while direct API calls stand for
 * colleagues or prepare what the page should find. Many of them turn on a race or a lost answer,
 * so they compare the screen with what the server has stored and with the requests it got. The
 * locators at the top are evaluated anew at each use and so follow the page as it reloads.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { watchSessionResets } from '@/core/session/sessionReset'
import { printedWindow } from '../../../tests/screens/printedWindow'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { StockProduct } from '../records'
import OrdersPage from './OrdersPage.vue'
import type { GroupOrderBoard, PurchaseOrder } from './records'

// Each test has venues of its own, and what is known of the last ones must go.
beforeAll(watchSessionResets)
// The reset comes first, as it would undo the channel settings made after it.
beforeEach(async () => {
  await simulate('/reset')
  await simulate('/channels', { inNetwork: true })
})

const order = (supplier: string) => page.getByRole('region', { name: supplier, exact: true })
/**
 * The draft that most tests work on; in the simulated world it holds 6 of "Ananas" at the start.
 */
const draft = order('Zielony Targ')
const amount = draft.getByRole('textbox', { name: 'Ilość: Ananas' })
const price = draft.getByRole('textbox', { name: 'Cena: Ananas' })
const dialog = page.getByRole('dialog')
/**
 * Looks in the draft unless another place is given, such as the dialog or another supplier's
 * order.
 */
const press = (name: string, place: typeof draft = draft) =>
  place.getByRole('button', { name, exact: true }).click()

/**
 * Stands in for the live event that tells the page of changed orders. Direct API calls in the
 * tests are followed by it where the page should notice them.
 */
const changed = () => dispatchEvent(new CustomEvent('morenta:sse:orders.changed', { detail: {} }))

/**
 * Reads the order from the server, not from the screen. It takes the first one of that supplier
 * and throws the supplier's name if there is none, so that a test fails at the cause.
 */
async function stored(supplier = 'Zielony Targ') {
  const orders = await apiCall<PurchaseOrder[]>('/orders')
  const found = orders.find(({ supplierName }) => supplierName === supplier)
  if (!found) throw new Error(supplier)
  return found
}

test('the amount on the screen is what the supplier gets, whatever changes meanwhile', async () => {
  await renderScreen(OrdersPage, { as: 'supply' })
  await amount.fill('10')
  const { id, items } = await stored()
  const body = { unitPrice: 12.5 }
  // A colleague changes the price of the same line while the new amount is still fresh on the
  // screen.
  await apiCall(`/orders/${id}/items/${items[0]?.id}`, { method: 'PATCH', body })
  changed()
  await expect.element(price).toHaveValue('12,50')
  // The reload brings the new price but must not put the old amount back over the typed 10.
  await expect.element(amount).toHaveValue('10')

  // The last tap isn't stored yet when the order goes out.
  await draft.getByRole('button', { name: 'Ilość: Ananas +1' }).click()
  // Sending has to wait for the pending amount: 10 and one tap make 11, and 11 × 12.50 is the
  // 137.50 expected on paper and on the server.
  await press('Wyślij zamówienie')
  await expect.element(draft.getByText('Wysłane')).toBeVisible()
  const paper = printedWindow().document.body
  // [^]* also runs across line breaks, and \s accepts no-break spaces in the amounts.
  expect(paper.innerText).toMatch(/Ananas[^]*11 kg\s+12,50\szł\s+137,50\szł/)
  expect(await stored()).toMatchObject({ status: 'sent', totalValue: 137.5 })
})

test('an order isn’t sent with an amount that was refused, or without its paper', async () => {
  await renderScreen(OrdersPage, { as: 'supply' })
  await amount.fill('40')
  // The fault is set after the typing and holds until it is cleared, so it meets the storing of
  // the 40.
  await simulate('/fault', { method: 'PATCH', path: '/orders', status: 409, error: 'BOOM' })
  await press('Wyślij zamówienie')
  await expect.element(page.getByText('BOOM')).toBeVisible()
  // After the refusal the field shows the stored amount again, not the 40 that nobody accepted.
  await expect.element(amount).toHaveValue('6')
  await simulate('/clear')

  // A null from window.open is what a blocked pop-up gives; only the next call is affected.
  vi.spyOn(window, 'open').mockReturnValueOnce(null)
  await press('Wyślij zamówienie')
  await expect.element(page.getByText(/Przeglądarka zablokowała okno/)).toBeVisible()
  // Covers both attempts: neither the refused amount nor the blocked window may let a request to
  // send go out.
  expect(await requestsTo('POST /orders')).toEqual([])
})

test('a delivery is counted, its goods find their cards, and it is booked once by one of two people', async () => {
  await renderScreen(OrdersPage, { as: 'supply' })
  await press('Odbierz dostawę')
  const book = dialog.getByRole('button', { name: 'Przyjmij na stan' })
  await expect.element(book).toBeDisabled()
  // Zero is a count, namely that nothing came, and allows booking. An empty field means that
  // nobody has counted yet and blocks it.
  await dialog.getByRole('textbox', { name: 'Kwiaty na stoły' }).fill('0')
  await expect.element(book).toBeEnabled()
  await dialog.getByRole('textbox', { name: 'Kwiaty na stoły' }).fill('')
  await expect.element(book).toBeDisabled()
  await dialog.getByRole('combobox', { name: /^Wybierz/ }).fill('rum bialy')
  await page.getByRole('option', { name: /Rum biały/ }).click()
  await expect.element(dialog.getByText('Rum biały')).toBeVisible()
  await dialog.getByRole('textbox', { name: 'Ananas' }).fill('5')

  // A colleague was faster.
  const { id, items } = await stored()
  // One unit for each line, unlike the 5 typed in the dialog, so the two bookings can't be mixed
  // up.
  const received = Object.fromEntries(items.map((line) => [line.id, 1]))
  await apiCall(`/orders/${id}/receive`, { method: 'POST', body: { received } })
  const onHand = () => apiCall<StockProduct[]>('/products')
  // Read after the colleague's booking, so that the comparison at the end shows whether the second
  // one added anything.
  const before = await onHand()
  await book.click()
  await expect.element(dialog.getByText('Ta dostawa jest już odebrana.')).toBeVisible()
  // The count stays readable, for comparing it with what the colleague has booked.
  await expect.element(dialog.getByRole('textbox', { name: 'Ananas' })).toHaveValue('5')
  expect(await onHand()).toEqual(before)
})

test('whoever cancels a draft learns that a colleague has sent it meanwhile', async () => {
  await renderScreen(OrdersPage, { as: 'supply' })
  await press('Anuluj zamówienie')
  await expect.element(dialog.getByText(/jego pozycje wrócą/)).toBeVisible()
  // The draft is sent behind the back of the open dialog, which then has to change its text
  // instead of still offering to cancel.
  await apiCall(`/orders/${(await stored()).id}/send`, { method: 'POST' })
  changed()
  await expect.element(dialog.getByText(/poszło już do dostawcy/)).toBeVisible()
})

test('what was done without an answer isn’t called failed', async () => {
  await renderScreen(OrdersPage, { as: 'supply' })
  // The server carries out the deletion but its answer is lost. The page has to look for itself
  // and find the line gone.
  await simulate('/fault', { method: 'DELETE', path: '/orders', lose: true })
  await press('Usuń pozycję: Kwiaty na stoły')
  await expect.element(draft.getByText('Kwiaty na stoły')).not.toBeInTheDocument()
  await simulate('/fault', { method: 'POST', path: '/orders', lose: true })
  await press('Wyślij zamówienie')
  await expect.element(draft.getByText('Wysłane')).toBeVisible()
  await expect.element(draft.getByRole('button', { name: 'Odbierz dostawę' })).toBeEnabled()
  expect(printedWindow().document.body.innerText).toContain('Ananas')
  // Neither of the two lost answers may leave an error on the screen, since both actions did
  // succeed.
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument()
})

test('a delivery whose booking was never answered is on stock once', async () => {
  await renderScreen(OrdersPage, { as: 'supply' })
  const smakosz = order('Hurtownia Smakosz')
  await press('Odbierz dostawę', smakosz)
  await dialog.getByRole('textbox', { name: 'Oliwa' }).fill('14')
  await simulate('/fault', { method: 'POST', path: '/orders', lose: true })
  const book = dialog.getByRole('button', { name: 'Przyjmij na stan' })
  // This booking reaches the server, though the dialog only learns that no answer came. It stays
  // open with an alert so that the same booking can be repeated.
  await book.click()
  await expect.element(dialog.getByRole('alert')).toBeVisible()
  await simulate('/clear')
  await book.click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(smakosz.getByText(/odebrane 14.l/)).toBeVisible()
  const { items } = await stored('Hurtownia Smakosz')
  // Rice keeps the proposed 20 and the oil has the typed 14; had the repeat counted again, these
  // would be higher.
  expect(items.map(({ receivedAmount }) => receivedAmount)).toEqual([20, 14])
})

test('goods that a document has brought already don’t come twice', async () => {
  // Signs in before the page is rendered, because the purchase document must exist by the time the
  // page reads its orders.
  await signInAs('supply')
  const { id, supplierId, items } = await stored('Hurtownia Smakosz')
  const [rice] = items
  // The same goods as on the order, 20 kg at 13, hence the total of 260. Seller, supplier and
  // product card are given too, so that the document can be matched with the order.
  const bought = { name: rice?.name, qty: 20, unit: 'kg', unitPrice: 13, total: 260, vatRate: '5' }
  const lines = [{ ...bought, productId: rice?.productId }]
  const invoice = { kind: 'invoice', sellerName: 'Smakosz', supplierId, lines }
  const body = { ...invoice, place: '', rawText: '', purchasedAt: new Date().toISOString() }
  const document = await apiCall<{ id: string }>('/market-intake', { method: 'POST', body })
  // The stock after the document and before the delivery; receiving must leave it exactly so.
  const onHand = await apiCall<StockProduct[]>('/products')

  await renderScreen(OrdersPage)
  await press('Odbierz dostawę', order('Hurtownia Smakosz'))
  await expect.element(dialog.getByText(/dokument zakupu nr \d+ \(\d\d\.\d\d\)/)).toBeVisible()
  await dialog.getByRole('textbox', { name: 'Oliwa' }).fill('0')
  await press('Odbierz bez zmiany stanu', dialog)
  await expect.element(dialog).not.toBeInTheDocument()
  expect(await apiCall('/products')).toEqual(onHand)
  // The counts are still recorded, 20 and 0, but noStock keeps them off the stock and intakeId
  // names the document that brought the goods.
  expect((await requestsTo(`POST /orders/${id}/receive`)).at(-1)?.body).toEqual({
    received: { [rice?.id ?? '']: 20, [items[1]?.id ?? '']: 0 },
    noStock: true,
    intakeId: document.id,
  })
})

test('new needs join the drafts; those without a card are told of', async () => {
  await renderScreen(OrdersPage, { as: 'supply' })
  await page.getByRole('button', { name: 'Ułóż zamówienia' }).click()
  await expect.element(dialog.getByText('Jest 1 robocze zamówienie')).toBeVisible()
  // The focus lies on adding, so the Enter key doesn't touch the drafts that exist.
  await expect.element(dialog.getByRole('button', { name: 'Dołóż nowe' })).toHaveFocus()
  await press('Dołóż nowe', dialog)
  await expect.element(order('Mięsny Dworek').first()).toHaveTextContent(/Połówka kaczki/)
  await expect.poll(() => notices.value.at(-1)?.text).toMatch(/^Dołożono \d+\spozycj/)
  // The existing draft keeps its amount of 6 when new needs are added.
  await expect.element(amount).toHaveValue('6')
})

test('of goods that came for two venues, the other one gets its part at once', async () => {
  await signInAs('owner')
  const { suppliers, venues } = await apiCall<GroupOrderBoard>('/group-orders')
  const hubVenueId = venues.find(({ name }) => name === 'Demo')?.id
  const venueIds = venues.map(({ id }) => id)
  // A joint order in hub mode: the goods for the chosen venues arrive at "Demo", which has to pass
  // the others' parts on.
  const wish = { supplierKey: suppliers[0]?.key, venueIds, mode: 'hub', hubVenueId }
  await apiCall('/group-orders', { method: 'POST', body: wish })

  await renderScreen(OrdersPage)
  await press('Odbierz dostawę')
  await dialog.getByRole('textbox', { name: 'Kwiaty na stoły' }).fill('0')
  // Booking doesn't close the dialog here. It moves on to the shares of the other venues.
  await press('Przyjmij na stan', dialog)
  const share = (venue: string) =>
    dialog.getByRole('textbox', { name: `Ananas, ${venue}`, exact: true })
  // The shares are filled in beforehand, 6 and 4, so passing them on takes one click.
  await expect.element(share('Demo nad Wisłą')).toHaveValue('6')
  await expect.element(share('Demo w parku')).toHaveValue('4')
  const passOn = draft.getByRole('button', { name: 'Przekaż do innych lokali' })
  await press('Przekaż', dialog)
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(draft.getByRole('button', { name: 'Dokument' })).toBeVisible()
  // Once the parts are passed on, the order must not offer it a second time.
  await expect.element(passOn).not.toBeInTheDocument()
})
