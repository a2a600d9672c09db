import { computed, nextTick, shallowRef, type Ref } from 'vue'

/** A point of a map's visible area. */
export interface MapPoint {
  x: number
  y: number
}

interface MapZoomOptions {
  scroller: Readonly<Ref<HTMLElement | null>>
  /** The drawing inside the scroller. */
  canvas: Readonly<Ref<HTMLElement | null>>
  fit: () => number
  zoomable: () => boolean
  largest: () => number
}

/** How far a map is zoomed in, and what to do to stay at the same place while that changes. */
export function useMapZoom({ scroller, canvas, fit, zoomable, largest }: MapZoomOptions) {
  const zoom = shallowRef(1)
  const scale = computed(() => fit() * (zoomable() ? Math.min(zoom.value, largest()) : 1))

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
    zoom.value = Math.min(Math.max(value, 1), largest())
    await nextTick()
    scroller.value?.scrollTo({
      left: point.x * scale.value + (canvas.value?.offsetLeft ?? 0) - anchor.x,
      top: point.y * scale.value - anchor.y,
    })
  }

  return { zoom, scale, setZoom, planPointAt }
}
