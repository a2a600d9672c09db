/**
 * How much the stylesheet enlarges the whole page. What is measured on screen is divided by it
 * before it is written back as a position.
 */
export function pageZoom(): number {
  if (typeof document === 'undefined') return 1
  const zoom = Number(getComputedStyle(document.documentElement).zoom)
  return Number.isFinite(zoom) && zoom > 0 ? zoom : 1
}
