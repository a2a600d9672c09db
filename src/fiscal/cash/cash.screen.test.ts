/*
 * Drives the worktime and cash report pages in a browser against a simulated server, which is
 * reset before each test. The tests act as a given role, change the server's behaviour with
 * faults, and then compare what the screen says with what the server holds or which requests it
 * received. They cover counting one's own cash, a failed read, what each role sees, the printed
 * report and the choice of a day.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import WorktimePage from '@/me/worktime/WorktimePage.vue'
import { printedWindow } from '../../../tests/screens/printedWindow'
import { renderScreen } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import CashReportPage from './CashReportPage.vue'
import type { CashClose, CashReport } from './records'

beforeEach(async () => {
  await page.viewport(1024, 768)
  await simulate('/reset')
})

/**
 * Names match exactly, because "Rozlicz" is also the beginning of "Rozlicz gotówkę".
 */
const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
const counted = page.getByRole('textbox', { name: 'Policzone' })
const outcome = page.getByRole('dialog', { name: 'Rozliczenie gotówki' })

test.each([
  [0, 'Zgadza się', undefined],
  [12.5, 'Nadwyżka', /\+12,50/],
  [-12.5, 'Niedobór', /-12,50/],
])('cash that differs by %d: %s, also after a lost answer', async (difference, text, amount) => {
  await renderScreen(WorktimePage, { as: 'waiter', path: '/worktime' })
  await expect.element(page.getByText('Pracujesz od')).toBeVisible()
  // Read from the server after the page is signed in as the waiter, so the sum typed below follows
  // the simulated sales: the expected cash plus 12.5 has to come out as a surplus of 12,50.
  const { totals } = await apiCall<CashClose>('/cash-report/me')
  await button('Rozlicz gotówkę').click()
  await expect.element(button('Rozlicz')).toBeDisabled()
  await counted.fill(String(totals.cashExpected + difference))
  // Only spaces: the form trims them to nothing, and the last check of this test makes sure that
  // no note is sent at all.
  await page.getByRole('textbox', { name: 'Uwagi' }).fill('  ')
  // The answer to the first try gets lost, so the page can't know whether the count was saved and
  // has to offer the same button again.
  await simulate('/fault', { path: '/cash-report/close', lose: true })
  await button('Rozlicz').click()
  await expect.element(page.getByText(/nic się nie podwoi/)).toBeVisible()
  await simulate('/clear')
  await button('Rozlicz').click()
  await expect.element(outcome.getByRole('heading', { name: text })).toBeVisible()
  if (amount) await expect.element(outcome.getByText(amount)).toBeVisible()
  await button('Gotowe').click()
  await expect.element(page.getByText('Kasa rozliczona')).toBeVisible()

  const { reconciliations } = await apiCall<CashClose>('/cash-report/me')
  // The button was pressed twice, yet there is one count: the second try must not be booked as
  // another.
  expect(reconciliations).toHaveLength(1)
  const [request] = await requestsTo('POST /cash-report/close')
  expect(request?.body).not.toHaveProperty('note')
})

test('cash that nobody could read is asked for again, and doesn’t look counted', async () => {
  await simulate('/fault', { path: '/cash-report/me', status: 500, error: 'INTERNAL_ERROR' })
  await renderScreen(WorktimePage, { as: 'waiter', path: '/worktime' })
  await expect.element(page.getByRole('alert')).toHaveTextContent(/Serwer nie poradził sobie/)
  await simulate('/clear')
  await button('Spróbuj ponownie').click()
  await expect.element(page.getByText('Według paragonów')).toBeVisible()
})

test('a manager sees who works, a cook neither them nor any cash', async () => {
  const { unmount } = await renderScreen(WorktimePage, { as: 'manager', path: '/worktime' })
  await expect.element(page.getByRole('listitem').filter({ hasText: 'Kasia' })).toBeVisible()
  await unmount()
  // The manager's page has asked for this list already, so the cook's page is checked by the
  // number of requests not growing rather than by there being none.
  const before = await requestsTo('GET /worktime/active')
  await renderScreen(WorktimePage, { as: 'kitchen', path: '/worktime' })
  await expect.element(page.getByText('Pracujesz od')).toBeVisible()
  expect(button('Rozlicz gotówkę').elements()).toHaveLength(0)
  expect(await requestsTo('GET /worktime/active')).toHaveLength(before.length)
})

test('the day’s report names what is missing, and prints it', async () => {
  await renderScreen(CashReportPage, { as: 'manager', path: '/cash-report' })
  const { date, totals } = await apiCall<CashReport>('/cash-report')
  const day = page.getByLabelText('Dzień')
  await expect.element(day).toHaveValue(date)
  // One request came from the page and one from the test itself, two lines above.
  expect(await requestsTo('GET /cash-report')).toHaveLength(2)
  await apiCall('/cash-report/close', {
    method: 'POST',
    body: { countedCash: 5, note: 'Napiwki w szufladzie' },
  })
  // The count was sent past the page, which shows it only after it has read the report again.
  // Counting 5 gives a surplus of 5,00, so nothing was expected from this person.
  await button('Odśwież').click()
  const closes = page.getByRole('region', { name: 'Rozliczone kasy' })
  await expect.element(closes).toHaveTextContent(/Marek.*Nadwyżka \+5,00 zł.*Napiwki w szufladzie/)

  await button('Drukuj / PDF').click()
  // Polled, since the printed document may not be filled at once. Its no-break spaces become plain
  // ones, so that the pattern can be written with ordinary spaces.
  await expect
    .poll(() => printedWindow().document.body.textContent?.replaceAll('\u00a0', ' '))
    .toMatch(/Raport kasowy — .*Gotówka w szufladzie: [\d ,]+ zł.*Kasia.*Napiwki w szufladzie/s)
  expect(totals.count).toBeGreaterThanOrEqual(12)
})

test('a day without sales says so; one that can’t be read gives way to the one before', async () => {
  await renderScreen(CashReportPage, { as: 'owner', path: '/cash-report' })
  const day = page.getByLabelText('Dzień')
  await day.fill('2020-03-14')
  await expect.element(page.getByText('Tego dnia nikt nic nie sprzedał.')).toBeVisible()
  // Set only after the 14th has been read, so that there is a good day to go back to when the 15th
  // fails.
  await simulate('/fault', { path: '/cash-report', status: 500, error: 'INTERNAL' })
  await day.fill('2020-03-15')
  await expect.element(page.getByRole('alert')).toBeVisible()
  await expect.element(day).toHaveValue('2020-03-14')
})
