import {
  getCurrentInstance,
  onScopeDispose,
  readonly,
  ref,
  toValue,
  watch,
  type MaybeRefOrGetter,
  type Ref,
} from 'vue'
import { prefersReducedMotion } from './reducedMotion'
import { slidePanes, type SlideDirection } from './slidePanes'

/**
 * Slides the panes (`class="tab-pane"`) of a tabbed screen sideways, the way the tabs lie. Returns
 * the direction while they move, for the screen's `data-tab-dir`. The panes are looked for in the
 * component's root element; a dialog, whose content stands elsewhere, passes an element around them.
 */
export function useTabSlide(
  tab: Ref<unknown> | (() => unknown),
  order: MaybeRefOrGetter<readonly unknown[]>,
  around?: Readonly<Ref<HTMLElement | null>>,
) {
  const direction = ref<SlideDirection>()
  const component = getCurrentInstance()
  let stopSlide: (() => void) | undefined

  function screen(): HTMLElement | null {
    if (around) return around.value
    const root: unknown = component?.proxy?.$el
    return root instanceof HTMLElement ? root : null
  }

  function slide(next: unknown, previous: unknown) {
    stopSlide?.()
    const tabs = toValue(order)
    const from = tabs.indexOf(previous)
    const to = tabs.indexOf(next)
    direction.value = to >= 0 && to < from ? 'prev' : 'next'
    const panes = screen()
    if (!panes || prefersReducedMotion()) return
    stopSlide = slidePanes(panes, direction.value, () => {
      direction.value = undefined
    })
  }

  // The old panes must be copied before the screen redraws.
  watch(tab, slide, { flush: 'sync' })
  onScopeDispose(() => stopSlide?.())

  return readonly(direction)
}
