import { prefersReducedMotion } from './reducedMotion'

/**
 * Brings a place of a long page to the top of the screen. Rows that are drawn on the way may be
 * taller than the room that was kept for them, so it looks again once the page is still.
 */
export async function scrollToPlace(place: Element) {
  place.scrollIntoView({ behavior: prefersReducedMotion() ? 'instant' : 'smooth' })
  await pageStill()
  place.scrollIntoView({ behavior: 'instant' })
}

async function pageStill() {
  let before: number
  do {
    before = scrollY
    await new Promise((wait) => setTimeout(wait, 100))
  } while (scrollY !== before)
}
