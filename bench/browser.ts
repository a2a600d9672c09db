import { randomUUID } from 'node:crypto'
import {
  chromium,
  type Browser,
  type BrowserContextOptions,
  type CDPSession,
  type Page,
} from 'playwright'
import { chromiumOptions } from '../tests/setup/chromium.ts'

/** How much slower than this machine a venue's tablet is taken to be. */
export const slowdown = 4

export function startBrowser(): Promise<Browser> {
  return chromium.launch(chromiumOptions)
}

/**
 * A page on a slow tablet with its developer connection. Nothing was ever fetched there, and nothing
 * is known but what `device` brings along.
 */
export async function slowTablet(
  browser: Browser,
  device: BrowserContextOptions = {},
): Promise<{ page: Page; devtools: CDPSession }> {
  const context = await browser.newContext({
    ...device,
    viewport: { width: 1024, height: 768 },
    hasTouch: true,
    locale: 'pl-PL',
  })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  // Thread time, so that whatever else the machine does isn't counted.
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
  return { page, devtools }
}

/** A venue of its own on the local platform, and somebody at work in it. */
export class MeasuredVenue {
  private readonly base = `/_s/${randomUUID()}`

  constructor(private readonly appUrl: string) {}

  /** Lets the page that is opened next work in this venue. */
  serve(page: Page) {
    return page.route('**/config.js', (route) =>
      route.fulfill({
        contentType: 'text/javascript',
        body: `window.runtimeConfig = { apiBase: ${JSON.stringify(this.base)} }`,
      }),
    )
  }

  async open(page: Page, person: string, path: string) {
    await this.serve(page)
    await page.goto(this.appUrl)
    await page.getByRole('textbox', { name: 'Adres e-mail' }).fill(`${person}@demo.pl`)
    await page.getByLabel('Hasło', { exact: true }).fill('morenta1')
    await page.getByRole('button', { name: 'Zaloguj się' }).click()
    await page.waitForURL(({ pathname }) => pathname !== '/')
    await page.goto(this.appUrl + path)
  }

  async simulate(path: string, body: object = {}) {
    const reply = await fetch(`${this.appUrl}${this.base}/sim${path}`, {
      method: 'POST',
      body: JSON.stringify(body),
    })
    if (!reply.ok) throw new Error(`${path}: ${await reply.text()}`)
  }
}

export async function metric(devtools: CDPSession, name: string): Promise<number> {
  const { metrics } = await devtools.send('Performance.getMetrics')
  return metrics.find((one) => one.name === name)?.value ?? 0
}

export function median(values: number[]): number {
  return [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? NaN
}
