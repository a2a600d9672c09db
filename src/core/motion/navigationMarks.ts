/** What a tap tells the page transition of the navigation that it starts. */
const fadeRequestLasts = 1200

let backRequested = false
let fadeRequestedAt = 0

/** The next navigation is a jump: the pages cross-fade instead of sliding. */
export function markFadeNavigation() {
  fadeRequestedAt = performance.now()
}

/** The next navigation is a way back, although the history has none. */
export function markBackNavigation() {
  backRequested = true
}

/** Each mark holds for one navigation. */
export function takeNavigationMarks() {
  const now = performance.now()
  const marks = {
    back: backRequested,
    fade: fadeRequestedAt > 0 && now - fadeRequestedAt < fadeRequestLasts,
  }
  backRequested = false
  fadeRequestedAt = 0
  return marks
}
