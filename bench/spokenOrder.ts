import type { Browser, Page } from 'playwright'
import { MeasuredVenue, median, slowTablet } from './browser.ts'

const rounds = 9
const order =
  'poproszę dwa rosoły bez makaronu i żurek trzy schabowe z frytkami i mizerią jedną margheritę ' +
  'bez bazylii dwie lemoniady malinowe piwo pszeniczne wodę gazowaną sernik krakowski cztery ' +
  'espresso i cappuccino'

/** From the last word of a long order to its dishes and questions on screen, in ms. */
export async function spokenOrder(browser: Browser, appUrl: string): Promise<number> {
  const venue = new MeasuredVenue(appUrl)
  const { page } = await slowTablet(browser)
  // Has to come before the page is opened, so that the application's own scripts already find the
  // replacement.
  await page.addInitScript(installListener)
  await venue.simulate('/big-venue', { tables: 1, tickets: 0, dishes: 400 })
  await venue.open(page, 'waiter', '/waiter')
  await page.getByRole('button', { name: /^1 ?Wolny/ }).click()
  const times: number[] = []
  for (let round = 0; round < rounds; round++) {
    await page.getByRole('button', { name: 'Powiedz zamówienie' }).click()
    // `said` is lost if nobody listens yet, and the round would then never end.
    await page.waitForTimeout(1000)
    times.push(await timeToRows(page))
    await page.getByRole('button', { name: 'Słucham…' }).click()
    await page.locator('.quick-order__clear').click()
  }
  await page.context().close()
  return median(times)
}

/** A recogniser in the place of the browser's, which hears what the page is told to say. */
function installListener() {
  class Listener extends EventTarget {
    start() {
      addEventListener(
        'said',
        ({ detail }: CustomEventInit<string>) => {
          // Mimics the browser's result: a list of alternatives that also carries `isFinal`, so
          // the words count as finished at once.
          const heard = Object.assign([{ transcript: detail, confidence: 0.9 }], { isFinal: true })
          this.dispatchEvent(
            Object.assign(new Event('result'), { resultIndex: 0, results: [heard] }),
          )
        },
        { once: true },
      )
    }
    stop() {
      // `end` comes in a later task, so a caller can finish its own work after `stop()` first.
      setTimeout(() => this.dispatchEvent(new Event('end')))
    }
    abort() {
      this.stop()
    }
  }
  Object.assign(globalThis, { SpeechRecognition: Listener, webkitSpeechRecognition: Listener })
}

function timeToRows(page: Page): Promise<number> {
  return page.evaluate(
    (words) =>
      new Promise<number>((resolve) => {
        const rows = () => document.querySelectorAll('.draft-line, .quick-row').length
        // Counted before the words are sent, because `dispatchEvent` runs its listeners at once
        // and rows could already be there when it returns.
        const before = rows()
        const from = performance.now()
        dispatchEvent(new CustomEvent('said', { detail: words }))
        const look = () => {
          // Looks once per frame until the count differs. Then one more frame and a task pass, so
          // that the rows have been painted when the clock stops.
          if (rows() === before) requestAnimationFrame(look)
          else requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - from)))
        }
        look()
      }),
    order,
  )
}
