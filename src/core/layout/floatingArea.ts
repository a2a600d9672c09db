export interface Point {
  x: number
  y: number
}

export interface Size {
  width: number
  height: number
}

/** Where a floating widget may stand: the visible part of the page and what must stay free. */
export interface FloatingArea extends Size {
  left: number
  top: number
  /** Kept free at both sides while there is room: phones take a swipe from the edge for "back". */
  sideMargin: number
  insets: { top: number; bottom: number }
}

const edgeMargin = 4
const cornerDistance = 12

/** The nearest place at which the whole widget is in sight. */
export function keepInside(area: FloatingArea, widget: Size, { x, y }: Point): Point {
  const hasRoom = area.width >= widget.width + 2 * area.sideMargin
  const side = hasRoom ? area.sideMargin : edgeMargin
  const left = area.left + side
  const top = area.top + edgeMargin + area.insets.top
  const right = area.left + area.width - widget.width - side
  const bottom = area.top + area.height - widget.height - edgeMargin - area.insets.bottom
  return { x: between(left, x, right), y: between(top, y, bottom) }
}

/** Where a widget stands that nobody has moved yet: at the right, in the middle or at the bottom. */
export function startingPoint(area: FloatingArea, widget: Size, start?: 'middle'): Point {
  const free = area.height - widget.height
  return {
    x: area.left + area.width - widget.width - cornerDistance,
    y: area.top + (start === 'middle' ? free / 2 : free - cornerDistance - area.insets.bottom),
  }
}

function between(low: number, value: number, high: number): number {
  return Math.min(Math.max(value, low), Math.max(high, low))
}
