/*
 * Sets the browser's letters to a very large size and checks that the owner's pages and a waiter's
 * sum still fit a phone. enlargeLetters runs once after the sign-in, and the pages opened later in
 * the same tab are measured with it.
 */
import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { cutNames } from './cutNames.ts'
import { JourneyVenue, press, useBrowser } from './venue.ts'

useBrowser()

/** As large as phones let people choose them. */
async function enlargeLetters(page: Page) {
  await page.getByRole('button', { name: 'Ekran główny' }).waitFor()
  const device = await page.context().newCDPSession(page)
  // Twice the 16 px that browsers usually start from.
  await device.send('Page.setFontSizes', { fontSizes: { standard: 32 } })
}

test('with the largest letters an owner’s pages fit a phone, and no button loses the ends of its name', async () => {
  const page = await new JourneyVenue().signIn('owner', 'phone')
  await enlargeLetters(page)

  for (const path of ['/owner', '/orders', '/writeoffs', '/schedule']) {
    await page.goto(path)
    await page.locator('main h1').waitFor()
    // An empty page would have no cut names either, so at least three buttons must be there before
    // measuring.
    await expect.poll(() => page.locator('main .v-btn').count()).toBeGreaterThan(2)
    expect(await cutNames(page, '.v-btn:not(.v-btn--icon)'), path).toEqual([])
  }
})

test('with the largest letters a waiter reads the whole sum to pay', async () => {
  const page = await new JourneyVenue().signIn('waiter', 'phone')
  await enlargeLetters(page)
  await page.goto('/waiter')
  await page.getByRole('button', { name: /^9/ }).first().click()
  await press(page, 'Pobierz płatność')
  const sum = await page.getByRole('definition').filter({ hasText: '252,00' }).boundingBox()
  // The right edge counts, not the width alone: a sum starting at 200 and 150 wide ends at 350 and
  // fits. Without a box the value is null, which fails.
  expect(sum && sum.x + sum.width).toBeLessThanOrEqual(360)
})
