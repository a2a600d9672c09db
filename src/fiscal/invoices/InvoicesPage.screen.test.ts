/*
 * Plays the invoices page in a browser against a simulated server and checks what a person sees
 * when answers are lost, refused or late. Tests first bring the server into a state with
 * `simulate`, then click by role and Polish text, and at last look at the page or at the requests
 * that arrived. The sales tests go through `openSales`, which waits for the live connection,
 * because later changes of an invoice have to reach the page without a reload. The purchase test
 * renders the page directly and stays on the tab that opens first.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { liveChannel, liveConnected } from '@/core/live/channel'
import type { VenueRole } from '@/core/session/roles'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import InvoicesPage from './InvoicesPage.vue'

beforeEach(async () => {
  // The live channel outlives a single test, so it is closed before the server's world is reset. A
  // connection left over from the test before could otherwise bring news into the next one.
  liveChannel.disconnect()
  await simulate('/reset')
})
afterAll(() => liveChannel.disconnect())

const tab = (name: string) => page.getByRole('tab', { name })
const button = (name: string) => page.getByRole('button', { name })
const dialog = page.getByRole('dialog')
/** Of the companies that asked for one, yesterday and today. */
const [yesterdays, todays] = ['1234567819', '9876543210']
/**
 * Invoices are list items with a buyer too, so the text must also begin with "Paragon nr". The
 * locator looks again at every use, so it finds the receipt in whichever list holds it by then.
 */
const receipt = (buyerNip: string) =>
  page
    .getByRole('listitem')
    .filter({ hasText: /^Paragon nr/ })
    .filter({ hasText: buyerNip })
const issue = (buyerNip: string) =>
  receipt(buyerNip).getByRole('button', { name: 'Wystaw fakturę' })
const issued = page.getByRole('region', { name: 'Sprzedaż' }).getByRole('listitem')

/**
 * Waits until the channel is really connected before the tab is opened. An event sent earlier
 * would be missed, and a test that waits for a new state would hang until it times out.
 */
async function openSales(as: VenueRole) {
  await renderScreen(InvoicesPage, { as })
  liveChannel.connect()
  await vi.waitFor(() => expect(liveConnected.value).toBe(true))
  await tab('Sprzedaż').click()
}

test('yesterday’s guest gets an invoice once, also when its answer is lost', async () => {
  await openSales('owner')
  await expect.element(receipt(yesterdays)).toHaveTextContent('165,00')
  // The server carries the request out and its answer is dropped, so the page has to find out by
  // reading what became of it.
  await simulate('/fault', { path: '/ksef/sales/issue', lose: true })
  await issue(yesterdays).click()
  // It stands in the list, so nothing is called failed.
  await expect.element(issued).toHaveTextContent(/FV\/.*Zając i Wspólnicy.*165,00/)
  await expect.element(receipt(yesterdays)).not.toBeInTheDocument()
  // Once it is given up, the page reads what has become of it.
  await expect.poll(() => requestsTo('GET /ksef/status')).toHaveLength(2)
  // `elements()` looks once and doesn't wait. It stands after the polled checks, when a failure
  // message would have had time to appear.
  expect(page.getByText('Serwer morenty nie odpowiada').elements()).toHaveLength(0)
  await expect.element(dialog).toHaveTextContent(/Zając i Wspólnicy/)
  await dialog.getByRole('button', { name: 'Zamknij' }).click()
  await expect.element(dialog).not.toBeInTheDocument()

  await simulate('/clear')
  // Undecided for as long as it takes to look.
  await simulate('/ksef/decide', { status: 'pending' })
  await issue(todays).click()
  await expect.element(dialog).toHaveTextContent(/czeka na KSeF.*Studio Kreska/)
  // The dialog stays open and nothing is clicked here: the new state has to come to it by itself.
  await simulate('/ksef/decide')
  await expect.element(dialog).toHaveTextContent(/przyjęta w KSeF.*KSeF: 1234563218-/)
  await expect.element(dialog.getByRole('button', { name: 'Pobierz UPO' })).toBeVisible()
  await dialog.getByRole('button', { name: 'Zamknij' }).click()
  // One invoice for each of the two receipts. Had the lost answer led to a second issue, there
  // would be three.
  await expect.poll(() => issued.elements()).toHaveLength(2)
})

test('an invoice that never got through says why, and its receipt waits again', async () => {
  await simulate('/ksef/decide', { status: 'error', description: 'KSEF_NOT_SENT' })
  await openSales('manager')
  await issue(yesterdays).click()
  await simulate('/ksef/decide', { status: 'error', description: 'KSEF_NOT_SENT' })
  // The dialog puts the code KSEF_NOT_SENT into words instead of showing the code itself.
  await expect.element(dialog).toHaveTextContent(/błąd.*Faktura nie dotarła do KSeF/)
  await dialog.getByRole('button', { name: 'Zamknij' }).click()
  await expect.element(issue(yesterdays)).toBeEnabled()
})

