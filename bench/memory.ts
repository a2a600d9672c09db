import type { Browser } from 'playwright'
import { MeasuredVenue, metric, slowTablet } from './browser.ts'

const boards = {
  "the waiter's board": { person: 'waiter', path: '/waiter' },
  'takeout orders': { person: 'manager', path: '/takeout' },
  'stock cards': { person: 'supply', path: '/products' },
}
const events = ['order.changed', 'session.changed', 'stock.changed']

type Held = Record<keyof typeof boards, number>

/** What pages that stay open hold after 500 and after 5,000 live events of one evening, in MB. */
export async function memory(browser: Browser, appUrl: string): Promise<[Held, Held]> {
  const venue = new MeasuredVenue(appUrl)
  const open = await Promise.all(
    Object.entries(boards).map(async ([board, { person, path }]) => {
      const { page, devtools } = await slowTablet(browser)
      await venue.open(page, person, path)
      return { board, page, devtools }
    }),
  )
  const settle = () => new Promise((resolve) => setTimeout(resolve, 8000))
  // What follows the first screen is no growth, nor is what the last events still set going.
  await settle()
  const hold = async () => {
    await settle()
    const held = open.map(async ({ board, devtools }) => {
      for (let sweep = 0; sweep < 3; sweep++) await devtools.send('HeapProfiler.collectGarbage')
      return [board, (await metric(devtools, 'JSHeapUsedSize')) / 1e6] as const
    })
    return Object.fromEntries(await Promise.all(held)) as Held
  }
  const raise = async (count: number) => {
    for (let event = 0; event < count; event++) {
      await venue.simulate('/event', { type: events[event % events.length] })
    }
  }
  await raise(500)
  const early = await hold()
  await raise(4500)
  const late = await hold()
  await Promise.all(open.map(({ page }) => page.context().close()))
  return [early, late]
}
