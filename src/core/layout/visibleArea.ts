import { isNative } from '../api/device'
import { pageZoom } from '../look/pageZoom'
import type { FloatingArea } from './floatingArea'

/** The part of the page in sight: less than the window while a keyboard covers it. */
export function visibleArea(): Omit<FloatingArea, 'insets'> {
  const zoom = pageZoom()
  const { width, height, offsetLeft, offsetTop } = visualViewport ?? {
    width: innerWidth,
    height: innerHeight,
    offsetLeft: 0,
    offsetTop: 0,
  }
  const swipedFromEdge = isNative() || matchMedia('(pointer: coarse)').matches
  return {
    left: offsetLeft / zoom,
    top: offsetTop / zoom,
    width: width / zoom,
    height: height / zoom,
    sideMargin: swipedFromEdge ? 32 / zoom : 4,
  }
}
