/*
 * Holds the scale of the plan: the one that fits its width until the user zooms, then the chosen
 * one, until `fitWidth` or a change of room drops it. Both are kept within `zoomLimits`.
 */
import { computed, nextTick, onMounted, ref, watch, type Ref } from 'vue'
import { pageZoom } from '@/core/look/pageZoom'
import { onWindowEvent } from '@/core/onWindowEvent'
import type { FloorRoom } from '../records'
import { outerSize } from '../roomMapScale'

export const zoomLimits = { least: 0.02, most: 2 }

/** How large the plan is drawn in its scrolling area: at 1, a centimetre is a pixel. */
export function usePlanZoom(
  scroller: Readonly<Ref<HTMLElement | null>>,
  room: () => Pick<FloorRoom, 'width' | 'height'>,
) {
  const width = ref(0)
  const chosen = ref<number>()
  // The walls count too: a room 1000 wide measures 1080 outside, so 540 px give 0.5.
  const fit = computed(() => within(width.value / outerSize(room()).width))
  const zoom = computed({
    get: () => chosen.value ?? fit.value,
    set: (value) => (chosen.value = within(value)),
  })

  function measure() {
    // A canvas that isn't shown has no width.
    width.value = scroller.value?.clientWidth || width.value
  }
  onMounted(measure)
  onWindowEvent('resize', measure)

  function fitWidth() {
    measure()
    chosen.value = undefined
  }
  watch(room, fitWidth)

  /** Zooms about a point of the visible area, which stays where it is. */
  async function zoomBy(factor: number, x?: number, y?: number) {
    const area = scroller.value
    if (!area) return
    const [atX, atY] = [x ?? area.clientWidth / 2, y ?? area.clientHeight / 2]
    const { scrollLeft, scrollTop } = area
    const before = zoom.value
    zoom.value = before * factor
    // Taken from the zoom after clamping: from 1.9, a factor of 1.1 stops at 2 and grows by only
    // 1.05.
    const growth = zoom.value / before
    if (growth === 1) return
    // The plan must have its new size first, or the scroll would be cut off at the old extent.
    await nextTick()
    // With scrollLeft 100, atX 50 and growth 2, the point at 150 moves to 300, so scrolling to 250
    // keeps it at 50.
    area.scrollTo((scrollLeft + atX) * growth - atX, (scrollTop + atY) * growth - atY)
  }

  function turnWheel(event: WheelEvent) {
    const { left = 0, top = 0 } = scroller.value?.getBoundingClientRect() ?? {}
    const magnified = pageZoom()
    const [x, y] = [(event.clientX - left) / magnified, (event.clientY - top) / magnified]
    return zoomBy(event.deltaY < 0 ? 1.1 : 0.9, x, y)
  }

  return { zoom, fitWidth, zoomBy, turnWheel }
}

function within(value: number): number {
  return Math.min(Math.max(value, zoomLimits.least), zoomLimits.most)
}
