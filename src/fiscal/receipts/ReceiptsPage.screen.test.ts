/*
 * Drives the receipts page in a real browser against a simulated server, as a manager unless a
 * test says otherwise. `simulate` changes that world (printer, opening hours, lost answers), the
 * helpers find what the page shows, and `requestsTo` tells what it sent. Several tests lose an
 * answer on purpose, to see that a repeated press neither pays back nor prints twice. What must be
 * there before the page first asks, such as the printer's brand, has to be simulated before
 * `open`.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { notices } from '@/components/notices/notices'
import { resetVenueChannels } from '@/core/session/channels'
import type { VenueRole } from '@/core/session/roles'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import type { CashReport } from '../cash/records'
import ReceiptsPage from './ReceiptsPage.vue'

beforeEach(async () => {
  await page.viewport(1024, 768)
  // One test below switches the printer's brand, so the venue's channels are reset along with the
  // simulated world, before each test.
  await simulate('/reset')
  resetVenueChannels()
})

const open = (as: VenueRole = 'manager') => renderScreen(ReceiptsPage, { as, path: '/receipts' })
/**
 * `exact` counts for names given as strings; a regular expression is matched as it is written.
 */
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
/**
 * Finds the digits anywhere in the row's text, so a number has to be one that no other row
 * contains.
 */
const row = (number: number) => page.getByRole('listitem').filter({ hasText: String(number) })
const alert = page.getByRole('alert')
const told = () => notices.value.map(({ text }) => text)

test('a wrong receipt is found by number, table and amount, and its money goes back once', async () => {
  await open()
  await expect.element(row(1036)).toHaveTextContent(/146,00 zł.*11.*Gotówka.*Nr z drukarki 2200/)
  await button('Koryguj: #1036').click()
  const dialog = page.getByRole('dialog', { name: 'Korekta paragonu — #1036' })
  const save = dialog.getByRole('button', { name: 'Zapisz korektę' })
  await dialog.getByRole('button', { name: /Ile: Żurek.* \+/ }).click()
  // Three characters, but two without the space at the end: saving stays disabled until a longer
  // reason is given.
  await dialog.getByRole('textbox', { name: 'Powód' }).fill('ab ')
  await expect.element(save).toBeDisabled()
  await dialog.getByRole('textbox', { name: 'Powód' }).fill('Zimna zupa')
  await expect.element(dialog.getByText('28,00 zł', { exact: true })).toBeVisible()

  // The fault holds until `/clear`, so the first press ends without an answer and the dialog stays
  // open for a second one.
  await simulate('/fault', { path: '/fiscal/receipts/', method: 'POST', lose: true })
  await save.click()
  await expect.element(dialog.getByText(/nic się nie podwoi/)).toBeVisible()
  await simulate('/clear')
  await save.click()
  await expect.element(page.getByText(/skorygowano −28,00/)).toBeVisible()

  const keys = (await requestsTo('POST /fiscal/receipts/')).map(
    ({ headers }) => headers['idempotency-key'],
  )
  // Several requests but one distinct key. Were a new key made for each press, the server could
  // not tell a repeat from a second correction; 28 in the cash report, not 56, shows that the
  // money went back once.
  expect(keys.length).toBeGreaterThan(1)
  expect(new Set(keys).size).toBe(1)
  const { apiCall } = await import('@/core/api/client')
  expect(await apiCall<CashReport>('/cash-report')).toMatchObject({ refundedCash: 28 })

  await button('Rejestr korekt').click()
  const register = page.getByRole('dialog', { name: 'Rejestr korekt' })
  await expect.element(register).toHaveTextContent(/1 korekta · 28,00 zł.*1× Żurek.*Zimna zupa/)
  await expect.element(register.getByRole('button', { name: 'Następny miesiąc' })).toBeDisabled()
})

