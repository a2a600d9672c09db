import { withdraw } from './withdraw'

/** Copies of the panes that stay where these are now, over the part of the stage in sight. */
export function copyPanes(stage: HTMLElement, panes: HTMLElement[]): HTMLElement | null {
  const box = stage.getBoundingClientRect()
  const left = Math.max(0, box.left)
  const top = Math.max(0, box.top)
  const width = Math.min(innerWidth, box.right) - left
  const height = Math.min(innerHeight, box.bottom) - top
  if (width <= 0 || height <= 0) return null

  // Positions are measured on the screen and written in the px of the zoomed stage. Browsers that
  // don't tell the zoom measure in those as well.
  const zoom = stage.currentCSSZoom ?? 1
  const px = (length: number) => `${length / zoom}px`

  const ghost = document.createElement('div')
  ghost.className = 'tab-ghost'
  withdraw(ghost)
  Object.assign(ghost.style, { left: '0', top: '0', width: px(width), height: px(height) })
  for (const pane of panes) {
    const copy = pane.cloneNode(true) as HTMLElement
    const place = pane.getBoundingClientRect()
    copy.style.cssText += `;
      position: absolute !important; margin: 0 !important; box-sizing: border-box;
      left: ${px(place.left - left)}; top: ${px(place.top - top)};
      width: ${px(place.width)}; height: ${px(place.height)}`
    ghost.append(copy)
  }
  stage.append(ghost)
  // A blurred or moved surface around the stage is what "fixed" then counts from.
  const origin = ghost.getBoundingClientRect()
  Object.assign(ghost.style, { left: px(left - origin.left), top: px(top - origin.top) })
  return ghost
}
