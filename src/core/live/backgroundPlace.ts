import { newIdempotencyKey } from '../api/idempotency'

const places = 3
let hasPlace = false

/**
 * Whether this tab may keep its stream while nobody looks at it. Most servers give a browser six
 * connections for all its tabs: one stream in each, and the seventh tab would stop the work in all of
 * them. A few are enough to hear the guests' calls.
 */
export async function keepsBackgroundPlace(): Promise<boolean> {
  if (hasPlace) return true
  if (!navigator.locks) hasPlace = await isAmongFirst()
  else for (let place = 1; place <= places && !hasPlace; place++) hasPlace = await take(place)
  return hasPlace
}

/** Held until the tab is closed. */
function take(place: number): Promise<boolean> {
  return new Promise((resolve) => {
    navigator.locks
      .request(`live-stream-${place}`, { ifAvailable: true }, (lock) => {
        resolve(lock !== null)
        return lock && new Promise(() => undefined)
      })
      .catch(() => resolve(true))
  })
}

interface TabWord {
  tab: string
  keeps: boolean
  isAnswer: boolean
}

/** By then every other tab has answered (ms). */
const answerTime = 500
const tab = newIdempotencyKey()
/** The tabs that keep a place, or ask for one just now and go first. */
const ahead = new Set<string>()
let talk: BroadcastChannel | undefined
let asking = false

/**
 * Pages served over plain http in a venue's own network get no locks: there the tabs ask each other.
 * A browser that opens all its tabs anew lets them ask at the same moment.
 */
async function isAmongFirst(): Promise<boolean> {
  if (typeof BroadcastChannel === 'undefined') return true
  talk ??= listenToTabs()
  ahead.clear()
  asking = true
  say(false)
  await new Promise((resolve) => setTimeout(resolve, answerTime))
  asking = false
  return ahead.size < places
}

function say(isAnswer: boolean) {
  talk?.postMessage({ tab, keeps: hasPlace, isAnswer } satisfies TabWord)
}

function listenToTabs(): BroadcastChannel {
  const channel = new BroadcastChannel('live-streams')
  channel.addEventListener('message', ({ data }: MessageEvent<TabWord>) => {
    if (data.keeps || data.tab < tab) ahead.add(data.tab)
    if (!data.isAnswer && (hasPlace || asking)) say(true)
  })
  return channel
}
