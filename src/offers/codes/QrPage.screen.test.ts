/*
 * Drives the QR page in a real browser against a simulated server. Most tests open the page as an
 * owner, act through its buttons and dialogs, and then look at the screen, at the window opened
 * for printing, or at what the server now holds. Printed codes are decoded from their pictures and
 * their key is compared with the server's current token, so page, print and server have to agree.
 * Faults are laid before the press they are meant to hit, and changes by a second owner go
 * straight through apiCall, behind the open page's back.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { printedWindow } from '../../../tests/screens/printedWindow'
import { readCode } from '../../../tests/screens/readCode'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../tests/screens/world'
import QrPage from './QrPage.vue'
import type { VenueQrConfig } from './records'

beforeEach(async () => {
  // Without a stored format the layout falls back to a4-fold, which prints two faces a card; the
  // count of two codes for one table further down depends on that.
  localStorage.removeItem('morenta_qr_format')
  localStorage.removeItem('qrGuestBase')
  vi.mocked(window.open).mockClear()
  await simulate('/reset')
})

const dialog = page.getByRole('dialog')
const button = (name: string | RegExp) => page.getByRole('button', { name })
const protection = page.getByRole('region', { name: 'Bezpieczeństwo kodów' })
const texts = page.getByRole('region', { name: 'Napis na kartkach' })
const printed = (selector: string) => [
  ...printedWindow().document.querySelectorAll<HTMLElement>(selector),
]
/**
 * Asks the server anew on each call, so that it can be used before and after a change. A missing
 * token gives '', while a link without a key gives null, so the two can't agree by both being
 * absent.
 */
const tokenOf = async () => (await apiCall<VenueQrConfig>('/venue/qr')).token ?? ''

