import { roundMoney } from '../../core/money'
import type { StaffDiscountOffer } from './records'

interface Line {
  qty: number
  unitPrice: number
}

/**
 * What a staff discount takes off so many pieces of a line. It is rounded for each piece, halves
 * up, and a piece never costs less than nothing.
 */
export function staffLineDiscount(
  { benefit, value }: Pick<StaffDiscountOffer, 'benefit' | 'value'>,
  { qty, unitPrice }: Line,
  pieces: number | null | undefined = qty,
): number {
  const perPiece = benefit === 'percent' ? (unitPrice * value) / 100 : Math.min(value, unitPrice)
  const given = roundMoney(perPiece) * discountedPieces(qty, pieces)
  return roundMoney(Math.min(given, unitPrice * qty))
}

/** Whole pieces, at least one and at most those of the line. */
export function discountedPieces(qty: number, chosen: number | null | undefined): number {
  return Math.max(1, Math.min(qty, Math.floor(chosen ?? qty)))
}
