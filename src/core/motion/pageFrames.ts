/*
 * Works out the keyframes and duration for the page that leaves and the one that enters. Less
 * movement, when asked for, goes before any style; then come fade, slide and, as the remaining
 * case, parallax. Both sides of a style take opposite signs from `back`, so that the pages travel
 * the same way.
 */
import { prefersReducedMotion } from './reducedMotion'
import type { PageMove } from './pageMove'
import { pageZoom } from '../look/pageZoom'

export interface PageAnimation {
  frames: Keyframe[]
  /** Milliseconds. */
  duration: number
}

const fadeIn: PageAnimation = { frames: [{ opacity: 0 }, { opacity: 1 }], duration: 210 }
const fadeOut: PageAnimation = { frames: [{ opacity: 1 }, { opacity: 0 }], duration: 90 }
const calm = { duration: 120 }

export function leaveAnimation({ style, back }: PageMove): PageAnimation {
  const towards = back ? 1 : -1
  if (prefersReducedMotion()) return { ...fadeOut, ...calm }
  if (style === 'fade') return fadeOut
  if (style === 'slide') {
    const frames = [
      { ...shifted(0), opacity: 1 },
      { ...shifted(towards * slideWay()), opacity: 0 },
    ]
    return { frames, duration: 300 }
  }
  // Only what the page above has not covered yet stays visible.
  const uncovered = back ? 'inset(0% 0% 0% 70%)' : 'inset(0% 70% 0% 0%)'
  // The clipped edge follows the edge of the entering page. Forward in a window 1000 wide at zoom
  // 1, the page ends at -300 with its left 300 visible, so that edge runs from 1000 to 0, just as
  // the entering page does. This needs equal durations, 350 on both sides.
  const frames = [
    { ...shifted(0), opacity: 1, clipPath: 'inset(0% 0% 0% 0%)' },
    { ...shifted(towards * 0.3 * parallaxWay()), opacity: 0.6, clipPath: uncovered },
  ]
  return { frames, duration: 350 }
}

export function enterAnimation({ style, back }: PageMove): PageAnimation {
  const from = back ? -1 : 1
  if (prefersReducedMotion()) return { ...fadeIn, ...calm }
  if (style === 'fade') return fadeIn
  if (style === 'slide') {
    const frames = [
      { ...shifted(from * slideWay()), opacity: 0 },
      { ...shifted(0), opacity: 1 },
    ]
    return { frames, duration: 300 }
  }
  return { frames: [shifted(from * parallaxWay()), shifted(0)], duration: 350 }
}

function shifted(pixels: number): Keyframe {
  return { transform: `translateX(${pixels}px)` }
}

function slideWay(): number {
  // 15% of the window, kept within 48 and 160: 400 gives 60, 200 gives 48, and 2000 gives 160.
  return Math.min(160, Math.max(48, Math.round(window.innerWidth * 0.15)))
}

function parallaxWay(): number {
  return window.innerWidth / pageZoom()
}
