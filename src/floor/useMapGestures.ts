/*
 * Turns touch, wheel and mouse events on the scroller into calls of the map's zoom and into
 * scrolling. A pinch is held by the map until the fingers let go, Control with the wheel sets the
 * zoom at once, and a mouse drag scrolls directly. Positions are divided by `outerScale`, so they
 * are in the scroller's own pixels even when the page around it is scaled.
 */
import { onMounted, onScopeDispose, type Ref } from 'vue'
import type { MapPoint, useMapZoom } from './useMapZoom'

interface MapGestureOptions {
  map: ReturnType<typeof useMapZoom>
  scroller: Readonly<Ref<HTMLElement | null>>
  zoomable: () => boolean
  /** On-screen pixels for one of the map's own. */
  outerScale: () => number
}

/** So far the mouse may tremble during a click. */
const panThreshold = 5

/** Pinching, Control with the wheel, and dragging with the mouse. */
export function useMapGestures({ map, scroller, zoomable, outerScale }: MapGestureOptions) {
  // The state at the start of the pinch. Later zooms are worked out from it and not from the
  // previous step, so errors don't add up.
  let pinch: { distance: number; zoom: number; anchor: MapPoint; point: MapPoint } | null = null
  let pan: { x: number; y: number; left: number; top: number; moved: boolean } | null = null
  let swallowClick = false

  // A position in the window as one in the visible area, measured from the scroller's top left
  // corner.
  function inScroller(clientX: number, clientY: number): MapPoint {
    const { left = 0, top = 0 } = scroller.value?.getBoundingClientRect() ?? {}
    return { x: (clientX - left) / outerScale(), y: (clientY - top) / outerScale() }
  }

  function followTouches(event: TouchEvent) {
    const [first, second] = event.touches
    // One finger, three fingers or a map that can't be zoomed end the pinch. Without a pinch this
    // does nothing, as `letGo` finds nothing held.
    if (!first || !second || event.touches.length > 2 || !zoomable()) return endPinch()
    const distance = Math.hypot(second.clientX - first.clientX, second.clientY - first.clientY)
    if (!pinch) {
      const anchor = inScroller(
        (first.clientX + second.clientX) / 2,
        (first.clientY + second.clientY) / 2,
      )
      // The distance is at least 1, as it is divided by later. `point` is the plan's place under
      // the middle of the fingers and stays under it.
      pinch = {
        distance: Math.max(1, distance),
        zoom: map.zoom.value,
        anchor,
        point: map.planPointAt(anchor),
      }
    } else {
      // Keeps the browser from scrolling or zooming the page with the same fingers.
      event.preventDefault()
      // Fingers that start 100 apart at zoom 1 and spread to 150 give 1.5.
      map.hold((pinch.zoom * distance) / pinch.distance, pinch.anchor, pinch.point)
    }
  }

  function endPinch() {
    pinch = null
    map.letGo()
  }

  function turnWheel(event: WheelEvent) {
    // The wheel without Control is left to the browser, which scrolls.
    if (!event.ctrlKey || !zoomable()) return
    event.preventDefault()
    const factor = event.deltaY < 0 ? 1.15 : 1 / 1.15
    void map.setZoom(map.zoom.value * factor, inScroller(event.clientX, event.clientY))
  }

  function press(event: PointerEvent) {
    // A drag may end without a click; the flag would then swallow the next real one.
    swallowClick = false
    const area = scroller.value
    // At zoom 1 or below, the mouse doesn't drag the map.
    const canPan = zoomable() && map.zoom.value > 1
    if (!area || !canPan || event.pointerType !== 'mouse' || event.button !== 0) return
    const { scrollLeft: left, scrollTop: top } = area
    pan = { x: event.clientX, y: event.clientY, left, top, moved: false }
  }

  function move(event: PointerEvent) {
    const area = scroller.value
    if (!pan || !area) return
    const x = (event.clientX - pan.x) / outerScale()
    const y = (event.clientY - pan.y) / outerScale()
    if (!pan.moved) {
      // Measured in the scroller's pixels: at an outer scale of 2, eight pixels on screen count as
      // 4 and are still a click.
      if (Math.hypot(x, y) < panThreshold) return
      pan.moved = true
      // Waits until the drag is certain, because a captured pointer can send its click to the
      // scroller instead of the table.
      capture(area, event.pointerId)
    }
    area.scrollTo({ left: pan.left - x, top: pan.top - y })
  }

  // Runs at pointerup, before the browser sends the click, so `catchClick` already finds the flag
  // set.
  function release() {
    swallowClick = pan?.moved ?? false
    pan = null
  }

  /** The click that ends a drag isn't meant for the table under it. */
  function catchClick(event: MouseEvent) {
    if (!swallowClick) return
    swallowClick = false
    event.stopPropagation()
    event.preventDefault()
  }

  const listening = new AbortController()
  onMounted(() => {
    const area = scroller.value
    if (!area) return
    const { signal } = listening
    area.addEventListener('touchstart', followTouches, { signal, passive: true })
    // Not passive, or `preventDefault` would have no effect; the same goes for the wheel.
    area.addEventListener('touchmove', followTouches, { signal, passive: false })
    area.addEventListener('touchend', endPinch, { signal })
    area.addEventListener('touchcancel', endPinch, { signal })
    area.addEventListener('wheel', turnWheel, { signal, passive: false })
    area.addEventListener('pointerdown', press, { signal })
    area.addEventListener('pointermove', move, { signal })
    area.addEventListener('pointerup', release, { signal })
    area.addEventListener('pointercancel', release, { signal })
    // In the capture phase, so that it comes before the handlers of the tables inside.
    area.addEventListener('click', catchClick, { signal, capture: true })
  })
  // One abort removes the listeners added above.
  onScopeDispose(() => listening.abort())
}

/** Keeps the drag going outside the map; where the pointer is gone already, there is none. */
function capture(element: HTMLElement, pointerId: number) {
  try {
    element.setPointerCapture(pointerId)
  } catch {
    // The browser took the pointer back in the meantime.
  }
}
