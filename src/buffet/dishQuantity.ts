import { roundMoney } from '../core/money.ts'

interface Portioned {
  portionPerCover: number | null
  /** Percent; missing is everybody. */
  takeRate?: number | null
}

/** How much of a dish so many guests need, in its unit; null where nobody has said its portion. */
export function dishQuantity({ portionPerCover, takeRate }: Portioned, covers: number) {
  if (!portionPerCover) return null
  // First to the cent, so that no binary crumb adds a gram.
  return Math.ceil(roundMoney((portionPerCover * (takeRate ?? 100) * covers) / 100))
}
