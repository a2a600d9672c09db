import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { controlBeneath } from '@/core/layout/controlBeneath'
import { pageZoom } from '@/core/look/pageZoom'

const gap = 8
/** Save bars and a dialog's buttons come and go while a field has the focus. */
const lookEvery = 200
/** What a widget may not lie on: the field's own line, with the buttons that belong to it. */
const fieldLine = '.number-field__row, .v-input, .voice-field'
/** So far (px) a free place is looked for at a time. */
const step = 12
/** The buttons that end a form, and beside them why it wasn't saved. */
const endOfForm = '[data-foot], .failure'

/**
 * How far a floating widget must rise so that it lies neither on the field that it serves nor on
 * what ends the field's form: "Save", and why it failed, and on no other control if there is a place
 * between them. Without a field it stays where it is.
 */
export function useKeepClear(
  widget: Readonly<Ref<HTMLElement | null>>,
  field: () => Element | null,
) {
  const lift = ref(0)
  let timer: ReturnType<typeof setInterval> | undefined
  let seenAt = NaN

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
    const least = end < height ? 0 : start - end
    const rests = seenAt === line.top
    seenAt = line.top
    // While the page moves under it, it stays.
    if (!rests && lift.value * zoom >= least) return
    lift.value = freeLift(floating, { start, least, current: lift.value * zoom }) / zoom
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

/** The least lift at which it covers no control; the one that must be where all of the way is full. */
function freeLift(
  floating: HTMLElement,
  { start, least, current }: { start: number; least: number; current: number },
) {
  const { left, width, height } = floating.getBoundingClientRect()
  const isFree = (lift: number) =>
    !controlBeneath(floating, new DOMRect(left, start - lift - height, width, height))
  if (current >= least && isFree(current)) return current
  for (let lift = least; lift < start - height; lift += step) if (isFree(lift)) return lift
  return least
}

function buttonsOf(field: Element): Iterable<Element> {
  const dialog = field.closest('.v-overlay__content')
  return dialog
    ? dialog.querySelectorAll(`${endOfForm}, .v-card-actions`)
    : document.querySelectorAll(endOfForm)
}
