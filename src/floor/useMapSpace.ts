import { onMounted, onScopeDispose, shallowRef, type Ref } from 'vue'
import { pageZoom } from '@/core/look/pageZoom'
import { onWindowEvent } from '@/core/onWindowEvent'
import type { MapSpace } from './roomMapScale'

/** The space that a map has on screen, current while its screen is resized. */
export function useMapSpace(wrapper: Readonly<Ref<HTMLElement | null>>): Readonly<Ref<MapSpace>> {
  const space = shallowRef<MapSpace>({ width: 900, windowHeight: windowHeight(), outerScale: 1 })

  function measure() {
    const layoutWidth = wrapper.value?.offsetWidth
    // A map on a hidden pane has no width; it keeps the last one until it is shown again.
    if (!wrapper.value || !layoutWidth) return
    const outerScale = wrapper.value.getBoundingClientRect().width / layoutWidth
    space.value = { width: layoutWidth, windowHeight: windowHeight(), outerScale }
  }

  const observer = new ResizeObserver(measure)
  onMounted(() => {
    measure()
    if (wrapper.value) observer.observe(wrapper.value)
  })
  onScopeDispose(() => observer.disconnect())
  onWindowEvent('resize', measure)
  return space
}

function windowHeight() {
  return innerHeight / pageZoom()
}
