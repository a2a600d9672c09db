import { computed, nextTick, shallowRef, type Ref } from 'vue'
import { clamp } from '@/core/clamp'

/** A point of a map's visible area, or of the plan on it. */
export interface MapPoint {
  x: number
  y: number
}

interface MapZoomOptions {
  scroller: Readonly<Ref<HTMLElement | null>>
  /** The drawing inside the scroller. */
  canvas: Readonly<Ref<HTMLElement | null>>
  size: () => { width: number; height: number }
  maxHeight: () => number
  fit: () => number
  zoomable: () => boolean
  largest: () => number
}

/** How far a map is zoomed in, and what to do to stay at the same place while that changes. */
export function useMapZoom(options: MapZoomOptions) {
  const { scroller, canvas, size, maxHeight, fit, zoomable, largest } = options
  const zoom = shallowRef(1)
  const scale = computed(() => scaleAt(zoom.value))

  /**
   * The drawing while two fingers hold it. It then follows them by this transform alone; its
   * measures, the scroll position and the small print are set when they let go.
   */
  const held = shallowRef<{ zoom: number; anchor: MapPoint; point: MapPoint } | null>(null)

  function scaleAt(value: number) {
    return fit() * (zoomable() ? Math.min(value, largest()) : 1)
  }

  /** The plan point that lies under a point of the visible area. */
  function planPointAt({ x, y }: MapPoint): MapPoint {
    const { scrollLeft = 0, scrollTop = 0 } = scroller.value ?? {}
    const { offsetLeft = 0 } = canvas.value ?? {}
    return { x: (scrollLeft + x - offsetLeft) / scale.value, y: (scrollTop + y) / scale.value }
  }

  function middle(): MapPoint {
    const { clientWidth = 0, clientHeight = 0 } = scroller.value ?? {}
    return { x: clientWidth / 2, y: clientHeight / 2 }
  }

  /** Zooms so that `point` of the plan stays, or comes to lie, under the anchor. */
  async function setZoom(value: number, anchor = middle(), point = planPointAt(anchor)) {
    zoom.value = clamp(value, 1, largest())
    await nextTick()
    scroller.value?.scrollTo({
      left: point.x * scale.value + (canvas.value?.offsetLeft ?? 0) - anchor.x,
      top: point.y * scale.value - anchor.y,
    })
  }

  function hold(value: number, anchor: MapPoint, point: MapPoint) {
    held.value = { zoom: clamp(value, 1, largest()), anchor, point }
  }

  function letGo() {
    const last = held.value
    held.value = null
    if (last) void setZoom(last.zoom, last.anchor, last.point)
  }

  const transform = computed(() => {
    const area = scroller.value
    if (!held.value || !area || !canvas.value) return `scale(${scale.value})`
    const { anchor, point } = held.value
    const heldScale = scaleAt(held.value.zoom)
    const [width, height] = [size().width * heldScale, size().height * heldScale]
    const margin = Math.max(0, (area.clientWidth - width) / 2)
    // Where the scroller will stand afterwards: never beyond the plan's edges.
    const left = clamp(point.x * heldScale + margin - anchor.x, 0, width - area.clientWidth)
    const top = clamp(point.y * heldScale - anchor.y, 0, height - maxHeight())
    const x = margin - left - canvas.value.offsetLeft + area.scrollLeft
    const y = area.scrollTop - top
    return `translate(${x}px, ${y}px) scale(${heldScale})`
  })

  return { zoom, scale, transform, held, setZoom, planPointAt, hold, letGo }
}

/** The lowest value wins where the highest lies below it. */
