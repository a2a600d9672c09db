/*
 * Measures how little a person's first screen needs. One test adds up the bytes fetched until a
 * ticket or table shows; the other holds back the file with most texts and looks for bare keys.
 * Both sign in first and then open the screen anew, stopping at the commit so that they can watch
 * it load.
 */
import { expect, test } from 'vitest'
import { JourneyVenue, useBrowser } from './venue.ts'

useBrowser()

test.each([
  ['ticket', 'kitchen', '/kitchen', '[data-kds-ready]'],
  ['table', 'waiter', '/waiter', '[data-table]'],
])(
  'after an update the first %s is there with less than 300 kB, whatever other screens need',
  async (_what, person, path, shown) => {
    const page = await new JourneyVenue().signIn(person)
    await page.waitForURL('**/desk')
    const devtools = await page.context().newCDPSession(page)
    // Files from the cache would count as 0 bytes. The cookies stay, so the person is still signed
    // in.
    await devtools.send('Network.clearBrowserCache')

    await page.goto(path, { waitUntil: 'commit' })
    // Looked at in the very frame that shows it: the rest of the application follows.
    const fetched = await page.waitForFunction((selector) => {
      // Returning false makes the browser ask again in its next frame; the list of files ends the
      // waiting.
      if (!document.querySelector(selector)) return false
      const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
      return files.map(({ name, transferSize }) => ({ name, transferSize }))
    }, shown)
    const files = (await fetched.jsonValue()) || []
    const bytes = files.reduce((sum, { transferSize }) => sum + transferSize, 0)
    // Proves that the screen's data was fetched and is part of the sum.
    expect(files.some(({ name }) => /\/(station\/queue|sessions\/floor)/.test(name))).toBe(true)
    expect(bytes, files.map(({ name }) => name).join('\n')).toBeLessThan(300_000)
  },
)

test.each([
  ['bar', '/desk', 'Sprzedaż przy ladzie'],
  ['supply', '/supply', 'Wyszukiwarka promocji'],
])('the first screen of the %s needs no text that comes after it', async (person, path, text) => {
  const page = await new JourneyVenue().signIn(person)
  await page.waitForURL((url) => url.pathname !== '/')
  let isHeld = false
  // The request is neither answered nor refused, so the file stays on its way for the whole test.
  // The flag shows that the page did ask for it.
  await page.route('**/assets/polish-*.js', () => void (isHeld = true))
  await page.goto(path, { waitUntil: 'commit' })

  await page.getByText(text).first().waitFor()
  await expect.poll(() => isHeld).toBe(true)
  expect((await page.locator('body').innerText()).match(/\b[A-Z]+_[A-Z_]+\b/g)).toBe(null)
})