test('the first print protects the cards of all tables, and says until when the old ones pass', async () => {
  await renderScreen(QrPage, { as: 'owner' })
  await expect.element(protection.getByText('Kartki bez zabezpieczenia')).toBeVisible()
  await page.getByRole('checkbox', { name: 'T1', exact: true }).click()
  await button('Drukuj zaznaczone (1)').click()
  await expect.element(dialog).toHaveTextContent(/zacznie ono działać dopiero po \d+\.\d+/)

  // Fails once only, so the second press below gets through without clearing anything.
  await simulate('/fault', { path: '/venue/qr/ensure-token', status: 500, error: 'BOOM', times: 1 })
  await dialog.getByRole('button', { name: 'Zabezpiecz i drukuj' }).click()
  await expect.element(dialog.getByText('BOOM')).toBeVisible()
  // The window is opened before the token is asked for, so a failure has to close it again or an
  // empty one would stay behind.
  expect(printedWindow().closed).toBe(true)

  await dialog.getByRole('button', { name: 'Zabezpiecz i drukuj' }).click()
  await expect
    .element(protection)
    .toHaveTextContent(/po \d+\.\d+.* starsze kartki jeszcze przechodzą/)
  // Leaves out the turned face of each folded card, so that a label counts once. Only T1 was
  // ticked, yet other tables are expected too: protecting prints all cards, because unprotected
  // ones would later be refused.
  const labels = () => printed('.panel:not(.turned) .label').map((label) => label.textContent)
  await expect.poll(labels).toEqual(expect.arrayContaining(['1', '21', 'T6']))
  const code = printed('.code')[0]?.getAttribute('src') ?? ''
  const link = new URL(await readCode(code))
  expect(link.pathname).toMatch(/^\/t\/demo\//)
  expect(link.searchParams.get('k')).toBe(await tokenOf())
})

test('new codes end the old ones after the next day, and are on the next cards', async () => {
  await signInAs('owner')
  // Makes a first token, so that there are older cards for the change to outdate.
  await apiCall('/venue/qr/ensure-token', { method: 'POST', body: {} })
  const before = await tokenOf()
  await renderScreen(QrPage)
  await button('Zmień kody').click()
  // The answer gets lost, so the dialog has to stay open with its message and allow another try.
  // This fault has no count and lasts until it is cleared.
  await simulate('/fault', { path: '/venue/qr/rotate', lose: true })
  await dialog.getByRole('button', { name: 'Zmień kody' }).click()
  await expect.element(dialog.getByText('Serwer morenty nie odpowiada')).toBeVisible()
  await simulate('/clear')
  await dialog.getByRole('button', { name: 'Zmień kody' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(protection).toHaveTextContent('starsze kartki jeszcze przechodzą')
  expect(await tokenOf()).not.toBe(before)

  await button('Pokaż kod: T1').click()
  await dialog.getByRole('button', { name: 'Drukuj' }).click()
  // One card on the folded sheet carries its code on both faces, hence two pictures for one table.
  await expect.poll(() => printed('.code')).toHaveLength(2)
  const link = new URL(await readCode(printed('.code')[0]?.getAttribute('src') ?? ''))
  expect(link.searchParams.get('k')).toBe(await tokenOf())
})

test('codes that were changed are not changed again because they could not be read anew', async () => {
  await renderScreen(QrPage, { as: 'owner' })
  await button('Zmień kody').click()
  // Only reading the configuration fails, and it keeps failing; the change itself goes through.
  // Were the dialog to stay open with an error, an owner would press again and outdate the codes
  // just made.
  await simulate('/fault', { path: '/venue/qr', method: 'GET', status: 500, error: 'BOOM' })
  await dialog.getByRole('button', { name: 'Zmień kody' }).click()
  await expect.element(dialog).not.toBeInTheDocument()
  await expect.element(protection).toHaveTextContent('starsze kartki jeszcze przechodzą')
})

test('a code can be tried at a typed address, and at the usual one once that is emptied', async () => {
  await renderScreen(QrPage, { as: 'owner' })
  const address = page.getByRole('textbox', { name: 'Adres aplikacji gościa' })
  // The usual address may first have to be asked from the server, so the test waits for it before
  // reading the field; an earlier read could yield an empty string.
  await expect.element(address).toHaveValue(expect.stringContaining(':3105'))
  const usual = (address.element() as HTMLInputElement).value
  for (const [typed, base] of [
    ['http://10.0.0.5:3105/', 'http://10.0.0.5:3105'],
    ['', usual],
  ]) {
    await address.fill(typed ?? '')
    await button('Pokaż kod: T1').click()
    await expect.element(dialog.getByText(`${base}/t/demo/taras-T1`)).toBeVisible()
    await dialog.getByRole('button', { name: 'Zamknij' }).click()
    await expect.element(dialog).not.toBeInTheDocument()
  }
})

test('nothing is printed while nobody knows whether cards carry a token', async () => {
  await simulate('/fault', { path: '/venue/qr', method: 'GET', status: 500, error: 'BOOM' })
  await renderScreen(QrPage, { as: 'owner' })
  await button('Drukuj wszystkie').click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  // Waits until the press has been dealt with, since a check that something did not happen would
  // pass too early.
  await expect.element(button('Drukuj wszystkie')).toBeEnabled()
  // With no configuration read, printing only tries to load it again and returns before a window
  // is opened.
  expect(window.open).not.toHaveBeenCalled()
  await simulate('/clear')
  await button('Odśwież').click()
  await expect.element(protection).toBeVisible()
  await expect.element(page.getByText('BOOM')).not.toBeInTheDocument()
})

test('cards speak the venue’s own words and two more languages', async () => {
  await renderScreen(QrPage, { as: 'owner' })
  await texts.getByRole('button', { name: 'Zmień napis' }).click()
  await texts.getByRole('textbox', { name: 'Napis na kartkach' }).fill('Zamów tu')
  await texts.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(texts.getByText('Zamów tu')).toBeVisible()
  await texts.getByRole('checkbox', { name: 'Drugi język' }).click()
  await expect.element(texts.getByText('Scan and order')).not.toBeInTheDocument()
  await texts.getByRole('checkbox', { name: 'Drugi język' }).click()
  await expect.element(texts.getByText('Scan and order')).toBeVisible()
  // Each change sends just the field it touches, so it can't overwrite the others. Switching the
  // language off sends an empty string, not null.
  const bodies = (await requestsTo('PATCH /venue/qr/tent')).map(({ body }) => body)
  expect(bodies).toEqual([{ text: 'Zamów tu' }, { lang2: '' }, { lang2: 'en' }])
})

test('two owners who choose a card’s second language are asked whose counts', async () => {
  await renderScreen(QrPage, { as: 'owner' })
  const second = texts.getByRole('checkbox', { name: 'Drugi język' })
  await expect.element(second).toBeChecked()
  // Another owner's choice, of which the open page knows nothing: it still shows the language it
  // read at first.
  await apiCall('/venue/qr/tent', { method: 'PATCH', body: { lang2: 'de' } })
  await second.click()
  // The row sets this owner's choice, switched off, beside the German that the server holds by
  // now.
  await expect
    .element(dialog.getByRole('row', { name: /^Drugi język/ }))
    .toHaveTextContent(/wyłączony.*Deutsch/)
  await dialog.getByRole('button', { name: 'Anuluj' }).click()
  // Cancelling keeps the other owner's choice, and the page shows it without being reloaded.
  await expect.element(texts.getByText('Scannen und bestellen')).toBeVisible()

  // Done, though nobody was told.
  await simulate('/fault', { path: '/venue/qr/tent', method: 'PATCH', lose: true })
  await second.click()
  await expect.element(second).not.toBeChecked()
  // The change arrived and only its answer was lost, so the box stays unticked and no failure is
  // reported.
  await expect.element(texts.getByText('Serwer morenty nie odpowiada')).not.toBeInTheDocument()
})

test('who changes the cards’ words reads what another owner has just made of them', async () => {
  await renderScreen(QrPage, { as: 'owner' })
  await texts.getByRole('button', { name: 'Zmień napis' }).click()
  await texts.getByRole('textbox', { name: 'Napis na kartkach' }).fill('Zamów tu')
  // Comes between typing and saving, so the draft rests on words that are no longer current.
  await apiCall('/venue/qr/tent', { method: 'PATCH', body: { text: 'Zeskanuj mnie' } })
  await texts.getByRole('button', { name: 'Zapisz' }).click()
  await expect.element(dialog.getByText('Zeskanuj mnie')).toBeVisible()
  // Nothing is written while the question is open; only choosing one's own words replaces the
  // other's.
  expect((await apiCall<VenueQrConfig>('/venue/qr')).tent.texts.pl).toBe('Zeskanuj mnie')
  await dialog.getByRole('button', { name: /moje/i }).click()
  await expect.element(texts.getByText('Zamów tu')).toBeVisible()
  expect((await apiCall<VenueQrConfig>('/venue/qr')).tent.texts.pl).toBe('Zamów tu')
})
