import { onScopeDispose, watch, type Ref } from 'vue'
import { pageZoom } from '@/core/look/pageZoom'
import { useRestingHands } from '@/core/motion/useRestingHands'

/** Between the taps of somebody who is at work there is less time than this (ms). */
const pauseAfterTap = 700

/**
 * Moves the page and its dialogs down by what stands above them (`--notices-h`), so that nothing is
 * covered. That waits for a pause between taps: no button slips away from under a finger.
 */
export function useNoticeRoom(bar: Readonly<Ref<HTMLElement | null>>) {
  const root = document.documentElement
  let height = 0

  const fit = useRestingHands(pauseAfterTap, () => {
    const measured = bar.value?.offsetHeight ?? 0
    if (measured === height) return
    root.style.setProperty('--notices-h', `${measured}px`)
    // Somebody who reads further down goes on reading.
    if (scrollY > 0) scrollBy({ top: (measured - height) * pageZoom(), behavior: 'instant' })
    height = measured
  })

  const resizes = new ResizeObserver(fit)
  watch(
    bar,
    (shown) => {
      resizes.disconnect()
      if (shown) resizes.observe(shown)
      else fit()
    },
    { flush: 'post' },
  )
  onScopeDispose(() => {
    resizes.disconnect()
    root.style.removeProperty('--notices-h')
  })
}
