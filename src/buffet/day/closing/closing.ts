import { roundTo2 } from '@/core/i18n/units'
import type { BuffetCloseLine, BuffetPlanItem } from '../records'

/** What became of a dish that guests didn't eat, in its own unit; null is not said yet. */
export type CloseFigures = Record<CloseField, number | null>

export const closeFields = ['returnedQty', 'staffQty', 'wasteQty'] as const
export type CloseField = (typeof closeFields)[number]

export const nothingLeft: CloseFigures = { returnedQty: 0, staffQty: 0, wasteQty: 0 }
export const nothingSaid: CloseFigures = { returnedQty: null, staffQty: null, wasteQty: null }

type Made = Pick<BuffetPlanItem, 'closed' | 'prepareTotal' | 'portionPerCover'>

const sumOf = (figures: CloseFigures, fields: readonly CloseField[] = closeFields) =>
  roundTo2(fields.reduce((sum, field) => sum + (figures[field] ?? 0), 0))

export function isSaid({ closed }: Made, figures: CloseFigures): boolean {
  return closed || closeFields.some((field) => figures[field] !== null)
}

export const isAllGone = (figures: CloseFigures) =>
  closeFields.every((field) => figures[field] === 0)

/** More is left than was made. */
export function isTooMuch({ prepareTotal }: Made, figures: CloseFigures): boolean {
  return (prepareTotal ?? null) !== null && sumOf(figures) > (prepareTotal ?? 0) + 1e-6
}

const portionOf = ({ portionPerCover }: Made) =>
  portionPerCover && portionPerCover > 0 ? portionPerCover : 1

/** As people count it at the buffet: in portions, where a dish has them. */
export function shownFigure(item: Made, figure: number | null): number | null {
  return figure === null ? null : roundTo2(figure / portionOf(item))
}

/** The most that a figure can be beside the two others, in the dish's own unit. */
function roomFor({ prepareTotal }: Made, figures: CloseFigures, field: CloseField) {
  if (prepareTotal === null || prepareTotal === undefined) return undefined
  const others = closeFields.filter((one) => one !== field)
  return Math.max(0, roundTo2(prepareTotal - sumOf(figures, others)))
}

export function shownRoom(item: Made, figures: CloseFigures, field: CloseField) {
  const room = roomFor(item, figures, field)
  return room === undefined ? undefined : roundTo2(room / portionOf(item))
}

/**
 * The figures with what somebody typed in one field. 6.67 portions of 150 g are all of 1000 g, and
 * not half a gram more; and what the field shows already stays what it is, to the gram.
 */
export function withTyped(
  item: Made,
  figures: CloseFigures,
  field: CloseField,
  typed: number | null,
): CloseFigures {
  if (typed === shownFigure(item, figures[field])) return figures
  const wanted = typed === null ? null : roundTo2(Math.max(0, typed) * portionOf(item))
  const room = roomFor(item, figures, field) ?? Infinity
  return { ...figures, [field]: wanted === null ? null : Math.min(wanted, room) }
}

export function closeLine(itemId: string, figures: CloseFigures): BuffetCloseLine {
  const { returnedQty, staffQty, wasteQty } = figures
  return {
    itemId,
    returnedQty: returnedQty ?? 0,
    staffQty: staffQty ?? 0,
    wasteQty: wasteQty ?? 0,
  }
}
