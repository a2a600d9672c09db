/*
 * Checks when the phone app offers a newer package. The installed build is 2126, the published
 * version file is played by a mock, and all other requests go to the real fetch. Each test sets
 * the version of the page and the published answer first, then renders the banner and counts how
 * often the file was asked for.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { enterPhoneShell } from '../../tests/screens/phoneShell'
import { renderScreen } from '../../tests/screens/renderScreen'

const shell = { build: '2126' }
enterPhoneShell({
  App: {
    getInfo: async () => shell,
    addListener: async () => undefined,
  },
})
/**
 * Loaded here and not with the imports above, which would run before the phone shell is in place.
 */
const { default: ApkUpdateBanner } = await import('./ApkUpdateBanner.vue')

const packageUrl = 'https://download.test/apps'
const offer = page.getByText('Dostępna jest nowa wersja aplikacji')
const realFetch = window.fetch
const published = vi.fn<() => Response>()

Object.assign(window.runtimeConfig ?? {}, { packageUrl, appVersion: '2126-abc' })
// Compares the beginning only, as the value after `?t=` is not known here.
vi.spyOn(window, 'fetch').mockImplementation(async (input, init) =>
  String(input).startsWith(`${packageUrl}/version.json?t=`) ? published() : realFetch(input, init),
)
// Clears the answers and the count, so that each test starts from zero calls.
afterEach(() => published.mockReset())

const comeBack = () => document.dispatchEvent(new Event('visibilitychange'))

// The entry of the package itself counts before the common version: 2126 there means no offer,
// though `version` says 9999. Without such an entry, 2130 is compared and offered.
test.each([
  ['a build more', { 'morentaqesh.apk': '2127', version: '1' }, '2126-abc', true],
  ['the same build', { 'morentaqesh.apk': '2126', version: '9999' }, '2126-abc', false],
  ['only a common version', { version: 2130 }, '2126-abc', true],
  ['a text', { version: 'soon' }, '2126-abc', false],
  ['a development build', { version: '9999' }, 'dev', false],
])('%s published', async (_, versions, appVersion, offered) => {
  Object.assign(window.runtimeConfig ?? {}, { appVersion })
  published.mockImplementation(() => Response.json(versions))
  const screen = await renderScreen(ApkUpdateBanner, { props: { apk: 'morentaqesh.apk' } })
  await vi.waitFor(() => expect(published).toHaveBeenCalledOnce())
  if (offered) {
    await expect.element(offer).toBeVisible()
    // Dismissed, so that the check below holds for the offered case too.
    await page.getByRole('button', { name: 'Nie teraz' }).click()
  }
  await expect.element(offer).not.toBeInTheDocument()
  // Once an hour is enough.
  comeBack()
  expect(published).toHaveBeenCalledOnce()
  await screen.unmount()
})

test('after a failure the next return asks again', async () => {
  Object.assign(window.runtimeConfig ?? {}, { appVersion: '2126-abc' })
  // The first answer fails, and every later one offers 2127.
  published.mockImplementationOnce(() => new Response('<html>', { status: 404 }))
  published.mockImplementation(() => Response.json({ version: '2127' }))
  await renderScreen(ApkUpdateBanner, { props: { apk: 'morentaqesh.apk' } })
  await vi.waitFor(() => expect(published).toHaveBeenCalledOnce())
  // The return is repeated, since the first one may come before the failure has been dealt with.
  await vi.waitFor(async () => {
    comeBack()
    await expect.element(offer).toBeVisible()
  })
  // One failed and one successful request; further returns add none.
  expect(published).toHaveBeenCalledTimes(2)
})
