import { fileURLToPath } from 'node:url'
import { build, preview } from 'vite'
import { slowdown, startBrowser } from './browser.ts'
import { kitchenEvent, memory, tapToLine, waiterEvent } from './evening.ts'
import { firstPage } from './signIn.ts'

const barePage = fileURLToPath(new URL('barePage', import.meta.url))
const barePageBuild = fileURLToPath(new URL('../node_modules/.cache/bare-page', import.meta.url))

/** Prints what a slow tablet makes of the built application, all from one run on one machine. */
export async function measure() {
  const bareConfig = { root: barePage, build: { outDir: barePageBuild, emptyOutDir: true } }
  await build({ ...bareConfig, logLevel: 'error' })
  const quiet = { logLevel: 'error' as const, preview: { port: 0 } }
  const bare = await preview({ ...bareConfig, ...quiet })
  const application = await preview(quiet)
  const browser = await startBrowser()
  try {
    const appUrl = addressOf(application)
    console.log(`Processor slowed ${slowdown} times`)
    const kit = await firstPage(browser, addressOf(bare))
    const signIn = await firstPage(browser, appUrl)
    print(
      'sign-in card: time',
      signIn.time,
      'ms',
      `${ratio(signIn.time, kit.time)} of the kit alone`,
    )
    print(
      'sign-in card: bytes',
      signIn.size,
      'kB',
      `${ratio(signIn.size, kit.size)} of the kit alone`,
    )
    print('live event, kitchen with 30 tickets', await kitchenEvent(browser, appUrl, 30), 'ms')
    print('live event, kitchen with 200 tickets', await kitchenEvent(browser, appUrl, 200), 'ms')
    print('live event, waiter with 60 tables', await waiterEvent(browser, appUrl), 'ms')
    print('tap to shown line, 400 dishes', await tapToLine(browser, appUrl), 'ms')
    const [early, late] = await memory(browser, appUrl)
    print('memory after 500 live events', early, 'MB')
    print('memory after 5,000 live events', late, 'MB')
  } finally {
    await browser.close()
    await Promise.all([bare.close(), application.close()])
  }
}

function addressOf(server: Awaited<ReturnType<typeof preview>>): string {
  return (server.resolvedUrls?.local[0] ?? '').replace(/\/$/, '')
}

function ratio(value: number, reference: number): string {
  return `${(value / reference).toFixed(2)} times that`
}

function print(what: string, value: number, unit: string, remark = '') {
  console.log(
    `${what.padEnd(40)}${value.toFixed(value < 10 ? 1 : 0).padStart(7)} ${unit}  ${remark}`,
  )
}
