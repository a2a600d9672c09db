/*
 * Runs all the measurements in one go and prints them as a table. The yardstick comes first,
 * because later times are also given as multiples of it, which lets runs on different machines be
 * compared. Cold starts are set against a page with the kit alone as well. The measurements run
 * one after another, so they don't compete for the processor. The application must have been built
 * beforehand; only the bare page is built here.
 */
import { fileURLToPath } from 'node:url'
import { build, preview } from 'vite'
import { slowdown, startBrowser } from './browser.ts'
import { coldStarts, signedIn } from './coldStart.ts'
import { kitchenEvent, tapToLine, waiterEvent } from './evening.ts'
import { listEvent, listTap, liveLists, tappedLists } from './longLists.ts'
import { memory } from './memory.ts'
import { dropTime } from './schedule.ts'
import { spokenOrder } from './spokenOrder.ts'
import { yardstick } from './yardstick.ts'

const barePage = fileURLToPath(new URL('barePage', import.meta.url))
/**
 * Lies outside the bare page's root, where Vite doesn't empty a folder unasked; hence
 * `emptyOutDir` below.
 */
const barePageBuild = fileURLToPath(new URL('../node_modules/.cache/bare-page', import.meta.url))

/**
 * `wanted` is used as a selector twice: to know that the sign-in has worked, and to stop the clock
 * once the first match has a height and isn't disabled.
 */
const firstTicket = { person: 'kitchen', path: '/kitchen', wanted: '[data-kds-ready]' }
const firstTable = { person: 'waiter', path: '/waiter', wanted: '[data-table]' }

/** Prints what a slow tablet makes of the built application, all from one run on one machine. */
export async function measure() {
  const bareConfig = { root: barePage, build: { outDir: barePageBuild, emptyOutDir: true } }
  await build({ ...bareConfig, logLevel: 'error' })
  // Port 0 takes any free port, so both servers can run side by side. Without a `root`, the second
  // one serves the project in the working directory.
  const quiet = { logLevel: 'error' as const, preview: { port: 0 } }
  const bare = await preview({ ...bareConfig, ...quiet })
  const application = await preview(quiet)
  const browser = await startBrowser()
  try {
    const appUrl = addressOf(application)
    const stick = await yardstick(browser)
    console.log(`Processor slowed ${slowdown} times`)
    console.log('The yardstick: a fixed piece of script, layout and painting on an empty page')
    print('yardstick, by the clock', stick.wait, 'ms')
    print("yardstick, of the page's thread", stick.thread, 'ms')
    // With a yardstick of 200 ms, a wait of 300 ms prints as 1.50 yardsticks. Waits are divided by
    // the clock's figure and thread times by the thread's, so like is compared with like.
    const wait = (time: number) => `${(time / stick.wait).toFixed(2)} yardsticks`
    const thread = (time: number) => `${(time / stick.thread).toFixed(2)} yardsticks`

    // The sign-ins are awaited while this object is put together, so they are over before the
    // first timed visit. `kit` is taken out because the others are divided by it: 1500 ms against
    // 600 prints as 2.50 times.
    const { kit, ...starts } = await coldStarts(browser, {
      kit: { address: addressOf(bare), wanted: 'input' },
      'sign-in card': { address: appUrl, wanted: 'input' },
      "cook's first ticket": await signedIn(browser, appUrl, firstTicket),
      "waiter's first table": await signedIn(browser, appUrl, firstTable),
    })
    print('the kit alone: time', kit.time, 'ms', wait(kit.time))
    print('the kit alone: bytes', kit.size, 'kB')
    for (const [what, { time, size }] of Object.entries(starts)) {
      const times = (time / kit.time).toFixed(2)
      print(`${what}: time`, time, 'ms', `${wait(time)}, ${times} times the kit alone`)
      print(`${what}: bytes`, size, 'kB', `${(size / kit.size).toFixed(2)} times the kit alone`)
    }

    for (const tickets of [30, 200]) {
      const cost = await kitchenEvent(browser, appUrl, tickets)
      print(`live event, kitchen with ${tickets} tickets`, cost, 'ms', thread(cost))
    }
    const tableEvent = await waiterEvent(browser, appUrl)
    print('live event, waiter with 60 tables', tableEvent, 'ms', thread(tableEvent))
    for (const [what, list] of Object.entries(liveLists)) {
      const cost = await listEvent(browser, appUrl, list)
      print(`live event, ${what}`, cost, 'ms', thread(cost))
    }
    const line = await tapToLine(browser, appUrl)
    print('tap to shown line, 400 dishes', line, 'ms', wait(line))
    for (const [what, list] of Object.entries(tappedLists)) {
      const time = await listTap(browser, appUrl, list)
      print(`tap, ${what}`, time, 'ms', wait(time))
    }
    const dropped = await dropTime(browser, appUrl)
    print('dropped shift, month of 40 people', dropped, 'ms', wait(dropped))
    const spoken = await spokenOrder(browser, appUrl)
    print('30 spoken words to shown order, 400 dishes', spoken, 'ms', wait(spoken))
    // Both come from the same open pages; the later figure includes the first 500 events.
    const [early, late] = await memory(browser, appUrl)
    for (const [board, held] of Object.entries(early)) {
      print(`memory after 500 live events, ${board}`, held, 'MB')
    }
    for (const [board, held] of Object.entries(late)) {
      print(`memory after 5,000 live events, ${board}`, held, 'MB')
    }
  } finally {
    // Runs after a failure too, or the servers would keep the process alive. The browser goes
    // first, as its pages may still hold connections to them.
    await browser.close()
    await Promise.all([bare.close(), application.close()])
  }
}

function addressOf(server: Awaited<ReturnType<typeof preview>>): string {
  // The slash at the end goes because callers append paths that begin with one.
  return (server.resolvedUrls?.local[0] ?? '').replace(/\/$/, '')
}

function print(what: string, value: number, unit: string, remark = '') {
  // Values under 10 keep one decimal: 3.14 prints as 3.1, but 48.6 as 49.
  console.log(
    `${what.padEnd(52)}${value.toFixed(value < 10 ? 1 : 0).padStart(7)} ${unit}  ${remark}`,
  )
}
