import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import type { FloorElement } from './records'
import { placesToDraw } from './seatLayout'
import { turned } from './turned'

/** One drawn bar stool, in the counter's own plan units; it turns with the counter. */
interface StoolSpot {
  left: number
  top: number
  /** Diameter. */
  d: number
  /** From 1. */
  n: number
}

type BarCounter = Pick<
  FloorElement,
  'type' | 'barSeating' | 'barCapacity' | 'width' | 'height' | 'rotation'
>

const distance = 5

/** The stools of a counter that seats guests: a row below it, or a column right of a tall one. */
export function barStoolLayout(counter: BarCounter): StoolSpot[] {
  if (counter.type !== 'bar_counter' || !counter.barSeating) return []
  const count = placesToDraw(counter.barCapacity)
  const { width, height, rotation } = counter
  const flat = width >= height
  const length = flat ? width : height
  const d = Math.min(30, (length / count) * 0.9)
  const spots = Array.from({ length: count }, (_, index) => {
    const along = (length * (index + 0.5)) / count - d / 2
    const [left, top] = flat ? [along, height + distance] : [width + distance, along]
    const [x, y] = turned(left + d / 2 - width / 2, top + d / 2 - height / 2, rotation)
    return { left, top, d, x, y }
  })
  return [...spots]
    .sort((a, b) => (Math.abs(a.x - b.x) > 0.5 ? a.x - b.x : a.y - b.y))
    .map(({ left, top, d: diameter }, index) => ({ left, top, d: diameter, n: index + 1 }))
}

/** "Bar 1 · Hoker 3": a stool as order texts and queues name it. */
export function stoolLabel(
  labels: Labels,
  barLabel: string | null | undefined,
  stoolNo: number | null | undefined,
): string {
  const bar = barLabel || labels.ELEM_BAR_COUNTER
  if (stoolNo === null || stoolNo === undefined) return bar
  return `${bar} · ${fillText(labels.STOOL_NO, { '{n}': String(stoolNo) })}`
}
