import { expect, test } from 'vitest'
import { JourneyVenue, useBrowser } from './venue.ts'

useBrowser()

test('with the largest letters an owner’s pages fit a phone, and no button loses the ends of its name', async () => {
  const page = await new JourneyVenue().signIn('owner', 'phone')
  await page.getByRole('button', { name: 'Ekran główny' }).waitFor()
  const device = await page.context().newCDPSession(page)
  await device.send('Page.setFontSizes', { fontSizes: { standard: 32 } })

  for (const path of ['/owner', '/orders', '/writeoffs', '/schedule']) {
    await page.goto(path)
    await page.locator('main h1').waitFor()
    await expect.poll(() => page.locator('main .v-btn').count()).toBeGreaterThan(2)
    const cut = await page.evaluate(() => {
      const isWide = ({ scrollWidth, clientWidth }: Element) => scrollWidth > clientWidth + 1
      const buttons = [...document.querySelectorAll('.v-btn:not(.v-btn--icon)')]
      return [document.documentElement, ...buttons]
        .filter(isWide)
        .map((one) => one.outerHTML.slice(0, 200))
    })
    expect(cut, path).toEqual([])
  }
})
