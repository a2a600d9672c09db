/*
 * Prints papers as a browser does, into a window of their own, and presses the toolbar buttons
 * there. The tests follow the ways a document can go out: as a file, as text, by messenger or by
 * mail, and within the page where windows are blocked. Share sheets and printing are faked on the
 * printed window, because the toolbar script runs in that window and not in the test's.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { printedWindow } from '../../../tests/screens/printedWindow'
import { printChecklist } from './papers/printChecklist'
import { printTable } from './papers/printTable'

setActivePinia(createPinia())

function press(button: string) {
  printedWindow().document.querySelector<HTMLElement>(`.toolbar ${button}`)?.click()
}

test('prints what people typed as they typed it', () => {
  // Each part could break a page put together from strings: a closing script tag, markup, both
  // kinds of quotes, and `$&`, which `String.replace` reads as a pattern.
  const typed = `</script><b>$& "Łosoś" & 'co'</b>`
  printTable(typed, typed, [typed], [[typed]])
  const { document } = printedWindow()
  const texts = [...document.querySelectorAll('title, h1, .sub, th, td')]
  // Five places hold the text: the page title, the heading, the subtitle, one header and one cell.
  expect(texts.map((element) => element.textContent)).toEqual(Array(5).fill(typed))
  expect(document.querySelector('b')).toBeNull()

  const print = vi.spyOn(printedWindow(), 'print').mockReturnValue()
  press('.print')
  expect(print).toHaveBeenCalledOnce()
})

/** Headless browsers share nothing, so these windows are given a share sheet. */
function fakeShareSheet(share: (data: ShareData) => Promise<void>, canShare = true) {
  // With `canShare` false the sheet still takes text, but refuses files.
  Object.assign(printedWindow().navigator, { share, canShare: () => canShare })
}

function printShoppingList() {
  const items = [{ name: 'Masło', qty: '2 kg' }]
  printChecklist('Zakupy', '', [{ heading: 'Nabiał', items }], 'Drukuj', { text: 'Masło 2 kg' })
}

test('a browser that blocks windows shows the document within the page', async () => {
  // With no window to write to, `openPrintable` falls back to the overlay that phones use.
  vi.mocked(window.open).mockReturnValueOnce(null)
  printTable('Obroty', '', ['Dzień'], [['1.07']])
  const paper = page.getByRole('dialog', { name: 'Obroty' })
  const frame = paper.getByTitle('Obroty')
  // Read again on each call, since the frame may not hold the document yet when polling starts.
  const printed = () => (frame.element() as HTMLIFrameElement).contentWindow
  await expect.poll(() => printed()?.document.body.textContent).toContain('1.07')
  const print = vi.spyOn(printed() as Window, 'print').mockReturnValue()
  await paper.getByRole('button').first().click()
  expect(print).toHaveBeenCalledOnce()
  await paper.getByRole('button', { name: 'Zamknij' }).click()
  await expect.element(paper).not.toBeInTheDocument()
})

test('shares the document itself, without its buttons', async () => {
  printShoppingList()
  const share = vi.fn<(data: ShareData) => Promise<void>>(async () => undefined)
  fakeShareSheet(share)
  press('.share')
  const [file] = share.mock.lastCall?.[0].files ?? []
  expect(file).toMatchObject({ name: 'Zakupy.html', type: 'text/html' })
  const page = await file?.text()
  expect(page).toContain('Masło')
  expect(page).not.toMatch(/<button|<script/)
})

test('can be sent also where the browser shares nothing and no messenger is set', async () => {
  printShoppingList()
  // Spied on before the press, and on the printed window, whose script does the opening.
  const mail = vi.spyOn(printedWindow(), 'open').mockReturnValue(null)
  expect(printedWindow().document.querySelector<HTMLElement>('.share')?.hidden).toBe(false)
  press('.share')
  // Both parts are percent-encoded: "ł" becomes %C5%82 and a space %20, not a plus.
  await expect
    .poll(() => mail.mock.lastCall?.[0])
    .toBe('mailto:?subject=Zakupy&body=Mas%C5%82o%202%20kg')
})

test('shares the text where files are refused, and by messenger where nothing can be shared', async () => {
  // Set before printing, because the address is written into the toolbar together with the
  // document.
  window.runtimeConfig = { ...window.runtimeConfig, messagingUrl: 'https://messenger.example/' }
  printShoppingList()
  const messenger = vi.spyOn(printedWindow(), 'open').mockReturnValue(null)
  const share = vi.fn<(data: ShareData) => Promise<void>>(async () => undefined)
  fakeShareSheet(share, false)
  press('.share')
  expect(share).toHaveBeenCalledWith({ title: 'Zakupy', text: 'Masło 2 kg' })

  // Closing the sheet ends the matter, while any failure such as the DataError below goes on to
  // the messenger: two failures, one message.
  share.mockRejectedValueOnce(new DOMException('Closed by the user', 'AbortError'))
  press('.share')
  share.mockRejectedValueOnce(new DOMException('No target', 'DataError'))
  press('.share')
  await expect.poll(() => messenger.mock.calls).toHaveLength(1)
  expect(messenger.mock.lastCall?.[0]).toBe('https://messenger.example/?text=Mas%C5%82o%202%20kg')
  expect(messenger.mock.lastCall?.[2]).toBe('noopener')
})
