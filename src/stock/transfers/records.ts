import type { PackageUnit } from '../units'

/** Goods that went from one venue of a network to another, as one of the two sees it. */
export interface StockTransfer {
  id: string
  number: number
  /** YYYY-MM-DD */
  date: string
  createdAt: string
  createdByName?: string
  direction: 'out' | 'in'
  fromVenueName: string
  toVenueName: string
  totalValue?: number
  lines: StockTransferLine[]
}

export interface StockTransferLine {
  name: string
  qty: number
  unit: PackageUnit
  /** The same as the receiving venue counts it. */
  toQty: number
  toUnit: PackageUnit
  value?: number
  /** The receiving venue had no card of it before. */
  createdCard: boolean
}

export interface StockTransferInput {
  toVenueId: string
  /** The document or the order that the goods came with. */
  sourcePurchaseId: string | null
  sourceOrderId: string | null
  lines: { productId: string; qty: number }[]
}

/** The card that a good gets at another venue; without one a new card is made there. */
export interface TransferMatch {
  productId: string
  toProductId?: string
  toName: string
  toUnit: PackageUnit
  /** Units there for one unit here. */
  factor: number
}
