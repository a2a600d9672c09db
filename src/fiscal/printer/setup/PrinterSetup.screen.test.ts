/*
 * Runs the two printer setup screens in a real browser against a simulated backend. Each test
 * first puts that world into a state (printer family, a fault, a printer that is off), then
 * renders the screen, works it by its Polish labels and checks what is shown. Where the screen
 * alone proves too little, the test reads the stored graphics back or looks at the requests that
 * were sent. The state has to be set before rendering, because the screens read the printer as
 * they open.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { login } from '@/core/session/calls'
import { listMyVenues, switchVenue } from '@/core/session/venueSwitch'
import { renderScreen } from '../../../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../../../tests/screens/world'
import { toRaster } from './bitmap'
import { drawTextFooter } from './drawing'
import FiscalPrinterSetup from './FiscalPrinterSetup.vue'
import PosnetPrinterSetup from './PosnetPrinterSetup.vue'
import type { PrinterGraphics } from './records'

beforeEach(() => simulate('/reset'))

const part = (name: string) => page.getByRole('region', { name, exact: true })
const logo = part('Logo')
const button = (name: string) => page.getByRole('button', { name })

/** A dark square on something see-through, far larger than the paper is wide. */
async function signFile(): Promise<File> {
  // Only the middle square is painted, in the canvas's default black; the rest stays transparent.
  // It has to come out as paper, which works because the picture is later drawn over a white
  // sheet.
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width: 2000, height: 2000 })
  const surface = canvas.getContext('2d')
  surface?.fillRect(500, 500, 1000, 1000)
  const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done))
  return new File([blob ?? ''], 'logo.png', { type: 'image/png' })
}

async function pick(file: File) {
  // A script can't choose a file through the system's dialog, so a DataTransfer supplies the file
  // list. Assigning it fires no event, hence the "change" sent by hand.
  const input = logo.element().querySelector<HTMLInputElement>('[data-photo-file-input]')
  const files = new DataTransfer()
  files.items.add(file)
  if (input) input.files = files.files
  input?.dispatchEvent(new Event('change'))
}

async function logoInPrinter() {
  // Asks the backend for the stored logo instead of trusting the preview, and unpacks it so that
  // single dots can be counted.
  const graphics = await apiCall<PrinterGraphics>('/fiscal/device/graphics')
  if (!graphics.logo) throw new Error('no logo')
  return toRaster(graphics.logo)
}

test('a logo is seen as it will be printed: as a block, or as its outline', async () => {
  await renderScreen(FiscalPrinterSetup, { as: 'owner' })
  await expect.element(logo.getByText('Nic nie ma')).toBeVisible()
  // The name and type claim a PNG but the content is plain text, so the refusal has to come from
  // decoding the file.
  await pick(new File(['żurek'], 'zurek.png', { type: 'image/png' }))
  await expect.element(page.getByText('Tego pliku nie da się użyć jako obrazka')).toBeVisible()
  expect(logo.getByText('Do wgrania').elements()).toHaveLength(0)

  await pick(await signFile())
  await expect.element(logo.getByRole('img', { name: 'Do wgrania' })).toBeVisible()
  // The fault holds for one request: the first upload is refused, and the second click succeeds
  // with the picture still in place, without picking it again.
  await simulate('/fault', { path: '/fiscal/device/logo', status: 409, error: 'BOOM', times: 1 })
  await logo.getByRole('button', { name: 'Wgraj' }).click()
  await expect.element(page.getByText('BOOM')).toBeVisible()
  await logo.getByRole('button', { name: 'Wgraj' }).click()
  await expect.element(logo.getByRole('img', { name: 'Teraz w drukarce' })).toBeVisible()

  const blackIn = ({ mask }: { mask: Uint8Array }) => mask.filter(Boolean).length
  const outlined = await logoInPrinter()
  // 2000 by 2000 fits into 384 by 160 at a scale of 0.08, so the picture is 160 dots high and its
  // 1000-wide square becomes 80. The frame then has 6400 - 5476 = 924 black dots.
  expect([outlined.width, outlined.height]).toEqual([384, 160])
  // The square is 80 dots wide: a frame of 3 is left of it.
  expect(blackIn(outlined)).toBe(80 * 80 - 74 * 74)

  await logo.getByText('Tylko kontur').click()
  await logo.getByRole('button', { name: '1 cm', exact: true }).click()
  await logo.getByRole('button', { name: 'Wgraj' }).click()
  // The picture "Teraz w drukarce" is already there from the first upload, so waiting for it would
  // prove nothing; the stored dots are polled instead. At half the height the square is 40 dots
  // wide, and without the outline all 1600 are black.
  await expect.poll(async () => blackIn(await logoInPrinter())).toBe(40 * 40)
})

test('a venue fills an empty footer, and then only the platform changes it', async () => {
  await renderScreen(FiscalPrinterSetup, { as: 'owner' })
  const footer = part('Stopka')
  await expect.element(footer.getByRole('img', { name: 'Do wgrania' })).toBeVisible()
  await footer.getByRole('button', { name: 'Wgraj' }).click()
  await expect.element(footer.getByRole('img', { name: 'Teraz w drukarce' })).toBeVisible()
  await expect.element(footer.getByRole('button', { name: 'Wgraj' })).toBeDisabled()
  // This looks at the page at once, without waiting, so it has to follow the awaited checks that
  // show the upload has finished.
  expect(footer.getByRole('button', { name: 'Usuń' }).elements()).toHaveLength(0)
})

