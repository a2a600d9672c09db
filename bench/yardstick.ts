import type { Browser } from 'playwright'
import { median, metric, slowTablet } from './browser.ts'

const rounds = 9

/** How long the same piece of work takes on this machine at this moment, in ms. */
interface Yardstick {
  /** By the clock, as people wait. */
  wait: number
  /** Of the page's thread alone, whatever else the machine does. */
  thread: number
}

/**
 * A fixed piece of script, layout and painting on an empty page. Times mean little by themselves:
 * the same code takes twice as long on the next machine, and so does this.
 */
export async function yardstick(browser: Browser): Promise<Yardstick> {
  const { page, devtools } = await slowTablet(browser)
  const waits: number[] = []
  const threads: number[] = []
  for (let round = 0; round < rounds; round++) {
    const before = await metric(devtools, 'TaskDuration')
    waits.push(await page.evaluate(fixedWork))
    threads.push(((await metric(devtools, 'TaskDuration')) - before) * 1000)
  }
  await page.context().close()
  return { wait: median(waits), thread: median(threads) }
}

/** Runs in the page, so it can lean on nothing outside itself. */
async function fixedWork(): Promise<number> {
  const begun = performance.now()
  const dishes = Array.from({ length: 4000 }, (_, at) => ({ name: `dish ${(at * 7919) % 4001}` }))
  const menu = JSON.parse(JSON.stringify(dishes)) as typeof dishes
  menu.sort((one, other) => (one.name < other.name ? -1 : 1))

  const list = document.createElement('div')
  list.style.cssText = 'display: grid; grid-template-columns: repeat(8, 1fr); gap: 4px'
  for (const { name } of menu.slice(0, 800)) {
    const card = document.createElement('p')
    card.textContent = name
    card.style.cssText = 'border-radius: 8px; box-shadow: 0 2px 6px #0006; padding: 4px'
    list.append(card)
  }
  document.body.replaceChildren(list)
  for (const width of [900, 700, 1000]) {
    list.style.width = `${width}px`
    list.getBoundingClientRect()
  }
  // The frame that holds it all is on screen when the next task runs.
  await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
  return performance.now() - begun
}