test('what a colleague has given back meanwhile can’t be given back again', async () => {
  await open()
  await button('Koryguj: #1037').click()
  const dialog = page.getByRole('dialog', { name: /#1037/ })
  await dialog.getByRole('button', { name: 'Zwróć wszystko' }).click()
  await dialog.getByRole('textbox', { name: 'Powód' }).fill('Zła kawa')

  const { apiCall } = await import('@/core/api/client')
  const path = '/fiscal/receipts/receipt-1037'
  const { lines } = await apiCall<{ lines: { receiptItemId: string }[] }>(`${path}/correctable`)
  const all = { lines: [{ receiptItemId: lines[0]?.receiptItemId, qty: 1 }], refundMethod: 'cash' }
  // The colleague's correction goes straight to the server, while the open dialog still takes the
  // line as one that can be given back.
  await apiCall(`${path}/corrections`, {
    method: 'POST',
    body: { ...all, kind: 'return', reason: 'Zła kawa' },
  })
  await dialog.getByRole('button', { name: 'Zapisz korektę' }).click()
  await expect.element(dialog.getByText(/ktoś już skorygował/)).toBeVisible()
  await expect.element(dialog.getByText(/jest już skorygowane/)).toBeVisible()
  // The refusal also brings the dialog up to date: with nothing left to give back, saving is
  // disabled.
  await expect.element(dialog.getByRole('button', { name: 'Zapisz korektę' })).toBeDisabled()
})

test('a printer without paper says what to do, and prints what waited when asked', async () => {
  await simulate('/printer/fail')
  await open('waiter')
  const printer = page.getByRole('region', { name: 'Drukarka fiskalna' })
  await expect.element(printer.getByText(/Załóż nową rolkę/)).toBeVisible()
  await expect.element(row(1047)).toHaveTextContent(/Błąd wydruku.*Załóż nową rolkę/)
  await button('Drukuj ponownie: #1047').click()
  await expect.element(alert.getByText(/Załóż nową rolkę/)).toBeVisible()
  // The receipt still waits after the printer has recovered, so it takes the second press to print
  // it and give it the number 2211.
  await simulate('/printer/recover', { byHand: true })
  await button('Drukuj ponownie: #1047').click()
  await expect.element(row(1047)).toHaveTextContent(/Nr z drukarki 2211/)
  await expect.element(printer.getByText('Gotowa')).toBeVisible()
  // Corrections and reports are for whoever runs the venue.
  await expect.element(button('Kopia: #1046')).toBeVisible()
  // `elements()` looks once and doesn't wait. It stands after the awaited copy button, or it would
  // also find nothing on a page that hasn't rendered yet.
  expect(button(/Koryguj|Raport/).elements()).toHaveLength(0)
})

test('what came out without an answer isn’t printed again', async () => {
  await simulate('/printer/fail', { errorKey: 'FISCAL_ERR_UNCONFIRMED' })
  await open()
  await expect.element(page.getByText(/więc nie wydrukuje się dwa razy/)).toBeVisible()
  await button('Drukuj ponownie: #1047').click()
  await expect.element(row(1047)).toHaveTextContent(/Nr z drukarki 2211/)
  await expect.element(page.getByText('Paragony się zgadzają')).toBeVisible()
})

test.each([
  ['FISCAL_ERR_OFFLINE', 'novitus', /Sprawdź, czy jest włączona/, 1],
  [undefined, 'posnet_emu', /nie ma jeszcze drukarki/, 0],
  [undefined, 'posnet', /Thermal XL2/, 0],
])('a printer that is %s, %s: %s', async (errorKey, brand, text, canGiveUp) => {
  // Comes before `open`, since the page asks for the printer's family once and keeps it.
  await simulate('/printer/family', { brand })
  if (errorKey) await simulate('/printer/fail', { errorKey })
  await open()
  const printer = page.getByRole('region', { name: 'Drukarka fiskalna' })
  await expect.element(printer.getByText(text)).toBeVisible()
  // The last column is the number of buttons expected: 1 where the till can be switched over, 0
  // where it isn't offered.
  expect(button('Przejdź na kasę zapasową').elements()).toHaveLength(canGiveUp)
})

test('an accountant’s question: the company’s receipt of yesterday, with its tax', async () => {
  await open()
  await button('Tylko z NIP-em').click()
  // Waits until the filtered list has replaced the full one; otherwise `last()` below could open a
  // receipt from the old list.
  await expect.element(row(1046)).not.toBeInTheDocument()
  await button(/^Zobacz: #/)
    .last()
    .click()
  const dialog = page.getByRole('dialog', { name: /#/ })
  await expect.element(dialog).toHaveTextContent(/123-456-78-19.*Zając.*Pierogi ruskie/)
  await dialog.getByRole('button', { name: 'Kopia' }).click()
  await expect.poll(told).toContain('Kopia wydrukowana')
})

test('while guests still come, the day’s report waits; after closing it is printed once', async () => {
  await simulate('/hours', { status: 'open' })
  await open()
  await expect.element(button('Raport dobowy')).toBeDisabled()
  await expect.element(page.getByText(/a dobowy po zamknięciu/)).toBeVisible()
  await simulate('/hours', { status: 'closed' })
  // The hours have changed on the server alone; this press makes the page ask again before the
  // report is wanted.
  await button('Sprawdź drukarkę').click()
  await button('Raport dobowy').click()
  const question = page.getByRole('dialog', { name: 'Raport dobowy' })
  // The first attempt loses its answer and raises an alert. After `/clear` the same report is
  // asked for again and ends as printed.
  await simulate('/fault', { path: '/fiscal/device/daily-report', lose: true })
  await question.getByRole('button', { name: 'Drukuj' }).click()
  await expect.element(alert).toBeVisible()
  await simulate('/clear')
  await button('Raport dobowy').click()
  await question.getByRole('button', { name: 'Drukuj' }).click()
  await expect.poll(told).toContain('Raport dobowy wydrukowany')
  // With nothing sold since the report, the button is disabled, so a third press can't print
  // another.
  await expect.element(page.getByText('Od ostatniego raportu nic nie sprzedano.')).toBeVisible()
  await expect.element(button('Raport dobowy')).toBeDisabled()
})

test('once the doors have closed by the clock, the day’s report can be printed', async () => {
  // Intervals alone are faked, so a minute can pass at once while timeouts and `Date` run as
  // usual.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  // Gives the real timers back even when an expectation below fails, so that later tests don't
  // inherit the fake ones.
  onTestFinished(() => void vi.useRealTimers())
  await simulate('/hours', { status: 'open' })
  await open()
  await expect.element(button('Raport dobowy')).toBeDisabled()
  await simulate('/hours', { status: 'closed' })
  // Nobody presses anything here: an interval of a minute or less has to notice the closing by
  // itself.
  vi.advanceTimersByTime(60_000)
  await expect.element(button('Raport dobowy')).toBeEnabled()
})

test('guests are back after all: a second tap doesn’t print the shift’s report unasked', async () => {
  await simulate('/hours', { status: 'closed' })
  await open()
  await button('Raport dobowy').click()
  await simulate('/hours', { status: 'open' })
  const question = page.getByRole('dialog', { name: 'Raport dobowy' })
  // With `Date` faked the clock stands still, so the tap on the button that takes the place of the
  // first one comes 0 ms later, however slow the browser is.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() })
  await question.getByRole('button', { name: 'Drukuj' }).click()
  const instead = question.getByRole('button', { name: 'Raport zmianowy' })
  await expect.element(instead).toBeVisible()
  await instead.click()
  // The early tap has sent nothing to the printer: neither the daily report nor the shift's.
  expect(await requestsTo('POST /fiscal/device/')).toHaveLength(0)
  await expect.poll(() => question.getByText(/a dobowy po zamknięciu/).elements()).toHaveLength(1)
  // Half a second later by the faked clock, a tap on the same button counts as meant and prints.
  vi.setSystemTime(Date.now() + 500)
  await instead.click()
  vi.useRealTimers()
  await expect.poll(told).toContain('Raport wydrukowany')
})

test('a receipt that was printed without an answer isn’t called failed', async () => {
  await simulate('/printer/fail')
  await simulate('/printer/recover', { byHand: true })
  await open()
  // The retry reaches the server but its answer is lost, so the page has to learn from the list
  // that the receipt came out.
  await simulate('/fault', { path: '/fiscal/receipts/', method: 'POST', lose: true })
  await page.getByRole('button', { name: /^Drukuj ponownie/ }).click()
  await expect.element(row(1047)).toHaveTextContent(/Nr z drukarki/)
  await expect.element(button('Kopia ostatniego')).toBeEnabled()
  // Checked after the row shows its number and the buttons are free again, when a message about
  // the lost answer would already stand there.
  expect(page.getByText('Serwer morenty nie odpowiada').elements()).toHaveLength(0)
})
