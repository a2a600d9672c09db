/*
 * Loads pages in a browser and checks that a token in an address stays out of the referer header
 * of requests, and that another site cannot show the application in a frame.
 */
import { expect, inject, test } from 'vitest'
import { JourneyVenue, useBrowser } from './venue.ts'

useBrowser()

test('the secret of a link from a mail is told to nobody', async () => {
  const page = await new JourneyVenue().newDevice()
  const referrers: (string | undefined)[] = []
  // Listening starts before the navigation, so that its first requests count too.
  page.on('request', (request) => referrers.push(request.headers()['referer']))
  await page.goto('/auth/reset?token=s3cret')
  await page.getByLabel('Powtórz hasło').waitFor()
  // With hardly any requests, the empty result below would prove nothing.
  expect(referrers.length).toBeGreaterThan(5)
  expect(referrers.filter((referrer) => referrer?.includes('s3cret'))).toEqual([])
})

test('no other site can lay the application under its own buttons', async () => {
  const page = await new JourneyVenue().newDevice()
  await page.route('https://trap.example/', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: `<iframe src="${inject('appUrl')}/"></iframe>`,
    }),
  )
  await page.goto('https://trap.example/')
  const frame = page.frames()[1]
  // A refused frame ends on the browser's own error page, though not at once, hence the poll.
  await expect.poll(() => frame?.url()).toContain('chrome-error')
})
