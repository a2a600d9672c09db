/*
 * Drives the poster panel in a real browser against the simulated server, and judges each file by
 * what a reader finds in its code. Downloads never reach the disk: the click on the link is caught
 * and its address and file name land in `saved`, which `download` waits for. Sharing goes to a
 * stubbed phone shell, whose `pdfFromHtml` records the page it was given. The server and `saved`
 * start afresh before every test.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import type { Component } from 'vue'
import { apiCall } from '@/core/api/client'
import { enterPhoneShell } from '../../../tests/screens/phoneShell'
import { readCode } from '../../../tests/screens/readCode'
import { renderScreen, signInAs } from '../../../tests/screens/renderScreen'
import { simulate } from '../../../tests/screens/world'

type MakePdf = (page: { html: string; fileName: string }) => Promise<{ uri: string }>
const pdfFromHtml = vi.fn<MakePdf>(async () => ({ uri: 'file:///plakat.pdf' }))
const shell = { MorentaFiles: { pdfFromHtml }, Share: { share: async () => ({}) } }

let QrPosterPanel: Component
// Imported here and not at the top, since static imports run before any of this code: whatever the
// panel's modules look up once while loading must find the shell. It is left again at once, so the
// tests start out in a plain browser.
beforeAll(async () => {
  const leave = enterPhoneShell(shell)
  QrPosterPanel = (await import('./QrPosterPanel.vue')).default
  leave()
})

let saved: { address: string; name: string } | undefined
beforeEach(async () => {
  await simulate('/reset')
  saved = undefined
  // A `function`, not an arrow, because `this` is the link that was clicked.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (
    this: HTMLAnchorElement,
  ) {
    saved = { address: this.href, name: this.download }
  })
})
afterEach(() => vi.restoreAllMocks())

const show = () => renderScreen(QrPosterPanel, { as: 'owner' })
const button = (name: string) => page.getByRole('button', { name, exact: true })

/** Downloads what is shown: the file's name, and what a camera reads off it. */
async function download(caption = 'Pobierz PNG') {
  // Emptied first, or the wait below would be content with the download before.
  saved = undefined
  await button(caption).click()
  await expect.poll(() => saved).toBeDefined()
  const { name = '', address = '' } = saved ?? {}
  return { name, text: await readCode(address) }
}

async function choose(file: File) {
  // Looked up anew at each try, as the input may appear only some time after the mode was chosen.
  const input = () => document.querySelector('[data-photo-file-input]')
  await expect.poll(input).not.toBeNull()
  await page.elementLocator(input() ?? document.body).upload(file)
}

async function darkPhoto(width: number, height: number) {
  const canvas = new OffscreenCanvas(width, height)
  // Nothing sets a fill colour, and a canvas starts with black.
  canvas.getContext('2d')?.fillRect(0, 0, width, height)
  return new File([await canvas.convertToBlob()], 'witryna.png')
}

test('every file that can be made leads to the venue, also a small code on a small picture', async () => {
  // The change of name goes out before `show` signs anyone in, so it needs a session of its own.
  // The name tries out the file name: é falls away, while Ł and ą become l and a.
  await signInAs('owner')
  await apiCall('/venue', { method: 'PATCH', body: { name: 'Café Łąka' } })
  await show()
  const text = expect.stringMatching(/\/v\/demo$/)
  expect(await download()).toEqual({ name: 'qr-caf-laka.png', text })

  await button('Sam kod').click()
  expect(await download('Pobierz SVG')).toEqual({ name: 'qr-caf-laka-code.svg', text })
  for (const format of ['1024 px', '4096 px']) {
    await button(format).click()
    const code = await download()
    expect(code.text).toEqual(text)
    // Whole pixels for each square: somewhat less than was asked for.
    const width = Number(/-code-(\d+)\.png$/.exec(code.name)?.[1])
    // For 1024 px, the width in the file's name must be above 921.6 and at most 1024.
    expect(width).toBeGreaterThan(Number.parseInt(format) * 0.9)
    expect(width).toBeLessThanOrEqual(Number.parseInt(format))
  }

  await button('Na moim obrazku').click()
  await expect.element(button('Pobierz PNG')).toBeDisabled()
  await choose(await darkPhoto(800, 300))
  const size = page.getByRole('slider', { name: 'Wielkość kodu' })
  await size.click({ force: true })
  // Home takes the slider to its lower end, 0.12, so the code is read at the smallest size that
  // can be set.
  await size.element().dispatchEvent(new KeyboardEvent('keydown', { key: 'Home', bubbles: true }))
  await expect.element(size).toHaveAttribute('aria-valuenow', '0.12')
  expect(await download()).toEqual({ name: 'qr-caf-laka.png', text })
})

test('without an answer no poster is made, until it is asked for again', async () => {
  // The fault answers a single request, so trying again reaches the real venue.
  await simulate('/fault', { path: '/venue', method: 'GET', status: 409, error: 'BOOM', times: 1 })
  await show()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await expect.element(button('Pobierz PNG')).toBeDisabled()
  await button('Spróbuj ponownie').click()
  await expect.element(button('Pobierz PNG')).toBeEnabled()
  await expect.element(page.getByText('BOOM')).not.toBeInTheDocument()
})

test('a file that is no picture is refused, and the picture before stays', async () => {
  await show()
  await button('Na moim obrazku').click()
  await choose(new File(['?'], 'witryna.jpg'))
  const refusal = page.getByText('Nie udało się otworzyć tego pliku jako obrazka.')
  await expect.element(refusal).toBeVisible()
  await choose(await darkPhoto(800, 600))
  await expect.element(button('Pobierz PNG')).toBeEnabled()
  await expect.element(refusal).not.toBeInTheDocument()
  // Refused a second time, now with a good picture in place: the button staying enabled shows that
  // the picture was kept.
  await choose(new File(['?'], 'witryna.jpg'))
  await expect.element(refusal).toBeVisible()
  await expect.element(button('Pobierz PNG')).toBeEnabled()
})

test('a phone shares the poster as a PDF, and says so when it cannot', async () => {
  await show()
  await expect.element(button('Pobierz PNG')).toBeEnabled()
  // The button's words were chosen before.
  const leave = enterPhoneShell(shell)
  try {
    await button('Sam kod').click()
    await button('1024 px').click()
    await button('Pobierz PDF').click()
    await expect.poll(() => pdfFromHtml.mock.calls.length).toBe(1)
    // The defaults turn a missing call into a failed expectation below, not a type error here.
    const [{ html = '', fileName = '' } = {}] = pdfFromHtml.mock.calls[0] ?? []
    expect(fileName).toMatch(/^qr-.+-code-\d+\.pdf$/)
    const picture = /src="([^"]+)"/.exec(html)?.[1] ?? ''
    expect(await readCode(picture)).toMatch(/\/v\/demo$/)

    // Fails this one call only; the message has to come from the panel, as the rejection itself is
    // shown nowhere.
    pdfFromHtml.mockRejectedValueOnce(new Error('No space left'))
    await button('Pobierz PDF').click()
    await expect.element(page.getByText(/Nie udało się zrobić pliku PDF/)).toBeVisible()
  } finally {
    // Left even when an expectation fails, so that nothing run later takes the browser for a
    // phone.
    leave()
  }
})
