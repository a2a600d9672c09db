import { nextTick, onMounted, onScopeDispose } from 'vue'
import { prefersReducedMotion } from './reducedMotion'

/**
 * Lets a box grow and shrink with its content instead of jumping. The returned function is called
 * just before the content changes.
 */
export function useSmoothHeight(box: () => HTMLElement | null) {
  let restingHeight = 0
  let motion: Animation | undefined
  let announced = false

  function noteHeight() {
    if (!motion) restingHeight = box()?.offsetHeight ?? 0
  }

  function followContent() {
    announced = false
    const element = box()
    if (!element || prefersReducedMotion()) return
    const from = motion ? element.offsetHeight : restingHeight
    motion?.cancel()
    motion = undefined
    const to = element.offsetHeight
    if (Math.abs(to - from) < 1) return noteHeight()

    const frames = [from, to].map((height) => ({ height: `${height}px`, overflow: 'clip' }))
    const growth = element.animate(frames, { duration: 300, easing: 'cubic-bezier(0.2, 0, 0, 1)' })
    growth.onfinish = () => {
      motion = undefined
      noteHeight()
    }
    motion = growth
  }

  const resizes = new ResizeObserver(noteHeight)
  onMounted(() => {
    const element = box()
    if (element) resizes.observe(element)
    noteHeight()
  })
  onScopeDispose(() => resizes.disconnect())

  /** Many items may come and go at once; the height follows when all of them have. */
  return function contentChanges() {
    if (!announced) void nextTick(followContent)
    announced = true
  }
}
