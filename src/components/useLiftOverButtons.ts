import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { pageZoom } from '@/core/look/pageZoom'

const gap = 8
/** Until then a dialog that opens is still on its way. */
const openingTime = 400

/**
 * How far a floating widget at the bottom must rise so that it doesn't lie on the buttons that end
 * the form of a field, such as "Save".
 */
export function useLiftOverButtons(
  widget: Readonly<Ref<HTMLElement | null>>,
  field: () => Element | null,
) {
  const lift = ref(0)
  let timer: ReturnType<typeof setTimeout> | undefined

  function measure() {
    const dialog = field()?.closest('.v-overlay__content')
    const buttons = dialog
      ? dialog.querySelectorAll('.v-card-actions')
      : document.querySelectorAll('[data-foot]')
    const { value: floating } = widget
    lift.value = floating ? Math.max(0, ...[...buttons].map((one) => overlap(floating, one))) : 0
  }

  function overlap(own: HTMLElement, buttons: Element): number {
    const zoom = pageZoom()
    const { left, right, height, bottom: raised } = own.getBoundingClientRect()
    const bottom = raised + lift.value * zoom
    const area = buttons.getBoundingClientRect()
    const isBeside = area.right <= left || area.left >= right
    const isAbove = area.bottom <= bottom - height || area.top >= bottom
    return isBeside || isAbove ? 0 : (bottom - area.top) / zoom + gap
  }

  watch(
    field,
    () => {
      clearTimeout(timer)
      timer = setTimeout(measure, openingTime)
    },
    { immediate: true },
  )
  onScopeDispose(() => clearTimeout(timer))

  return lift
}
