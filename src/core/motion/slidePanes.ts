import { copyPanes } from './copyPanes'
import './tabSlide.css'

export type SlideDirection = 'prev' | 'next'

const slide = { duration: 250, easing: 'cubic-bezier(0.2, 0, 0, 1)' }

/** How long copies stay after the slide: a busy device may start it late. */
const settling = 120

/**
 * Slides the open panes of a screen out and those that replace them in. It is called before the
 * screen changes, and leaves copies of the old panes to slide away. Returns a function that ends
 * it early, or nothing when there is nothing to slide.
 */
export function slidePanes(screen: HTMLElement, direction: SlideDirection, onEnd: () => void) {
  const oldPanes = openPanes(screen)
  const stage = stageOf(oldPanes)
  if (!stage?.offsetWidth) return undefined

  const distance = direction === 'next' ? stage.offsetWidth : -stage.offsetWidth
  const moves: Animation[] = []
  const ghost = copyPanes(stage, oldPanes)
  if (ghost) {
    const away = { transform: `translateX(${-distance}px)` }
    moves.push(ghost.animate([{ transform: 'none' }, away], { ...slide, fill: 'forwards' }))
  }
  document.documentElement.classList.add('tab-anim')

  const nextFrame = requestAnimationFrame(() => {
    const aside = { transform: `translateX(${distance}px)` }
    for (const pane of openPanes(screen)) {
      moves.push(pane.animate([aside, { transform: 'none' }], slide))
    }
  })
  const end = setTimeout(finish, slide.duration + settling)

  function stop() {
    clearTimeout(end)
    cancelAnimationFrame(nextFrame)
    for (const move of moves) move.cancel()
    ghost?.remove()
    document.documentElement.classList.remove('tab-anim')
  }

  function finish() {
    stop()
    onEnd()
  }

  return stop
}

/** The panes on show, without those that stand inside another or belong to a running slide. */
function openPanes(screen: HTMLElement): HTMLElement[] {
  return [...screen.querySelectorAll<HTMLElement>('.tab-pane')].filter((pane) => {
    const outer = pane.parentElement?.closest('.tab-pane')
    const nested = outer && outer !== screen && screen.contains(outer)
    return pane.checkVisibility() && !nested && !pane.closest('.tab-ghost')
  })
}

/** The nearest element around all of the panes. */
function stageOf(panes: HTMLElement[]): HTMLElement | null {
  let stage = panes[0]?.parentElement ?? null
  while (stage && !panes.every((pane) => stage?.contains(pane))) stage = stage.parentElement
  return stage
}
