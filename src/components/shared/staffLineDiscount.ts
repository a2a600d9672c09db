import type { StaffDiscountOffer } from './discountRecords'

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
  const unit = cents(unitPrice)
  const perPiece =
    benefit === 'percent' ? roundHalfUp((unit * value) / 100) : Math.min(cents(value), unit)
  return Math.min(perPiece * discountedPieces(qty, pieces), unit * qty) / 100
}

/** Whole pieces, at least one and at most those of the line. */
export function discountedPieces(qty: number, chosen: number | null | undefined): number {
  return Math.max(1, Math.min(qty, Math.floor(chosen ?? qty)))
}

function cents(amount: number): number {
  return roundHalfUp(amount * 100)
}

/** 1.005 × 100 lies a hair below its half in binary. */
function roundHalfUp(number: number): number {
  return Math.round(Number(number.toPrecision(15)))
}
