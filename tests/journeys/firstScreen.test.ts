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
    await devtools.send('Network.clearBrowserCache')

    await page.goto(path, { waitUntil: 'commit' })
    // Looked at in the very frame that shows it: the rest of the application follows.
    const fetched = await page.waitForFunction((selector) => {
      if (!document.querySelector(selector)) return false
      const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
      return files.map(({ name, transferSize }) => ({ name, transferSize }))
    }, shown)
    const files = (await fetched.jsonValue()) || []
    const bytes = files.reduce((sum, { transferSize }) => sum + transferSize, 0)
    expect(files.some(({ name }) => /\/(station\/queue|sessions\/floor)/.test(name))).toBe(true)
    expect(bytes, files.map(({ name }) => name).join('\n')).toBeLessThan(300_000)
  },
)
