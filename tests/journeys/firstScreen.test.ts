import { expect, test } from 'vitest'
import { JourneyVenue, useBrowser } from './venue.ts'

useBrowser()

test('after an update the first ticket is there with less than 300 kB, whatever other screens need', async () => {
  const kitchen = await new JourneyVenue().signIn('kitchen')
  await kitchen.waitForURL('**/desk')
  const devtools = await kitchen.context().newCDPSession(kitchen)
  await devtools.send('Network.clearBrowserCache')

  await kitchen.goto('/kitchen', { waitUntil: 'commit' })
  // Looked at in the very frame that shows the ticket: the rest of the application follows it.
  const fetched = await kitchen.waitForFunction(() => {
    if (!document.querySelector('[data-kds-ready]')) return false
    const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
    return files.map(({ name, transferSize }) => ({ name, transferSize }))
  })
  const files = (await fetched.jsonValue()) || []
  const bytes = files.reduce((sum, { transferSize }) => sum + transferSize, 0)
  expect(files.some(({ name }) => name.includes('/station/queue'))).toBe(true)
  expect(bytes, files.map(({ name }) => name).join('\n')).toBeLessThan(300_000)
})
