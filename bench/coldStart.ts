import type { Browser, BrowserContextOptions } from 'playwright'
import { MeasuredVenue, median, metric, slowTablet } from './browser.ts'

const rounds = 5

/** A page that is opened on a device that has none of its files yet. */
interface Start {
  address: string
  /** What people came for. */
  wanted: string
  /** What the device remembers. */
  device?: BrowserContextOptions
  venue?: MeasuredVenue
}

interface ColdStart {
  /** Milliseconds until what people came for can be used. */
  time: number
  /** What the page's own thread worked of it, whatever else the machine did. */
  thread: number
  /** What had come over the wire by then, in kB. */
  size: number
}

/** Opens the pages in turn, so that a bad moment of the machine falls on all of them alike. */
export async function coldStarts<Name extends string>(
  browser: Browser,
  starts: Record<Name, Start>,
): Promise<Record<Name, ColdStart>> {
  const names = Object.keys(starts) as Name[]
  const visits = names.map((): ColdStart[] => [])
  for (let round = 0; round < rounds; round++) {
    for (const [place, name] of names.entries()) {
      visits[place]?.push(await visit(browser, starts[name]))
    }
  }
  const middle = (of: ColdStart[] = []) => ({
    time: median(of.map(({ time }) => time)),
    thread: median(of.map(({ thread }) => thread)),
    size: median(of.map(({ size }) => size)),
  })
  const results = names.map((name, place) => [name, middle(visits[place])])
  return Object.fromEntries(results) as Record<Name, ColdStart>
}

async function visit(browser: Browser, { address, wanted, device, venue }: Start) {
  const { page, devtools } = await slowTablet(browser, device)
  await venue?.serve(page)
  let received = 0
  await devtools.send('Network.enable')
  devtools.on('Network.dataReceived', ({ encodedDataLength }) => {
    received += encodedDataLength
  })
  await page.goto(address, { waitUntil: 'commit' })
  const usable = await page.waitForFunction((selector) => {
    const control = document.querySelector(selector)
    const isThere = control && control.getBoundingClientRect().height > 0
    return isThere && !control.matches(':disabled') ? performance.now() : false
  }, wanted)
  const size = received / 1000
  const thread = (await metric(devtools, 'TaskDuration')) * 1000
  const time = (await usable.jsonValue()) || 0
  await page.context().close()
  return { time, thread, size }
}

/**
 * A start of somebody whom the device remembers, in a venue of their own: the application's files
 * come anew, as after each of its updates.
 */
export async function signedIn(
  browser: Browser,
  appUrl: string,
  { person, path, wanted }: { person: string; path: string; wanted: string },
): Promise<Start> {
  const venue = new MeasuredVenue(appUrl)
  const { page } = await slowTablet(browser)
  await venue.open(page, person, path)
  await page.locator(wanted).first().waitFor()
  const device = { storageState: await page.context().storageState({ indexedDB: true }) }
  await page.context().close()
  return { address: appUrl + path, wanted, device, venue }
}
