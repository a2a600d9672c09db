import { prefersReducedMotion } from './reducedMotion'
import { pageZoom } from '../look/pageZoom'
import { withdraw } from './withdraw'

const skeleton = '.v-skeleton-loader'
const ghostLasts = 500

/** Lets a placeholder fade over the content that takes its place, instead of vanishing. */
export function fadeSkeletons() {
  if (prefersReducedMotion()) return
  new MutationObserver(fadeReplaced).observe(document.body, { childList: true, subtree: true })
}

function fadeReplaced(changes: MutationRecord[]) {
  const gone = changes.filter(({ removedNodes }) => findSkeleton(removedNodes))
  const first = gone[0] && findSkeleton(gone[0].removedNodes)
  if (!first) return
  const parents = new Set(gone.map(({ target }) => target))
  const fresh = changes
    .filter(({ target }) => parents.has(target))
    .flatMap(({ addedNodes }) => [...addedNodes])
    .filter((node) => node instanceof Element)
  // In the frame that shows them, when all that comes with them is there: measured at once, a first
  // screen would be laid out twice.
  requestAnimationFrame(() => {
    const box = visibleBox(fresh)
    if (box) layGhost(first, box)
  })
}

function findSkeleton(nodes: NodeList): Element | undefined {
  for (const node of nodes) {
    // One that was only moved is still there, and a ghost itself leaves none.
    if (!(node instanceof Element) || node.isConnected || node.matches('.skeleton-ghost')) continue
    const found = node.matches(skeleton) ? node : node.querySelector(skeleton)
    if (found) return found
  }
  return undefined
}

/** What the elements cover together of the window. */
function visibleBox(elements: Element[]): DOMRect | null {
  const boxes = elements
    .map((element) => element.getBoundingClientRect())
    .filter(({ width, height }) => width > 0 && height > 0)
  const left = Math.min(...boxes.map((box) => box.left))
  const right = Math.max(...boxes.map((box) => box.right))
  const top = Math.max(0, Math.min(...boxes.map((box) => box.top)))
  const bottom = Math.min(window.innerHeight, Math.max(...boxes.map((box) => box.bottom)))
  return boxes.length && bottom > top ? new DOMRect(left, top, right - left, bottom - top) : null
}

function layGhost(original: Element, { left, top, width, height }: DOMRect) {
  const ghost = original.cloneNode(true) as HTMLElement
  const zoom = pageZoom()
  ghost.classList.add('skeleton-ghost')
  withdraw(ghost)
  Object.assign(ghost.style, {
    left: `${left / zoom}px`,
    top: `${top / zoom}px`,
    width: `${width / zoom}px`,
    height: `${height / zoom}px`,
  })
  document.body.append(ghost)
  const fade = ghost.animate([{ opacity: 1 }, { opacity: 0 }], {
    duration: 150,
    easing: 'cubic-bezier(0.2, 0, 0, 1)',
    fill: 'forwards',
  })
  fade.addEventListener('finish', () => ghost.remove())
  setTimeout(() => ghost.remove(), ghostLasts)
}
