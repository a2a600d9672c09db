import type { Browser } from 'playwright'
import { median, slowTablet } from './browser.ts'

const visits = 7

interface FirstPage {
  /** Milliseconds until the page's first field can be typed into. */
  time: number
  /** What had come over the wire by then, in kB. */
  size: number
}

/** Opens an address on new devices and waits each time until its first field can be used. */
export async function firstPage(browser: Browser, address: string): Promise<FirstPage> {
  const times: number[] = []
  const sizes: number[] = []
  for (let visit = 0; visit < visits; visit++) {
    const { page, devtools } = await slowTablet(browser)
    let received = 0
    await devtools.send('Network.enable')
    devtools.on('Network.dataReceived', ({ encodedDataLength }) => {
      received += encodedDataLength
    })
    await page.goto(address, { waitUntil: 'commit' })
    const field = await page.waitForFunction(() => {
      const input = document.querySelector('input')
      return input && input.offsetHeight > 0 && !input.disabled ? performance.now() : false
    })
    times.push((await field.jsonValue()) || 0)
    sizes.push(received / 1000)
    await page.context().close()
  }
  return { time: median(times), size: median(sizes) }
}
