/*
 * Plays a release under an open page: the help panel's file answers 404 until the page at `/` is
 * fetched, which then names a new index file. The first press has to end in a reload, the second
 * opens the panel.
 */
import { expect, test } from 'vitest'
import { JourneyVenue, press, useBrowser } from './venue.ts'

useBrowser()

test('the application is renewed during an evening, and a page that was left open follows', async () => {
  const page = await new JourneyVenue().signIn('waiter')
  await page.getByRole('button', { name: 'Pomoc' }).waitFor()
  // The server has other files now, and its page names them.
  await page.route('**/assets/HelpPanel-*.js', (route) => route.fulfill({ status: 404 }))
  await page.route(
    ({ pathname }) => pathname === '/',
    async (route) => {
      const response = await route.fetch()
      const body = (await response.text()).replace(/assets\/index-[^"]+\.js/, 'assets/index-new.js')
      await page.unroute('**/assets/HelpPanel-*.js')
      await route.fulfill({ response, body })
    },
  )
  // Waited for before the press, or a quick load could be missed.
  const renewed = page.waitForEvent('load')
  await press(page, 'Pomoc')
  await renewed
  await press(page, 'Pomoc')
  await page.getByRole('dialog').waitFor()
  expect(new URL(page.url()).pathname).toBe('/desk')
})
