import type { Browser, Page } from 'playwright'
import { median, MeasuredVenue, slowTablet } from './browser.ts'
import { untilChanged } from './taps.ts'

const rounds = 7

/** A month of a big crew, as whoever plans it has it open. */
async function openMonth(browser: Browser, appUrl: string): Promise<Page> {
  const venue = new MeasuredVenue(appUrl)
  const { page } = await slowTablet(browser)
  await page.addInitScript(() => localStorage.setItem('morenta:schedule-mode', 'month'))
  await venue.simulate('/big-venue', { tables: 1, tickets: 0, people: 40 })
  await venue.open(page, 'owner', '/schedule')
  // Nothing in the next month has begun yet.
  await page.locator('[data-shift]').first().waitFor()
  await page.getByRole('button', { name: 'Następny okres' }).click()
  await page.locator('[data-shift]').first().waitFor()
  await page.waitForTimeout(3000)
  return page
}

/** From the finger that lets go of a shift to the frame in which it stands there, in ms. */
export async function dropTime(browser: Browser, appUrl: string): Promise<number> {
  const page = await openMonth(browser, appUrl)
  // Whoever has the row above the first shift is free all month.
  const free = page.locator('.board-row:not(:has([data-shift])):has(+ .board-row [data-shift])')
  const row = await free.getAttribute('data-row')
  const changed = `[data-row="${row}"] [data-shift]`
  const chip = page.locator(`[data-row="${row}"] + .board-row [data-shift]`).first()
  const days = page.locator(`[data-row="${row}"] [data-day]`)
  await days.first().evaluate((day) => day.scrollIntoView({ block: 'center' }))
  const times: number[] = []
  for (let round = 0; round < rounds; round++) {
    const from = await chip.boundingBox()
    const to = await days.nth(round).boundingBox()
    if (!from || !to) throw new Error('The month isn’t there')
    await page.mouse.move(from.x + 8, from.y + 8)
    await page.mouse.down()
    await page.mouse.move(to.x + 8, to.y + 8, { steps: 5 })
    const shown = page.evaluate(untilChanged, { changed, by: 'pointerup' })
    await page.waitForTimeout(500)
    await page.mouse.up()
    times.push(await shown)
    await page.waitForTimeout(1000)
  }
  await page.context().close()
  return median(times)
}
