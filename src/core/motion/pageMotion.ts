import { holdReplies, requestsSince } from '../api/requestTracking'
import { prefersReducedMotion } from './reducedMotion'
import { currentMove, type PageMove } from './pageMove'
import { enterAnimation, leaveAnimation, type PageAnimation } from './pageFrames'
import { pageZoom } from '../look/pageZoom'
import { withdraw } from './withdraw'

/**
 * The animations of the page that leaves and of the one that enters, as hooks for the transition
 * around the routed page. Both move at the same time, without any style classes.
 */
const easing = 'cubic-bezier(0.2, 0, 0, 1)'
/** How much longer an animation may take before the page goes on without its end. */
const patience = 300
const leavingPatience = 290
const dataPatience = 700

/** Settles when the old page is gone. */
let left = Promise.resolve()
let settleLeft = () => {}
let leaving: { page: HTMLElement; top: number } | undefined

type Done = () => void

export const pageMotion = {
  onBeforeLeave(element: Element) {
    const page = element as HTMLElement
    leaving = { page, top: pinToScreen(page) }
    left = new Promise((resolve) => (settleLeft = resolve))
    page.dataset['page'] = 'leaving'
    withdraw(page)
    document.documentElement.classList.add('page-anim')
  },

  async onLeave(element: Element, done: Done) {
    const move = currentMove()
    if (!move) return done()
    // Fresh data would redraw the screen in the first, most visible frames.
    holdReplies(Promise.race([nextFrame().then(nextFrame), pause(80)]))
    await play(element as HTMLElement, leaveAnimation(move))
    done()
  },

  onAfterLeave: () => settleLeft(),
  onLeaveCancelled: () => settleLeft(),

  onBeforeEnter(element: Element) {
    const page = element as HTMLElement
    const style = currentMove()?.style
    page.dataset['page'] = 'entering'
    if (prefersReducedMotion()) return
    if (style === 'parallax') {
      const shadow = '-8px 0 24px rgba(0, 0, 0, 0.28)'
      Object.assign(page.style, { position: 'relative', zIndex: '1', boxShadow: shadow })
    }
    if (style === 'fade') Object.assign(page.style, { opacity: '0', pointerEvents: 'none' })
  },

  async onEnter(element: Element, done: Done) {
    const page = element as HTMLElement
    const move = currentMove()
    if (!move) return done()
    scrollToTarget(move)
    void findPlaceAgain(move)
    if (move.style === 'fade' && !prefersReducedMotion()) {
      await waitForData(move)
      // Somebody may have gone on to another page meanwhile.
      if (page.dataset['page'] !== 'entering') return
      page.style.removeProperty('pointer-events')
    }
    await play(page, enterAnimation(move))
    done()
  },

  onAfterEnter: settle,
  onEnterCancelled: settle,
}

function settle(element: Element) {
  const page = element as HTMLElement
  // An animation that keeps its end would hold fixed bars to the page instead of the screen.
  for (const animation of page.getAnimations()) animation.cancel()
  const own = ['opacity', 'pointer-events', 'position', 'z-index', 'box-shadow', 'clip-path']
  for (const property of own) page.style.removeProperty(property)
  delete page.dataset['page']
  document.documentElement.classList.remove('page-anim')
}

/** Fixes the page where it stands and returns its top edge on screen. */
function pinToScreen(page: HTMLElement): number {
  const before = page.getBoundingClientRect()
  const zoom = pageZoom()
  Object.assign(page.style, {
    position: 'fixed',
    top: '0',
    left: '0',
    width: `${before.width / zoom}px`,
    margin: '0',
    zIndex: '0',
  })
  const after = page.getBoundingClientRect()
  page.style.top = `${(before.top - after.top) / zoom}px`
  page.style.left = `${(before.left - after.left) / zoom}px`
  return before.top
}

function scrollToTarget({ scroll }: PageMove) {
  window.scrollTo({ top: scroll, behavior: 'instant' })
  if (!leaving?.page.isConnected) return
  const { page, top } = leaving
  const shift = (top - page.getBoundingClientRect().top) / pageZoom()
  page.style.top = `${Number.parseFloat(page.style.top) + shift}px`
}

/** A list that still loads is too short to scroll: its place is found once it is there. */
async function findPlaceAgain(move: PageMove) {
  const reached = window.scrollY
  if (Math.abs(reached - move.scroll) <= 1) return
  await dataSettled(move.startedAt, 5000)
  await nextFrame()
  const untouched = Math.abs(window.scrollY - reached) <= 1
  if (currentMove() === move && untouched) scrollToTarget(move)
}

/** A cross-fade shows the new page as soon as it has something to show, but not much later. */
async function waitForData(move: PageMove) {
  const enteredAt = performance.now()
  await Promise.race([left, pause(leavingPatience)])
  await dataSettled(move.startedAt, dataPatience - (performance.now() - enteredAt))
  if (Math.abs(window.scrollY - move.scroll) > 1) scrollToTarget(move)
}

/** Waits until no request that belongs to the new page is on its way. */
async function dataSettled(since: number, longest: number) {
  const end = performance.now() + longest
  while (requestsSince(since) && performance.now() < end) await nextFrame()
}

/** Never fails and always ends: a page must not hang between two states. */
async function play(page: HTMLElement, { frames, duration }: PageAnimation) {
  const latest = pause(duration + patience)
  try {
    const animation = page.animate(frames, { duration, easing, fill: 'both' })
    await Promise.race([animation.finished, latest])
  } catch {
    await latest
  }
}

function pause(time: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, time))
}

/** A hidden page draws no frames, but its data must not wait for ever. */
function nextFrame(): Promise<unknown> {
  return Promise.race([new Promise(requestAnimationFrame), pause(80)])
}
