import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { pageZoom } from '@/core/look/pageZoom'

const gap = 8
/** Save bars and a dialog's buttons come and go while a field has the focus. */
const lookEvery = 200
/** What a widget may not lie on: the field's own line, with the buttons that belong to it. */
const fieldLine = '.number-field__row, .v-input, .voice-field'
/** The buttons that end a form, and beside them why it wasn't saved. */
const endOfForm = '[data-foot], .failure'

/**
 * How far a floating widget must rise so that it lies neither on the field that it serves nor on
 * what ends the field's form: "Save", and why it failed. Without a field it stays where it is.
 */
export function useKeepClear(
  widget: Readonly<Ref<HTMLElement | null>>,
  field: () => Element | null,
) {
  const lift = ref(0)
  let timer: ReturnType<typeof setInterval> | undefined

  function measure() {
    const { value: floating } = widget
    const served = field()
    if (!floating || !served) return
    const zoom = pageZoom()
    const { left, right, height, bottom } = floating.getBoundingClientRect()
    const start = bottom + lift.value * zoom
    const line = (served.closest(fieldLine) ?? served).getBoundingClientRect()
    const inTheWay = [...buttonsOf(served)].map((one) => one.getBoundingClientRect())
    // Nobody rises over a whole page of text.
    if (line.height < 2 * height) inTheWay.push(line)
    inTheWay.sort((one, other) => other.bottom - one.bottom)
    let end = start
    for (const area of inTheWay) {
      if (area.right <= left || area.left >= right) continue
      if (area.top < end && area.bottom > end - height) end = area.top - gap * zoom
    }
    // At the top of a low window there is nowhere to go.
    lift.value = end < height ? 0 : (start - end) / zoom
  }

  watch(
    () => !!field(),
    (isServing) => {
      clearInterval(timer)
      lift.value = 0
      if (!isServing) return
      measure()
      timer = setInterval(measure, lookEvery)
    },
    { immediate: true, flush: 'post' },
  )
  onScopeDispose(() => clearInterval(timer))

  return lift
}

function buttonsOf(field: Element): Iterable<Element> {
  const dialog = field.closest('.v-overlay__content')
  return dialog
    ? dialog.querySelectorAll(`${endOfForm}, .v-card-actions`)
    : document.querySelectorAll(endOfForm)
}