test('a receipt with an invoice from elsewhere waits no longer, until that is undone', async () => {
  await openSales('manager')
  // Only the owner decides who writes the invoices.
  await expect.element(issue(yesterdays)).toBeVisible()
  expect(page.getByText('Kto wystawia faktury').elements()).toHaveLength(0)
  await receipt(yesterdays).getByRole('button', { name: 'Jest już faktura' }).click()
  await expect.element(receipt(yesterdays)).not.toBeInTheDocument()
  // Opens the list of receipts that have an invoice from elsewhere. The same `receipt` locator now
  // finds the row there, with a button to undo it.
  await button('Z fakturą wystawioną gdzie indziej').click()
  await receipt(yesterdays).getByRole('button', { name: 'Cofnij' }).click()
  await expect.element(issue(yesterdays)).toBeVisible()
})

test('the owner gives the platform a way into KSeF, and takes it back', async () => {
  await openSales('owner')
  await button('Odłącz KSeF').click()
  // The button on the page and the one that confirms have the same name, so this one is looked up
  // inside the dialog.
  await dialog.getByRole('button', { name: 'Odłącz KSeF' }).click()
  await expect.element(page.getByText('Lokal nie jest jeszcze podłączony')).toBeVisible()
  await expect.element(issue(yesterdays)).toBeDisabled()

  const token = page.getByRole('textbox', { name: 'Wklej token z KSeF' })
  const save = button('Sprawdź i zapisz')
  // Spaces alone don't count as a token, so there is nothing to save yet.
  await token.fill('   ')
  await expect.element(save).toBeDisabled()
  await token.fill('bad-token')
  await save.click()
  await expect.element(page.getByText('KSeF nie przyjął tego tokenu')).toBeVisible()
  await token.fill('20270102-SE-a1b2c3')
  await save.click()
  // The page shows just the last four characters of what was pasted: "20270102-SE-a1b2c3" ends in
  // "b2c3".
  await expect.element(page.getByText(/token kończy się na „b2c3”/)).toBeVisible()
  await expect.element(issue(yesterdays)).toBeEnabled()

  // Refused, the choice goes back to what the server knows.
  await simulate('/fault', { path: '/venue', method: 'PATCH', status: 409, error: 'BOOM' })
  await button('Moje biuro rachunkowe').click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await expect.element(button('morenta, prosto')).toHaveAttribute('aria-pressed', 'true')
  await simulate('/clear')
  // Chosen, though the answer was lost: nothing is called failed.
  await simulate('/fault', { path: '/venue', method: 'PATCH', lose: true })
  await button('Moje biuro rachunkowe').click()
  // With the accountant chosen the receipt stays in the list, but it can't be invoiced from here.
  await expect.element(issue(yesterdays)).toBeDisabled()
  await expect.element(button('Moje biuro rachunkowe')).toHaveAttribute('aria-pressed', 'true')
  expect(page.getByText('Serwer morenty nie odpowiada').elements()).toHaveLength(0)
})

test('while nobody knows whether invoices can be sent, the page says so and asks again', async () => {
  await simulate('/fault', { path: '/ksef/status', status: 409, error: 'KSEF_UNREACHABLE' })
  await openSales('manager')
  await expect.element(page.getByText('KSeF nie odpowiada')).toBeVisible()
  // The button is missing altogether, not merely disabled as it is for a venue known to be
  // disconnected.
  expect(issue(yesterdays).elements()).toHaveLength(0)
  await simulate('/clear')
  await button('Spróbuj ponownie').click()
  await expect.element(issue(yesterdays)).toBeEnabled()
  await expect.element(page.getByText('KSeF nie odpowiada')).not.toBeInTheDocument()
})

test('a supplier’s invoice is read and marked', async () => {
  await renderScreen(InvoicesPage, { as: 'manager' })
  await button('FS/118/2027').click()
  await expect.element(dialog).toHaveTextContent(/Oliwa z oliwek.*365,00.*Brutto.*513,45/)
  // The path is the beginning of the one that is called, `/ksef/purchases/<id>/status`, and the
  // method keeps the fault away from the GET that reads the list again.
  await simulate('/fault', { path: '/ksef/purchases', method: 'PATCH', lose: true })
  await dialog.getByRole('button', { name: 'Oznacz jako przyjętą' }).click()
  // The other choice is enabled again once the marking is over. After that, a disabled "Oznacz
  // jako przyjętą" means that the invoice already has this status, not that a request is still
  // running.
  await expect.element(dialog.getByRole('button', { name: 'Pomiń' })).toBeEnabled()
  await expect.element(dialog.getByRole('button', { name: 'Oznacz jako przyjętą' })).toBeDisabled()
  await dialog.getByRole('button', { name: 'Zamknij' }).click()
  await expect.element(button('FS/118/2027')).toHaveTextContent('przyjęta')
  const invoices = await apiCall<{ status: string }[]>('/ksef/purchases')
  // Asked of the server itself: the first of three invoices has changed and the other two are
  // untouched.
  expect(invoices.map(({ status }) => status)).toEqual(['received', 'new', 'new'])
  // The sales tab wasn't opened, so its lists must not have been read.
  expect(await requestsTo('GET /ksef/sales')).toHaveLength(0)
})
