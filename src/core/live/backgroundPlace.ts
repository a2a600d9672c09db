const places = 3
let hasPlace = false

/**
 * Whether this tab may keep its stream while nobody looks at it. Most servers give a browser six
 * connections for all its tabs: one stream in each, and the seventh tab would stop the work in all of
 * them. A few are enough to hear the guests' calls.
 */
export async function keepsBackgroundPlace(): Promise<boolean> {
  // Over plain http nobody can count them.
  if (!navigator.locks) return true
  for (let place = 1; place <= places && !hasPlace; place++) hasPlace = await take(place)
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
