import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { liesBeneath } from '@/core/layout/liesBeneath'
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
 * How far a floating widget must move so that it lies neither on the field that it serves nor on
 * what ends the field's form: "Save", and why it failed. It lies on no other control either, nor on the
 * figures at the end of a row, if there is a place between them. Without a field it stays where it is.
 */
export function useKeepClear(
  widget: Readonly<Ref<HTMLElement | null>>,
  field: () => Element | null,
) {
  /** Upwards and to the left (px). */
  const moved = ref<Move>({ up: 0, aside: 0 })
  let timer: ReturnType<typeof setInterval> | undefined
  let seenAt = NaN
  let hasPlace = false

  function measure() {
    const { value: floating } = widget
    const served = field()
    if (!floating || !served) return
    const zoom = pageZoom()
    const now = { up: moved.value.up * zoom, aside: moved.value.aside * zoom }
    const { left, bottom, width, height } = floating.getBoundingClientRect()
    const start = new DOMRect(left + now.aside, bottom + now.up - height, width, height)
    const line = (served.closest(fieldLine) ?? served).getBoundingClientRect()
    const least = clearOf(start, line, buttonsOf(served), gap * zoom)
    const isAtRest = seenAt === line.top
    seenAt = line.top
    // While the page moves under it, it stays.
    if (!isAtRest && now.up >= least) return
    const { up, aside } = freePlace(floating, start, least, now, hasPlace)
    hasPlace = isAtRest
    if (up !== now.up || aside !== now.aside) moved.value = { up: up / zoom, aside: aside / zoom }
  }

  watch(
    () => !!field(),
    (isServing) => {
      clearInterval(timer)
      moved.value = { up: 0, aside: 0 }
      hasPlace = false
      if (!isServing) return
      measure()
      timer = setInterval(measure, lookEvery)
    },
    { immediate: true, flush: 'post' },
  )
  // It has its size, and with it its place, only once it is shown: until the next look it would lie
  // on "Save".
  const ownSize = new ResizeObserver(measure)
  watch(widget, (floating) => floating && ownSize.observe(floating), { immediate: true })
  onScopeDispose(() => {
    clearInterval(timer)
    ownSize.disconnect()
  })

  return moved
}

interface Move {
  up: number
  aside: number
}

/** How far it must rise from its start at least. */
function clearOf(start: DOMRect, line: DOMRect, buttons: Iterable<Element>, room: number): number {
  const inTheWay = [...buttons].map((one) => one.getBoundingClientRect())
  // Nobody rises over a whole page of text.
  if (line.height < 2 * start.height) inTheWay.push(line)
  inTheWay.sort((one, other) => other.bottom - one.bottom)
  let end = start.bottom
  for (const area of inTheWay) {
    if (area.right <= start.left || area.left >= start.right) continue
    if (area.top < end && area.bottom > end - start.height) end = area.top - room
  }
  // At the top of a low window there is nowhere to go.
  return end < start.height ? 0 : start.bottom - end
}

/**
 * Where it covers nothing, else no control: as near as can be, and where it must be if there is no such
 * place. Once it has its place it stays there, whatever words come below it.
 */
function freePlace(
  floating: HTMLElement,
  start: DOMRect,
  least: number,
  now: Move,
  hasPlace: boolean,
): Move {
  let onWords: Move | null = null
  const covered = (move: Move) => {
    const { left, top, width, height } = start
    const found = liesBeneath(
      floating,
      new DOMRect(left - move.aside, top - move.up, width, height),
    )
    if (found && !found.isControl) onWords ??= move
    return found
  }
  if (now.up >= least) {
    const found = covered(now)
    if (!found || (hasPlace && !found.isControl)) return now
  }
  for (let up = least; up < least + 2 * start.height && up < start.top;) {
    const found = covered({ up, aside: 0 })
    if (!found) return { up, aside: 0 }
    up = Math.max(up + step, start.bottom - found.area.top)
  }
  for (let aside = step; aside < start.left;) {
    const found = covered({ up: least, aside })
    if (!found) return { up: least, aside }
    aside = Math.max(aside + step, start.right - found.area.left)
  }
  return onWords ?? { up: least, aside: 0 }
}

function buttonsOf(field: Element): Iterable<Element> {
  const dialog = field.closest('.v-overlay__content')
  return dialog
    ? dialog.querySelectorAll(`${endOfForm}, .v-card-actions`)
    : document.querySelectorAll(endOfForm)
}
