/*
 * Measures what a live event costs a page's thread in a busy venue, and how long a tap on a dish
 * takes to show. Each measurement fills a venue of its own before anybody signs in, so the first
 * load already meets the full volume, and closes its browser context at the end. The long lists
 * borrow the event measurement for their own screens.
 */
import type { Browser, CDPSession, Page } from 'playwright'
import { MeasuredVenue, median, metric, slowTablet } from './browser.ts'
import { tapTime } from './taps.ts'

const rounds = 7

/** The thread time that one live event costs a page, in ms: a second with it less one without. */
export async function eventCost(
  devtools: CDPSession,
  page: Page,
  raise: (round: number) => Promise<void>,
) {
  // `TaskDuration` is a running total in seconds, so only the difference of two readings counts:
  // 1.25 before and 1.31 after make 60 ms. A failed simulation rejects here and ends the
  // measurement.
  const second = async (work?: Promise<void>) => {
    const before = await metric(devtools, 'TaskDuration')
    await work
    await page.waitForTimeout(1000)
    return ((await metric(devtools, 'TaskDuration')) - before) * 1000
  }
  const costs: number[] = []
  for (let round = 0; round < rounds; round++) {
    const idle = await second()
    // The quiet second is taken anew in each round, right before the event: 40 ms with it and 12
    // without leave 28.
    costs.push((await second(raise(round))) - idle)
  }
  return median(costs)
}

export async function kitchenEvent(browser: Browser, appUrl: string, tickets: number) {
  const venue = new MeasuredVenue(appUrl)
  const { page, devtools } = await slowTablet(browser)
  await venue.simulate('/big-venue', { tables: 20, tickets })
  await venue.open(page, 'kitchen', '/kitchen')
  // Lets the work of the first load die down, or it would count as part of the first seconds.
  await page.waitForTimeout(4000)
  const cost = await eventCost(devtools, page, (round) =>
    venue.simulate('/guest/order', { table: `W${round + 1}`, dish: 'kotlet-schabowy' }),
  )
  await page.context().close()
  return cost
}

export async function waiterEvent(browser: Browser, appUrl: string) {
  const venue = new MeasuredVenue(appUrl)
  const { page, devtools } = await slowTablet(browser)
  await venue.simulate('/big-venue', { tables: 60, tickets: 60 })
  await venue.open(page, 'waiter', '/waiter')
  await page.waitForTimeout(4000)
  const cost = await eventCost(devtools, page, (round) =>
    venue.simulate('/guest/call', { table: `W${round + 1}` }),
  )
  await page.context().close()
  return cost
}

/** From the finger on a dish to its line in the draft on screen, in ms. */
export async function tapToLine(browser: Browser, appUrl: string) {
  const venue = new MeasuredVenue(appUrl)
  const { page } = await slowTablet(browser)
  await venue.simulate('/big-venue', { tables: 1, tickets: 0, dishes: 400 })
  await venue.open(page, 'waiter', '/waiter')
  await page.getByRole('button', { name: /^1 ?Wolny/ }).click()
  await page.getByRole('button', { name: 'ZUPY' }).click()
  const more = page.getByRole('dialog').getByRole('button', { name: /^Więcej: /, disabled: false })
  // Without `after`, each round taps another button, so at least seven dishes must be on offer.
  const time = await tapTime(page, { targets: more, changed: '.draft-line' })
  await page.context().close()
  return time
}
