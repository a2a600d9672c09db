import { computed, onMounted, onScopeDispose, ref, type Ref } from 'vue'
import { pageZoom } from '../look/pageZoom'
import { readStored, writeStored } from '../deviceStorage'
import { keepInside, startingPoint, type Point, type Size } from './floatingArea'
import { nativeSafeInsets } from './nativeSafeInsets'
import { visibleArea } from './visibleArea'

/**
 * A widget that floats over the page where its user has dragged it, always whole in sight. It gives
 * way to a narrower window or an open keyboard, and goes back once there is room again. The handle
 * that starts the drag needs `touch-action: none`.
 */
export function useFloatingPosition(
  storageKey: string,
  element: Readonly<Ref<HTMLElement | null | undefined>>,
  fallbackSize: Size,
  { start }: { start?: 'middle' } = {},
) {
  const pos = ref<Point>({ x: 0, y: 0 })
  const placed = ref(false)
  let insets = { top: 0, bottom: 0 }
  /** Where its user wants it; null until it is dragged for the first time. */
  let wanted: Point | null = null

  function widgetSize(): Size {
    const { offsetWidth = 0, offsetHeight = 0 } = element.value ?? {}
    return {
      width: offsetWidth || fallbackSize.width,
      height: offsetHeight || fallbackSize.height,
    }
  }

  function reclamp() {
    const area = { ...visibleArea(), insets }
    const widget = widgetSize()
    const { x, y } = keepInside(area, widget, wanted ?? startingPoint(area, widget, start))
    if (x !== pos.value.x || y !== pos.value.y) pos.value = { x, y }
  }

  function fitScreen() {
    insets = nativeSafeInsets()
    reclamp()
  }

  /** Follows the pointer until it is released. */
  function startDrag(press: PointerEvent) {
    const handle = press.currentTarget
    if (!(handle instanceof HTMLElement) || !element.value) return
    const box = element.value.getBoundingClientRect()
    const grab = { x: press.clientX - box.left, y: press.clientY - box.top }
    const drag = new AbortController()

    function follow({ clientX, clientY }: PointerEvent) {
      const zoom = pageZoom()
      const point = { x: (clientX - grab.x) / zoom, y: (clientY - grab.y) / zoom }
      wanted = keepInside({ ...visibleArea(), insets }, widgetSize(), point)
      pos.value = wanted
    }

    function release() {
      drag.abort()
      if (wanted) writeStored(storageKey, JSON.stringify(wanted))
    }

    handle.setPointerCapture(press.pointerId)
    handle.addEventListener('pointermove', follow, { signal: drag.signal })
    // The capture is also lost after a release and after a cancelled touch.
    handle.addEventListener('lostpointercapture', release, { signal: drag.signal })
  }

  const shown = new AbortController()
  const { signal } = shown
  const ownSize = new ResizeObserver(reclamp)
  onMounted(() => {
    wanted = storedPoint(storageKey)
    fitScreen()
    placed.value = true
    addEventListener('resize', fitScreen, { signal })
    visualViewport?.addEventListener('resize', fitScreen, { signal })
    visualViewport?.addEventListener('scroll', reclamp, { signal })
    if (element.value) ownSize.observe(element.value)
  })
  onScopeDispose(() => {
    shown.abort()
    ownSize.disconnect()
  })

  const posStyle = computed(() => ({ left: `${pos.value.x}px`, top: `${pos.value.y}px` }))
  return { pos, posStyle, placed, startDrag, reclamp }
}

function storedPoint(key: string): Point | null {
  try {
    const { x, y } = JSON.parse(readStored(key) ?? '{}') as Partial<Point>
    return typeof x === 'number' && typeof y === 'number' ? { x, y } : null
  } catch {
    return null
  }
}
