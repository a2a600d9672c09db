import type { Router } from 'vue-router'
import { takeNavigationMarks } from './navigationMarks'

/** Pages slide aside, cross-fade on a jump, or lie over each other as people know it from iOS. */
type PageStyle = 'slide' | 'fade' | 'parallax'

/** The way from one page to the next, for the pages' own animations. */
export interface PageMove {
  style: PageStyle
  back: boolean
  /** How far down the next page opens. */
  scroll: number
  startedAt: number
}

let move: PageMove | undefined

export function currentMove(): PageMove | undefined {
  return move
}

/** Decides before every navigation how the pages will change places. */
export function installPageTransitions(router: Router) {
  // The browser would scroll the old page before its place is noted.
  history.scrollRestoration = 'manual'

  const scrolls = new Map<number, number>()
  const styles = new Map<number, PageStyle>()
  /** Every history entry has a number that grows along the way. */
  const shownPosition = () => Number(router.options.history.state['position'] ?? 0)
  let position = shownPosition()

  router.beforeEach((_to, from) => {
    // A move through the history already shows its target's number, any other still the old one.
    const next = shownPosition()
    const marks = takeNavigationMarks()
    // The first page simply appears.
    if (!from.matched.length) return

    const back = next < position
    scrolls.set(position, pageScroll())
    const entered = marks.fade ? 'fade' : onAppleDevice() ? 'parallax' : 'slide'
    move = {
      style: back ? (styles.get(position) ?? 'slide') : entered,
      back: back || marks.back,
      scroll: back ? (scrolls.get(next) ?? 0) : 0,
      startedAt: performance.now(),
    }
    const { dataset } = document.documentElement
    dataset['pageDir'] = move.back ? 'back' : 'fwd'
    dataset['pageStyle'] = move.style
  })

  router.afterEach((_to, _from, failure) => {
    if (failure) return
    position = shownPosition()
    if (move) styles.set(position, move.style)
  })
}

/** While a dialog is open the control kit holds the page still and remembers its place. */
function pageScroll(): number {
  const held = document.documentElement.style.getPropertyValue('--v-body-scroll-y')
  return held ? -Number.parseFloat(held) : window.scrollY
}

function onAppleDevice(): boolean {
  const { userAgent, platform, maxTouchPoints } = navigator
  return /iPhone|iPad|iPod/.test(userAgent) || (platform === 'MacIntel' && maxTouchPoints > 1)
}
