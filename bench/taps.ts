import type { Locator, Page } from 'playwright'
import { median } from './browser.ts'

const rounds = 7

interface Tap {
  /** Each round taps the next of them. */
  targets: Locator
  /** The tap changes how many elements match this. */
  changed: string
  /** Brings the screen back to where the next tap is the same again. */
  after?: () => Promise<void>
}

/** From the finger to the frame that shows what came of it, in ms: the middle one of several taps. */
export async function tapTime(page: Page, { targets, changed, after }: Tap): Promise<number> {
  await targets.first().waitFor()
  await page.waitForTimeout(1000)
  const times: number[] = []
  for (let round = 0; round < rounds; round++) {
    const target = after ? targets.first() : targets.nth(round)
    await target.scrollIntoViewIfNeeded()
    const shown = page.evaluate(untilChanged, { changed, by: 'click' })
    await page.waitForTimeout(500)
    await target.click()
    times.push(await shown)
    await after?.()
  }
  return median(times)
}

/**
 * From the finger's event to the frame in which other elements match `changed`. Runs in the page, so
 * it can lean on nothing outside itself.
 */
export function untilChanged({ changed, by }: { changed: string; by: string }): Promise<number> {
  return new Promise((resolve) => {
    const matches = () => [...document.querySelectorAll(changed)]
    const before = matches()
    const isChanged = () => {
      const now = matches()
      return now.length !== before.length || now.some((one) => !before.includes(one))
    }
    const begin = ({ timeStamp }: Event) => {
      const look = () => {
        if (!isChanged()) requestAnimationFrame(look)
        // The frame that holds the change is on screen when the next task runs.
        else setTimeout(() => resolve(performance.now() - timeStamp))
      }
      requestAnimationFrame(look)
    }
    addEventListener(by, begin, { once: true, capture: true })
  })
}