test('a printer that was off is read again once it is on', async () => {
  await simulate('/printer/fail', { errorKey: 'FISCAL_ERR_OFFLINE' })
  await renderScreen(FiscalPrinterSetup, { as: 'owner' })
  await expect.element(logo.getByText('Nie udało się odczytać z drukarki')).toBeVisible()
  // Saving the header meets the same printer that is off, and this failure tells the user what to
  // check.
  await button('Zapisz nagłówek').click()
  await expect.element(page.getByText('Sprawdź, czy jest włączona i podłączona')).toBeVisible()
  await simulate('/printer/recover')
  await logo.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(logo.getByText('Nic nie ma')).toBeVisible()
})

test.each([
  [384, 100],
  [432, 113],
  [576, 150],
  [1000, 256],
])('on paper %i dots wide the text footer is %i high', (width, height) => {
  // The height is 100 dots for each 384 of width, rounded up: 432 gives 112.5 and so 113. At 1000
  // it would be 261, but 256 is the limit.
  const lines = ['ZESKANUJ KOD QR', 'Twój paragon w telefonie', 'i aktualne promocje lokalu']
  const footer = drawTextFooter(lines, width)
  expect([footer.width, footer.height]).toEqual([width, height])
  // Letter shapes depend on the fonts of the machine, so it is only checked that something was
  // drawn.
  expect(footer.mask.some(Boolean)).toBe(true)
})

test('a Posnet printer gets the venue’s header once it was tried, and tells how it is', async () => {
  await simulate('/printer/family', { brand: 'posnet' })
  await simulate('/printer/health', {})
  await renderScreen(PosnetPrinterSetup, { as: 'owner' })
  const header = part('Nagłówek paragonu')
  await expect.element(header).toHaveTextContent(/Do wgrania.*Demo.*NIP 1234563218/)
  await header.getByRole('button', { name: 'Wydruk próbny' }).click()
  // The header can be saved only after the test print, so this wait must come before the click.
  await expect.element(header.getByRole('button', { name: 'Zapisz nagłówek' })).toBeEnabled()
  await header.getByRole('button', { name: 'Zapisz nagłówek' }).click()
  await expect.element(header).not.toHaveTextContent('Do wgrania')

  const health = part('Stan drukarki')
  await expect.element(health).toHaveTextContent(/prawie pełna.*nie był jeszcze odczytany/)
  await button('Odczytaj teraz').click()
  await expect.element(health).toHaveTextContent(/wolne: 3,8 GB.*412 \/ 1830 · koniec pamięci/)
  // What guests read beside the code is the platform's matter.
  expect(await requestsTo('GET /fiscal/posnet/qr-text')).toHaveLength(0)
})

test('a printer that reports to the tax office keeps its header, but still prints a test', async () => {
  await simulate('/printer/family', { brand: 'posnet', fiscal: true })
  await renderScreen(PosnetPrinterSetup, { as: 'owner' })
  await expect.element(button('Wydruk próbny')).toBeEnabled()
  await expect.element(button('Zapisz nagłówek')).toBeDisabled()
  await expect.element(page.getByText('nagłówek zmienia serwis')).toBeVisible()
})

async function signInAsPlatform() {
  const auth = useAuthStore()
  const { user } = await login('admin@demo.pl', 'morenta1')
  const [first] = await listMyVenues()
  // The switch comes before the store is filled, because its answer carries the venue and the role
  // that the store needs; the venue's details are loaded last.
  const { activeVenueId, venueRole } = await switchVenue(first?.venue.id ?? '')
  auth.setLoggedIn(user.id)
  auth.setActiveVenue(activeVenueId, venueRole)
  await auth.hydrateActiveVenue()
}

test('the platform’s people write the words beside the code; leaving a field saves it once', async () => {
  await simulate('/printer/family', { brand: 'posnet' })
  await signInAsPlatform()
  // No role is passed here, as the session was set up by hand just above.
  await renderScreen(PosnetPrinterSetup)
  const words = part('Napis przy kodzie QR')
  const line = (name: string) => words.getByRole('textbox', { name })
  const saved = async () =>
    (await requestsTo('POST /fiscal/posnet/qr-text')).map(({ body }) => body)
  await expect.element(line('Pierwsza linia')).toHaveValue('ZESKANUJ KOD QR')
  await line('Druga linia').fill('Smacznego')
  // Typed on while the first line is on its way, the third is saved after it.
  await simulate('/fault', { path: '/fiscal/posnet/qr-text', delay: 300, times: 1 })
  // Clicking into the third field takes the focus from the second, and that is what saves it.
  await line('Trzecia linia').click()
  await line('Trzecia linia').fill('i do zobaczenia')
  await expect.element(words.getByText('własny')).toBeVisible()
  // The answer to the first save still holds the old third line. It must not overwrite what was
  // typed meanwhile.
  await expect.element(line('Trzecia linia')).toHaveValue('i do zobaczenia')
  await line('Pierwsza linia').click()
  // The first body has the default third line, since the fields were copied when the second was
  // left. Comparing the whole list also proves that there was no further save.
  await expect
    .poll(saved)
    .toEqual([
      { lines: ['ZESKANUJ KOD QR', 'Smacznego', 'i aktualne promocje lokalu'] },
      { lines: ['ZESKANUJ KOD QR', 'Smacznego', 'i do zobaczenia'] },
    ])
  // Resetting sends three empty lines; the defaults come back with the answer.
  await button('Przywróć domyślne').click()
  await expect.element(line('Druga linia')).toHaveValue('Twój paragon w telefonie')
  await expect.element(words.getByText('własny')).not.toBeInTheDocument()
})
