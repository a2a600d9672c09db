import { requestsSince } from '../api/requestTracking'

/** After this long the rest comes in any case (ms). */
const patience = 4000

let usable: Promise<unknown> = Promise.resolve()

/**
 * The first screen after a start has the device and the network to itself: a cook's first ticket
 * waits for nothing that no cook needs to see it. Called once, by the start, with the moment at
 * which the page stands.
 *
 * Each page's files are its own and come with it. Whatever else the application will need says so
 * in one of two ways: `loadedLater` for a component's file, `afterFirstScreen` for everything else.
 */
export function beginFirstScreen(shown: Promise<unknown>) {
  const touched = new Promise((resolve) =>
    addEventListener('pointerdown', resolve, { once: true, capture: true }),
  )
  usable = Promise.race([touched, shown.then(untilDrawn)])
}

/** Runs the work as soon as the first screen can be used: at once where that was long ago. */
export async function afterFirstScreen<Result>(work: () => Result | Promise<Result>) {
  await usable
  return await work()
}

/** The page has asked for its records as it was made: once they are there, so is what it shows. */
async function untilDrawn() {
  const latest = performance.now() + patience
  do await nextFrame()
  while (requestsSince(0) && performance.now() < latest)
  await nextFrame()
}

/** A hidden page draws no frames. */
function nextFrame(): Promise<unknown> {
  const drawn = new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
  return Promise.race([drawn, new Promise((resolve) => setTimeout(resolve, 100))])
}
