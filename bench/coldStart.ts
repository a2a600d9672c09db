import type { Browser, BrowserContextOptions } from 'playwright'
import { MeasuredVenue, median, slowTablet } from './browser.ts'

const visits = 7

export interface ColdStart {
  /** Milliseconds until what people came for can be used. */
  time: number
  /** What had come over the wire by then, in kB. */
  size: number
}

/** Opens an address on new devices, and waits each time until the first of these can be used. */
export async function coldStart(
  browser: Browser,
  address: string,
  wanted = 'input',
  device: BrowserContextOptions = {},
  prepare?: MeasuredVenue,
): Promise<ColdStart> {
  const times: number[] = []
  const sizes: number[] = []
  for (let visit = 0; visit < visits; visit++) {
    const { page, devtools } = await slowTablet(browser, device)
    await prepare?.serve(page)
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
    times.push((await usable.jsonValue()) || 0)
    sizes.push(received / 1000)
    await page.context().close()
  }
  return { time: median(times), size: median(sizes) }
}

/**
 * The same for somebody whom the device remembers, in a venue of their own: the application's files
 * come anew, as after each of its updates.
 */
export async function signedInStart(
  browser: Browser,
  appUrl: string,
  { person, path, wanted }: { person: string; path: string; wanted: string },
): Promise<ColdStart> {
  const venue = new MeasuredVenue(appUrl)
  const { page } = await slowTablet(browser)
  await venue.open(page, person, path)
  await page.locator(wanted).first().waitFor()
  const storageState = await page.context().storageState({ indexedDB: true })
  await page.context().close()
  return coldStart(browser, appUrl + path, wanted, { storageState }, venue)
}
