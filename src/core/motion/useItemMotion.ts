import { onMounted, onScopeDispose, onUpdated } from 'vue'
import { onWindowEvent } from '../onWindowEvent'
import { scrolledForRows } from './useKeptRows'
import { prefersReducedMotion } from './reducedMotion'
import { useSettlingRows } from './useSettlingRows'
import { withdraw } from './withdraw'

interface Place {
  left: number
  top: number
  width: number
  height: number
}

/** An item on its way to its place, and how far from it the way began. */
interface Travel {
  x: number
  y: number
  motion: Animation
}

const calm = 'cubic-bezier(0.2, 0, 0, 1)'
const hasty = 'cubic-bezier(0.3, 0, 0.8, 0.15)'

/**
 * Lets the items of a component's list slide in and out and glide to their new places. Only transform
 * and opacity move: a list that grew step by step would have the whole page laid out and painted in
 * every frame, which is more than an old tablet can do on a full evening.
 */
export function useItemMotion(list: () => HTMLElement | null) {
  /** Where the items in sight stand; not known before the list is on the screen. */
  let places: Map<HTMLElement, Place> | undefined
  let known = new Set<Element>()
  let height: number | undefined
  let scrolled = 0
  const travels = new WeakMap<HTMLElement, Travel>()
  const leaving = new Set<Element>()
  const settle = useSettlingRows(list)

  function notePlaces() {
    const element = list()
    if (!element) return
    known = new Set(element.children)
    // To measure a list that only rests out of sight would have it laid out for nobody.
    if (!element.checkVisibility()) {
      places = new Map()
      return
    }
    height = element.offsetHeight
    scrolled = scrolledForRows()
    places = placesInSight(element, leaving)
  }

  // Whatever else changes the items' places changes the list's height too.
  const resizes = new ResizeObserver(() => {
    if (list()?.offsetHeight !== height) notePlaces()
  })
  onMounted(() => {
    const element = list()
    if (element) resizes.observe(element)
  })
  onScopeDispose(() => resizes.disconnect())
  onWindowEvent('scrollend', notePlaces, { capture: true })

  /** Asked for, so that the page's layout is worked out once in a frame and not twice. */
  let frame = 0
  onUpdated(() => {
    frame ||= requestAnimationFrame(startMoving)
  })
  onScopeDispose(() => cancelAnimationFrame(frame))

  function startMoving() {
    frame = 0
    const element = list()
    if (!places || !element) return
    const [before, knownBefore, scrolledBefore] = [places, known, scrolled]
    notePlaces()
    // What goes out of sight is simply gone: its way out would be shown when the list comes back.
    if (!element.checkVisibility()) return
    // A list within a list goes along with it.
    const isOutermost = !element.parentElement?.closest('.motion-list')
    const wentUp = isOutermost ? scrolled - scrolledBefore : 0
    const isStill = prefersReducedMotion()
    /** They lie where another one lay, or nothing. */
    const strange: HTMLElement[] = []
    let hasMoved = false
    let hasLeft = false
    for (const [item, place] of places) {
      const from = before.get(item)
      if (from) {
        const [x, y] = [from.left - place.left, from.top - place.top + wentUp]
        // A place is known in whole pixels.
        if (Math.abs(x) <= 1 && Math.abs(y) <= 1) continue
        hasMoved = true
        if (!isStill) glide(item, x, y)
      } else if (!knownBefore.has(item) && !isStill) slideIn(item)
      strange.push(item)
    }
    for (const [item, place] of before) {
      if (item.isConnected) continue
      hasLeft = true
      leave(element, item, place)
    }
    if (hasMoved || hasLeft) settle(strange)
  }

  function glide(item: HTMLElement, movedX: number, movedY: number) {
    const before = travels.get(item)
    const missing = 1 - (before?.motion.effect?.getComputedTiming().progress ?? 1)
    const x = movedX + missing * (before?.x ?? 0)
    const y = movedY + missing * (before?.y ?? 0)
    before?.motion.cancel()
    travel(item, x, y, { duration: 300, easing: spring() })
  }

  function slideIn(item: HTMLElement) {
    item.animate({ opacity: [0, 1] }, { duration: 250, easing: 'ease-out' })
    travel(item, 0, -10, { duration: 250, easing: calm })
  }

  function travel(item: HTMLElement, x: number, y: number, timing: KeyframeAnimationOptions) {
    const way = { transform: [`translate(${x}px, ${y}px)`, 'none'] }
    travels.set(item, { x, y, motion: item.animate(way, timing) })
  }

  /** The component has done with the item: it comes back as a mere picture, and slides out. */
  function leave(element: HTMLElement, item: HTMLElement, { left, top, width, height }: Place) {
    Object.assign(item.style, {
      position: 'absolute',
      left: `${left}px`,
      top: `${top}px`,
      width: `${width}px`,
      height: `${height}px`,
      margin: 0,
    })
    withdraw(item)
    leaving.add(item)
    element.append(item)
    // What slides out must not make the page wider.
    element.style.overflowX = 'clip'
    slideOut(item).onfinish = () => {
      item.remove()
      leaving.delete(item)
      if (!leaving.size) element.style.overflowX = ''
    }
  }

  /** For the list's clicks: a finger that taps twice must not hit what has just come under it. */
  function guardMoving(event: Event) {
    if (frame) {
      cancelAnimationFrame(frame)
      startMoving()
    }
    for (const item of event.composedPath()) {
      const motion = travels.get(item as HTMLElement)?.motion
      if (motion?.playState === 'running') event.stopPropagation()
    }
  }

  return { guardMoving }
}

/** Items that are out of sight need not move, and a list of hundreds costs no more than a short one. */
function placesInSight(list: HTMLElement, leaving: ReadonlySet<Element>) {
  const places = new Map<HTMLElement, Place>()
  const { top: listTop, height } = list.getBoundingClientRect()
  const zoom = height / list.offsetHeight || 1
  for (const item of list.children as HTMLCollectionOf<HTMLElement>) {
    if (leaving.has(item)) continue
    const { offsetTop: top, offsetHeight: height } = item
    if (listTop + top * zoom > innerHeight) break
    if (listTop + (top + height) * zoom < 0) continue
    places.set(item, { left: item.offsetLeft, top, width: item.offsetWidth, height })
  }
  return places
}

function slideOut(item: HTMLElement) {
  if (prefersReducedMotion()) return item.animate({ opacity: [1, 0] }, 150)
  return item.animate(
    { opacity: [1, 0], transform: ['none', 'translateX(100%)'] },
    { duration: 360, easing: hasty },
  )
}

let springiness: string | undefined

/** The curve that overshoots a little, as the styles have it. */
function spring() {
  springiness ??= getComputedStyle(document.documentElement).getPropertyValue('--spring').trim()
  return springiness || calm
}
