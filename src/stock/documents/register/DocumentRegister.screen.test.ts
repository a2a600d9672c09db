/*
 * Drives the register, alone or inside the intake page, in a browser against a simulated server. A
 * test signs in, books its documents straight through the API, renders the screen and then works
 * it by role and Polish label. Faults set on the simulated server delay, refuse or lose chosen
 * answers, so that late and failed requests can be played out. The tests share that one server,
 * which is reset before each of them; the document numbers they look for depend on it.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { formatMonth } from '@/core/i18n/dates'
import { watchSessionResets } from '@/core/session/sessionReset'
import { venueDay } from '@/core/time/venueTime'
import { renderScreen, signInAs } from '../../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../../tests/screens/world'
import IntakePage from '../intake/IntakePage.vue'
import type { PurchaseDocument, PurchaseDocumentInput, PurchaseLineInput } from '../records'
import DocumentRegister from './DocumentRegister.vue'

beforeAll(watchSessionResets)
beforeEach(() => simulate('/reset'))
// The export test replaces `window.open` and the click of links; left in place, these fakes would
// reach the tests after it.
afterEach(() => vi.restoreAllMocks())

/**
 * 10 kg at 4 zł make 40 zł. On a farmer's invoice the 7% refund adds 2.80, which gives the 42,80
 * zł that a test below looks for.
 */
const apples: PurchaseLineInput = {
  name: 'Jabłka',
  qty: 10,
  unit: 'kg',
  unitPrice: 4,
  total: 40,
  productId: null,
  vatRate: null,
}
/**
 * Books behind the screen's back, so the tests call it before they render. The given fields are
 * spread last and may replace the lines too.
 */
const book = (document: Partial<PurchaseDocumentInput>) =>
  apiCall<PurchaseDocument>('/market-intake', {
    method: 'POST',
    body: { lines: [apples], ...document },
  })

const dialog = page.getByRole('dialog')
/**
 * A register row is a button whose name holds the document's number, place, amount and state, so a
 * pattern needs just a part of it.
 */
const row = (name: RegExp) => page.getByRole('button', { name })

/**
 * Takes YYYY-MM and finds the option by the same `formatMonth` text that the app's own formatter
 * yields. The forced click skips the browser driver's checks that the box can be clicked.
 */
async function chooseMonth(month: string) {
  await page.getByRole('combobox', { name: 'Miesiąc' }).click({ force: true })
  await page.getByRole('option', { name: formatMonth(month) }).click()
}

/** Answers that have arrived, however late. */
const answersAbout = (query: string) =>
  performance.getEntriesByType('resource').filter(({ name }) => name.includes(query)).length

// Guards against a late answer: the request for November is overtaken by the return to the current
// month, and its documents must not land there.
test('another month never shows the documents of the one before', async () => {
  await signInAs('supply')
  await book({ kind: 'internal', place: 'Hala Mirowska', purchasedAt: '2026-11-05' })
  await book({ kind: 'internal', place: 'Targ przy Polnej' })
  await renderScreen(DocumentRegister, { props: { kind: 'internal' } })
  await expect.element(row(/Targ przy Polnej/)).toBeVisible()

  // November's answer comes when somebody is back in this month already.
  performance.clearResourceTimings()
  // One answer is held back for 1.5 seconds, long enough to choose the other month meanwhile.
  await simulate('/fault', { path: '/market-intake', method: 'GET', delay: 1500, times: 1 })
  await chooseMonth('2026-11')
  // The old rows must go as soon as the month changes, not when the new answer comes.
  await expect.element(row(/Targ przy Polnej/)).not.toBeInTheDocument()
  // The first seven characters of the venue's day are its month. Warsaw's day is used because the
  // device may be in another month around midnight.
  await chooseMonth(venueDay(new Date(), 'Europe/Warsaw').slice(0, 7))
  await expect.element(row(/Targ przy Polnej/)).toBeVisible()
  // Waits until November's answer is really in. Without this the next check could pass simply
  // because nothing had arrived yet. The timings were cleared before, so just this request counts.
  await expect.poll(() => answersAbout('month=2026-11')).toBe(1)
  await expect.element(row(/Hala Mirowska/)).not.toBeInTheDocument()
})

test('a document that can’t be opened says so, and a withdrawn one stays for those who look', async () => {
  await signInAs('manager')
  await book({ kind: 'rr', farmerId: 'farmer-zawada' })
  await renderScreen(IntakePage, { path: '/market-intake?mode=rr' })
  await expect.element(row(/42,80\szł/)).toBeVisible()
  // The fault holds for one request: the first click shows the refusal, and the second opens the
  // document.
  await simulate('/fault', { path: '/market-intake/', status: 409, error: 'BOOM', times: 1 })
  await row(/Faktura RR nr 1/).click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await row(/Faktura RR nr 1/).click()
  await expect.element(dialog).toHaveTextContent(/w tym zwrot 7%: 2,80 zł/)

  await dialog.getByRole('button', { name: 'Wycofaj dokument' }).click()
  const question = page.getByRole('dialog', { name: 'Wycofać dokument?' })
  await question.getByRole('button', { name: 'Wycofaj dokument' }).click()
  await expect.element(page.getByText('Wycofano — Faktura RR nr 1')).toBeVisible()
  await expect.element(row(/Faktura RR nr 1/)).not.toBeInTheDocument()
  // Withdrawn documents are left out of the list until this box is ticked; then the row returns
  // with its state in its name.
  await page.getByRole('checkbox', { name: 'Pokaż wycofane' }).click()
  await expect.element(row(/Faktura RR nr 1.*Wycofany/)).toBeVisible()
})

