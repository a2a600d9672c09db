/*
 * Plays the printer panel against a simulated server and printer. Much of it is about actions that
 * must not happen twice: after a lost answer the tests press again, then ask the server what
 * really happened. The others make the printer fail, change its family or close the venue, and
 * check what the panel offers then. `openPanel` starts at `/` with a query, so that a redirect and
 * what it keeps can both be seen.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { resetVenueChannels } from '@/core/session/channels'
import { renderScreen } from '../../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../../tests/screens/world'
import PrinterPanel from './PrinterPanel.vue'

beforeEach(async () => {
  resetVenueChannels()
  await simulate('/reset')
})

/**
 * Exact, because "Wypłać" would otherwise match "Wypłać wszystko" as well.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true })
const dialog = page.getByRole('dialog')
const drawer = page.getByRole('region', { name: 'Gotówka w szufladzie' })
/**
 * Accepts either role, so the tests don't depend on which kind of input the amount uses.
 */
const amount = drawer.getByRole('spinbutton').or(drawer.getByRole('textbox', { name: 'Kwota' }))

const openPanel = (family: 'novitus' | 'posnet' = 'novitus') =>
  renderScreen(PrinterPanel, {
    as: 'manager',
    props: { family },
    path: '/?find=PRINTER_CASH_TITLE',
  })

/**
 * Asks the server instead of reading the page, whose figure might be out of date.
 */
async function cashNow() {
  const { apiCall } = await import('@/core/api/client')
  return (await apiCall<{ cash: number }>('/fiscal/device/cash')).cash
}

test('cash whose answer was lost is moved once, whatever is pressed next', async () => {
  await openPanel()
  await expect.element(drawer).toHaveTextContent(/Według drukarki.*\d,\d\d/)
  const before = await cashNow()
  await button('Wypłać').click()
  await expect.element(page.getByText('Wpisz kwotę większą od zera')).toBeVisible()
  // Without an amount the panel complains at once and doesn't get as far as asking for
  // confirmation.
  expect(dialog.elements()).toHaveLength(0)

  await amount.fill('100')
  await simulate('/fault', { path: '/fiscal/device/cash', method: 'POST', lose: true })
  await button('Wypłać').click()
  await dialog.getByRole('button', { name: 'Wypłać' }).click()
  await expect.element(drawer.getByText('Nie wiemy, czy szuflada to zapisała')).toBeVisible()
  // While the outcome is unknown, the amount and the opposite direction are locked. What remains
  // is to repeat the very same withdrawal.
  await expect.element(button('Wpłać')).toBeDisabled()
  await expect.element(amount).toBeDisabled()
  await simulate('/clear')
  await button('Wypłać').click()
  await dialog.getByRole('button', { name: 'Wypłać' }).click()
  await expect.element(button('Wpłać')).toBeEnabled()
  // Two presses, one movement: from 500 the drawer must go to 400, not 300. The comparison is
  // approximate because the amounts are fractions in floating point.
  expect(await cashNow()).toBeCloseTo(before - 100)
  await expect.element(amount).toHaveValue('')
})

test.each([
  ['FISCAL_ERR_PAPER', 'Skończył się papier. Załóż nową rolkę'],
  ['FISCAL_ERR_MECHANISM', 'Zamknij pokrywę'],
])('a printer that can’t print (%s) says what to do next', async (errorKey, text) => {
  await openPanel()
  await expect.element(drawer).toBeVisible()
  // The printer fails after the panel has loaded, so the message comes from the attempt to print.
  await simulate('/printer/fail', { errorKey })
  await button('Drukuj: Raport okresowy').click()
  await expect.element(page.getByText(text)).toBeVisible()
})

test('a printer that is off is checked, and the page read again', async () => {
  await simulate('/printer/fail', { errorKey: 'FISCAL_ERR_OFFLINE' })
  await openPanel()
  await expect
    .element(page.getByText(/Sprawdź, czy jest włączona i podłączona\. *Potem odśwież/))
    .toBeVisible()
  // With the printer unreachable the drawer isn't shown at all, so no cash can be moved from here.
  expect(drawer.elements()).toHaveLength(0)
  await simulate('/printer/recover')
  await button('Odśwież').click()
  await expect.element(drawer).toBeVisible()
})

test('a report is printed once, also when its answer was lost', async () => {
  await openPanel()
  await expect.element(drawer).toBeVisible()
  const path = '/fiscal/device/reports/periodic'
  await simulate('/fault', { path, lose: true })
  const print = button('Drukuj: Raport okresowy')
  await print.click()
  await expect.element(page.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  await print.click()
  await expect.element(page.getByText('Serwer morenty nie odpowiada')).not.toBeInTheDocument()
  const sent = await requestsTo(`POST ${path}`)
  // However many requests were sent, they carry one idempotency key, by which a server can tell a
  // repeat from a second report.
  expect(new Set(sent.map(({ headers }) => headers['idempotency-key'])).size).toBe(1)
})

// A panel of the wrong family leads to the other one's address, and the right one stays at `/`.
// The query has to survive the redirect, or the place to scroll to or highlight would be lost.
test.each([
  ['novitus', 'posnet', '/manager/printer-posnet'],
  ['posnet', 'novitus', '/manager/printer'],
  ['posnet', 'posnet', '/'],
] as const)('the panel for %s in a venue with %s leads to %s', async (family, brand, path) => {
  await simulate('/printer/family', { brand })
  const { router } = await openPanel(family)
  await expect.poll(() => router.currentRoute.value.path).toBe(path)
  expect(router.currentRoute.value.query).toEqual({ find: 'PRINTER_CASH_TITLE' })
})

test('once the doors have closed by the clock, all cash can be taken out', async () => {
  // Must come before the panel is rendered, so that its interval is made with the fake clock. Just
  // the intervals are faked: the waiting in `expect.element` still needs real timeouts.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  // Runs even when the test fails, so the fake clock doesn't leak into the next one.
  onTestFinished(() => void vi.useRealTimers())
  await simulate('/hours', { status: 'open' })
  await openPanel()
  await expect.element(button('Drukuj: Raport dobowy')).toBeDisabled()
  await expect.element(button('Wypłać wszystko')).toBeDisabled()
  await simulate('/hours', { status: 'closed' })
  // Nobody reloads or clicks here. A minute on the fake clock is enough for the panel to notice
  // that the venue has closed.
  vi.advanceTimersByTime(60_000)
  await expect.element(button('Wypłać wszystko')).toBeEnabled()
})

test('a venue without a printer is told that its receipts are only played', async () => {
  await simulate('/printer/family', { brand: 'posnet_emu' })
  const { router } = await openPanel()
  await expect.element(page.getByText('Lokal nie ma jeszcze drukarki')).toBeVisible()
  // This brand matches neither family's panel, yet it leads to no redirect: the page stays and
  // explains itself.
  expect(router.currentRoute.value.path).toBe('/')
})
