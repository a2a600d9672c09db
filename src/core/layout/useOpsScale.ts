import { computed, ref } from 'vue'
import { pageZoom } from '../look/pageZoom'
import { onWindowEvent } from '../onWindowEvent'
import { opsZoom } from './opsZoom'
import { useOpsScaleStep } from './useOpsScaleStep'

const windowWidth = ref(1280)

function measureWindow() {
  windowWidth.value = innerWidth
}

/**
 * Zooms a canvas that is laid out for one width to the window it stands in. What must keep its size
 * on screen inside it divides that size by `--ops-zoom`.
 */
export function useOpsScale(canvasWidth = 760) {
  const { step } = useOpsScaleStep()
  const zoom = computed(() => opsZoom(windowWidth.value, canvasWidth, step.value, pageZoom()))

  measureWindow()
  onWindowEvent('resize', measureWindow)

  return {
    step,
    zoom,
    zoomStyle: computed(() => ({ zoom: zoom.value, '--ops-zoom': String(zoom.value) })),
  }
}