test('a document that a colleague has withdrawn says so, and isn’t to be withdrawn again', async () => {
  await signInAs('manager')
  const { id } = await book({ kind: 'internal', place: 'Targ' })
  await renderScreen(IntakePage, { path: '/market-intake' })
  await row(/Dowód wewnętrzny nr 2/).click()
  const withdraw = dialog.getByRole('button', { name: 'Wycofaj dokument' })
  await withdraw.click()
  // The colleague comes between the question and its answer, so the confirmation meets a document
  // that is withdrawn already.
  await apiCall(`/market-intake/${id}`, { method: 'DELETE' })
  const question = page.getByRole('dialog', { name: 'Wycofać dokument?' })
  await question.getByRole('button', { name: 'Wycofaj dokument' }).click()
  await expect.element(dialog.getByText('Ten dokument jest już wycofany.')).toBeVisible()
  // The locator is looked up anew here, so it tells of the dialog as it is after the refusal.
  await expect.element(withdraw).not.toBeInTheDocument()
})

test('a withdrawal that nobody answered still leads to the form that puts it right', async () => {
  await signInAs('supply')
  await book({ kind: 'internal', place: 'Targ' })
  await renderScreen(IntakePage, { path: '/market-intake' })
  await row(/Dowód wewnętrzny nr 2/).click()
  // Runs twice, first with the answer lost and then with the server answering, so the dialog has
  // to stay usable after a failure.
  const amend = async () => {
    await dialog.getByRole('button', { name: 'Popraw dokument' }).click()
    const question = page.getByRole('dialog', { name: 'Poprawić dokument?' })
    await question.getByRole('button', { name: 'Popraw dokument' }).click()
  }
  // No `times` here: the fault lasts until `/clear`, so a repeated request would lose its answer
  // as well.
  await simulate('/fault', { path: '/market-intake/', method: 'DELETE', lose: true })
  await amend()
  await expect.element(dialog.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  await amend()
  // The form holds the line of the withdrawn document, ready to be corrected.
  await expect.element(page.getByRole('textbox', { name: 'Nazwa' })).toHaveValue('Jabłka')
})

test('whoever amends a document hears that it takes the place of the one being filled in', async () => {
  await signInAs('supply')
  await book({ kind: 'internal', place: 'Targ' })
  await renderScreen(IntakePage, { path: '/market-intake' })
  // Something has to be typed first, since the warning is about losing it. The test stops at the
  // question and confirms nothing.
  await page.getByRole('textbox', { name: 'Dowód wewnętrzny' }).fill('2 kg cebuli po 3 zł')
  await row(/Dowód wewnętrzny nr 2/).click()
  await dialog.getByRole('button', { name: 'Popraw dokument' }).click()
  const question = page.getByRole('dialog', { name: 'Poprawić dokument?' })
  await expect.element(question).toHaveTextContent(/wpisane teraz w formularzu przepadną/)
})

test('an invoice that settled a delivery without an answer isn’t called failed', async () => {
  await signInAs('supply')
  const suppliers = await apiCall<{ id: string; name: string }[]>('/market-intake/wz-suppliers')
  // The delivery needs this supplier for the dialog to offer the supplier's waiting invoice,
  // FS/118/2027.
  const supplierId = suppliers.find(({ name }) => name === 'Hurtownia Smakosz')?.id ?? null
  await book({ kind: 'wz', supplierId })
  await renderScreen(DocumentRegister, { props: { kind: 'wz' } })
  await row(/Dostawa z WZ nr 2.*Czeka na fakturę/).click()
  // The answer to the settling is lost, so the dialog has to learn in another way that the
  // delivery is settled.
  await simulate('/fault', { path: '/settle', lose: true })
  await dialog.getByRole('button', { name: /FS\/118\/2027/ }).click()
  await expect.element(dialog.getByText('Rozliczona fakturą FS/118/2027')).toBeVisible()
  // Checked once the settled state is on screen; earlier, a missing alert would prove nothing.
  await expect.element(dialog.getByRole('alert')).not.toBeInTheDocument()
})

test('the month is exported whole, and a refused one leaves no empty window behind', async () => {
  await signInAs('kitchen')
  await book({ kind: 'receipt', sellerName: 'Sklep' })
  await renderScreen(DocumentRegister, { props: { kind: 'receipt' } })
  const close = vi.fn()
  // Stands in for the print window. It has just `close`, which is what a refused export has to
  // call.
  vi.spyOn(window, 'open').mockReturnValue({ close } as unknown as Window)
  const refusal = { path: '/market-intake/export', status: 409, error: 'BOOM', times: 1 }
  await simulate('/fault', refusal)
  await page.getByRole('button', { name: 'Drukuj / PDF' }).click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  expect(close).toHaveBeenCalledOnce()

  const files: string[] = []
  // Keeps the browser from downloading and notes the file's name instead. It is a `function`, not
  // an arrow, because `this` must be the clicked link.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (
    this: HTMLAnchorElement,
  ) {
    files.push(this.download)
  })
  await page.getByRole('button', { name: 'Eksport CSV' }).click()
  await expect.poll(() => files).toEqual([expect.stringMatching(/^paragony-\d{4}-\d\d\.csv$/)])
  // The refused print and the CSV each ask the server for the export.
  expect((await requestsTo('GET /market-intake/export')).length).toBe(2)
})
