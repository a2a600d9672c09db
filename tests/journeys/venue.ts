import { randomUUID } from 'node:crypto'
import {
  chromium,
  type Browser,
  type BrowserContext,
  type BrowserContextOptions,
  type Locator,
  type Page,
} from 'playwright'
import { afterAll, beforeAll, expect, inject } from 'vitest'
import type { SessionHistory } from '../../src/history/records.ts'
import { chromiumOptions } from '../setup/chromium.ts'

let browser: Browser

/** What the page's own headers kept a browser from doing: nothing, if they fit the application. */
const forbidden: string[] = []

/** Starts the browser that a journey's people use. */
export function useBrowser() {
  beforeAll(async () => {
    browser = await chromium.launch(chromiumOptions)
  })
  afterAll(async () => {
    await browser.close()
    expect(forbidden).toEqual([])
  })
}

const phone: BrowserContextOptions = { viewport: { width: 360, height: 740 }, hasTouch: true }
const tablet: BrowserContextOptions = { viewport: { width: 1024, height: 768 }, hasTouch: true }

/** A venue of its own, where people meet for one journey. */
export class JourneyVenue {
  private readonly base = `/_s/${randomUUID()}`
  /** For what people have done before a journey begins. */
  readonly api = `${this.base}/api/v1`

  constructor(private readonly appUrl = inject('appUrl')) {}

  /** What a device needs before it opens its first page. */
  protected prepareDevice(_context: BrowserContext): Promise<void> {
    return Promise.resolve()
  }

  /** Opens the application on a new device, with nobody signed in. */
  async newDevice(device: 'phone' | 'tablet' = 'tablet'): Promise<Page> {
    const options = device === 'phone' ? phone : tablet
    const context = await browser.newContext({
      ...options,
      baseURL: this.appUrl,
      locale: 'pl-PL',
      timezoneId: 'Europe/Warsaw',
      // Without a graphics card, each board that blinks would keep a processor busy.
      reducedMotion: 'reduce',
    })
    await context.route('**/config.js', (route) =>
      route.fulfill({
        contentType: 'text/javascript',
        body: `window.runtimeConfig = { apiBase: ${JSON.stringify(this.base)} }`,
      }),
    )
    context.on('console', (message) => {
      if (message.text().includes('Content Security Policy')) forbidden.push(message.text())
    })
    // Sooner than the test gives up, so that a failure names what was waited for.
    context.setDefaultTimeout(30_000)
    await this.prepareDevice(context)
    const page = await context.newPage()
    await page.goto('/')
    return page
  }

  /** Opens the application and signs somebody in, as people do it. */
  async signIn(person: string, device?: 'phone' | 'tablet'): Promise<Page> {
    const page = await this.newDevice(device)
    await fillSignIn(page, person)
    return page
  }

  /** What guests, devices and the network do. */
  async simulate<Result = unknown>(path: string, body: object = {}): Promise<Result> {
    const reply = await fetch(`${this.appUrl}${this.base}/sim${path}`, {
      method: 'POST',
      body: JSON.stringify(body),
    })
    if (!reply.ok) throw new Error(`${path}: ${await reply.text()}`)
    return (await reply.json()) as Result
  }

  /** What the platform wrote down of a table's evening, read by whoever is signed in on the page. */
  async booksOf(table: string, page: Page) {
    const reply = await page.request.get(`${this.api}/sessions/history`)
    const { sessions, events } = ((await reply.json()) as { data: SessionHistory }).data
    const parties = sessions.filter(
      ({ label, cancelledReservation }) => label === table && !cancelledReservation,
    )
    const receipts = await this.simulate<{ total: number }[]>('/printer/receipts')
    return {
      parties: parties.length,
      history: events
        .filter(({ sessionId }) => parties.some((party) => party.sessionId === sessionId))
        .map(({ actor = 'guest', type, amount, detail }) =>
          [actor, type, amount ?? detail].filter(Boolean).join(' '),
        ),
      receipts: receipts.map(({ total }) => total),
    }
  }
}

/** Taps the button of this name. */
export async function press(place: Page | Locator, name: string) {
  await place.getByRole('button', { name, exact: true }).click()
}

/** Opens a screen from the home page, by its tile. */
export async function openTile(page: Page, path: string) {
  const home = page.getByRole('button', { name: 'Ekran główny' })
  if (await home.isEnabled()) await home.click()
  await page.locator(`main a[href="${path}"]`).first().click()
}

/** Signs somebody in with the form on the page, or in this part of it. */
export async function fillSignIn(form: Page | Locator, person: string, password = 'morenta1') {
  await form.getByRole('textbox', { name: 'Adres e-mail' }).fill(`${person}@demo.pl`)
  await form.getByLabel('Hasło', { exact: true }).fill(password)
  await form.getByRole('button', { name: /^Zaloguj/ }).click()
}

/** One more person joins those who share the device. */
export async function joinDevice(page: Page, person: string) {
  await page.getByRole('button', { name: 'Menu', exact: true }).click()
  const navigation = page.getByRole('navigation')
  await navigation.getByRole('button', { name: 'Zmień użytkownika' }).click()
  // The dialog of the same name, in which the one before was added, may still be on its way out.
  await page.locator('.v-list-item', { hasText: 'Dodaj użytkownika' }).click()
  // The menu still moves the focus while it closes.
  await page.getByText('Wyloguj', { exact: true }).waitFor({ state: 'hidden' })
  await fillSignIn(page.getByRole('dialog'), person)
}
