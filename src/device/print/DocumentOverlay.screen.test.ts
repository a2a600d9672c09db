/*
 * Runs the document overlay in a browser set up as the phone shell, with the native PDF, print and
 * share calls replaced by mocks. The tests open papers through the print functions themselves,
 * then act on the dialog and look at what reached the mocks. The mocks, the Pinia and the locators
 * are shared, so after each test Escape closes the overlay and the recorded calls are cleared.
 */
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { createMemoryHistory, createRouter } from 'vue-router'
import { pressBack } from '@/core/boot/backButton'
import { enterPhoneShell } from '../../../tests/screens/phoneShell'

const pdfFromHtml = vi.fn<(document: { html: string }) => Promise<{ uri: string }>>()
const printHtml = vi.fn(async () => undefined)
const share = vi.fn(async () => ({}))
enterPhoneShell({ MorentaFiles: { pdfFromHtml, printHtml }, Share: { share } })
/**
 * Loaded only once the shell is in place: static imports would be evaluated before
 * `enterPhoneShell` runs.
 */
const { printGroupedTables } = await import('./papers/printGroupedTables')
const { printChecklist } = await import('./papers/printChecklist')

setActivePinia(createPinia())

const overlay = page.getByRole('dialog', { name: 'Stan magazynu' })
const printButton = overlay.getByRole('button', { name: 'Drukuj' })

function showStock(openedWindow?: Window | null) {
  const rows = [{ cells: ['Masło', '4 kg'] }]
  const groups = [{ heading: 'Nabiał', rows }]
  printGroupedTables('Stan magazynu', '', ['Produkt', 'Jest'], groups, [1], 'Drukuj', openedWindow)
}

afterEach(async () => {
  await userEvent.keyboard('{Escape}')
  // Forgets the calls but keeps the implementations, so `share` and `printHtml` still resolve in
  // the next test.
  vi.clearAllMocks()
})

test('covers the screen with the document and prints it as one PDF on its own paper', async () => {
  const early = window.open('', '_blank')
  showStock(early)
  // In the shell `openPrintable` closes a window handed over to it, since the overlay takes its
  // place.
  expect(early?.closed).toBe(true)
  await expect.element(overlay.getByTitle('Stan magazynu')).toBeVisible()

  let finish: ((pdf: { uri: string }) => void) | undefined
  // Held open until `finish` is called, so that the button can be seen disabled while the PDF is
  // being made.
  pdfFromHtml.mockReturnValueOnce(new Promise((resolve) => (finish = resolve)))
  await printButton.click()
  await expect.element(printButton).toBeDisabled()
  finish?.({ uri: 'file:///stan.pdf' })
  await expect.element(printButton).toBeEnabled()

  expect(pdfFromHtml).toHaveBeenCalledExactlyOnceWith({
    html: expect.stringContaining('<td>Masło</td>'),
    fileName: 'Stan-magazynu.pdf',
    widthMm: 297,
    heightMm: 210,
    marginMm: 10,
  })
  // The buttons stand around the page, not in it, so they must not reach the paper.
  expect(pdfFromHtml.mock.lastCall?.[0].html).not.toMatch(/<button|<script/)
  expect(share).toHaveBeenCalledWith(expect.objectContaining({ files: ['file:///stan.pdf'] }))
  expect(printHtml).not.toHaveBeenCalled()
})

test.each([
  ['somebody closes the share sheet: nothing more', 'Share canceled', 0],
  ['no application takes the PDF: the print service', 'No activity found', 1],
])('%s', async (_, failure, printed) => {
  showStock()
  pdfFromHtml.mockResolvedValueOnce({ uri: 'file:///stan.pdf' })
  // The two cases differ only in the message of this error: a cancelled share prints 0 times, a
  // missing application once.
  share.mockRejectedValueOnce(new Error(failure))
  await printButton.click()
  await expect.element(printButton).toBeEnabled()
  expect(share).toHaveBeenCalledOnce()
  expect(printHtml).toHaveBeenCalledTimes(printed)
})

test('Escape and the back button close the document and nothing under it', async () => {
  const underneath = vi.fn()
  addEventListener('keydown', underneath)
  showStock()
  await userEvent.keyboard('{Escape}')
  await expect.element(overlay).not.toBeInTheDocument()
  expect(underneath).not.toHaveBeenCalled()

  const router = createRouter({ history: createMemoryHistory(), routes: [] })
  showStock()
  pressBack(router)
  await expect.element(overlay).not.toBeInTheDocument()
})

test('only a document with something to share has a share button', async () => {
  showStock()
  const shareButton = page.getByRole('button', { name: 'Udostępnij' })
  await expect.element(printButton).toBeVisible()
  await expect.element(shareButton).not.toBeInTheDocument()
  await userEvent.keyboard('{Escape}')

  // The share text alone brings the button, even with no groups; its caption comes from the
  // labels, as none is given.
  printChecklist('Zakupy', '', [], undefined, { text: 'Masło 4 kg' })
  await shareButton.click()
  await expect
    .poll(() => share.mock.calls)
    .toEqual([[{ title: 'Zakupy', text: 'Masło 4 kg', dialogTitle: 'Zakupy' }]])
})
