import type { Browser, CDPSession, Page } from 'playwright'
import { MeasuredVenue, median, metric, slowTablet } from './browser.ts'

const rounds = 9

/** The thread time that one live event costs a page, in ms: a second with it less one without. */
async function eventCost(
  devtools: CDPSession,
  page: Page,
  raise: (round: number) => Promise<void>,
) {
  const second = async (work?: Promise<void>) => {
    const before = await metric(devtools, 'TaskDuration')
    await work
    await page.waitForTimeout(1000)
    return ((await metric(devtools, 'TaskDuration')) - before) * 1000
  }
  const costs: number[] = []
  for (let round = 0; round < rounds; round++) {
    const idle = await second()
    costs.push((await second(raise(round))) - idle)
  }
  return median(costs)
}

export async function kitchenEvent(browser: Browser, appUrl: string, tickets: number) {
  const venue = new MeasuredVenue(appUrl)
  const { page, devtools } = await slowTablet(browser)
  await venue.simulate('/big-venue', { tables: 20, tickets })
  await venue.open(page, 'kitchen', '/kitchen')
  await page.waitForTimeout(5000)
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
  await page.waitForTimeout(5000)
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
  await more.first().waitFor()
  await page.waitForTimeout(1000)
  const times: number[] = []
  for (let dish = 0; dish < rounds; dish++) {
    const shown = page.evaluate(
      () =>
        new Promise<number>((resolve) => {
          const lines = () => document.querySelectorAll('.draft-line').length
          const before = lines()
          addEventListener(
            'click',
            ({ timeStamp }) => {
              const look = () => {
                if (lines() === before) requestAnimationFrame(look)
                // The frame that holds the line is on screen when the next task runs.
                else
                  requestAnimationFrame(() =>
                    setTimeout(() => resolve(performance.now() - timeStamp)),
                  )
              }
              look()
            },
            { once: true, capture: true },
          )
        }),
    )
    await page.waitForTimeout(700)
    await more.nth(dish).click()
    times.push(await shown)
  }
  await page.context().close()
  return median(times)
}

/** What the waiter's page holds after 500 and after 5,000 live events, in MB. */
export async function memory(browser: Browser, appUrl: string): Promise<[number, number]> {
  const venue = new MeasuredVenue(appUrl)
  const { page, devtools } = await slowTablet(browser)
  await venue.open(page, 'waiter', '/waiter')
  await page.waitForTimeout(4000)
  const hold = async () => {
    await page.waitForTimeout(3000)
    for (let sweep = 0; sweep < 3; sweep++) await devtools.send('HeapProfiler.collectGarbage')
    return (await metric(devtools, 'JSHeapUsedSize')) / 1e6
  }
  const raise = async (events: number) => {
    for (let event = 0; event < events; event++) {
      await venue.simulate('/event', { type: event % 2 ? 'order.changed' : 'session.changed' })
    }
  }
  await raise(500)
  const early = await hold()
  await raise(4500)
  const late = await hold()
  await page.context().close()
  return [early, late]
}
