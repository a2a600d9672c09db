import type { BaseUnit } from '../recipes/records'
import type { Warehouse } from './places/records'
import type { PackageUnit } from './units'

/**
 * A stock card: one good that the venue buys and keeps. Quantities are in its own unit, money in
 * the venue's currency.
 */
export interface StockProduct {
  id: string
  name: string
  /** What purchase receipts call it. */
  receiptName: string | null
  unit: PackageUnit
  quantity: number
  /** At this stock it goes on the shopping list; 0 is none. */
  minQuantity: number
  /** How far purchases refill; 0 is only up to the minimum. */
  parQuantity: number
  /** Units in one purchase pack; 1 when it is bought singly. */
  packSize: number
  packLabel: string
  /** What one unit costs; on cards from before net and gross were kept apart, the only price. */
  unitPrice?: number | null
  lastGrossPrice?: number | null
  /** Percent. */
  purchaseVatRate: number | null
  salePiecesPerUnit: number
  /** Served as it was bought: a bottle of water. */
  servedDirect: boolean
  purchaseDate: string | null
  expiryDate: string | null
  warehouseId: string | null
  warehouseName: string | null
  groupSlug: string | null
  categorySlug: string | null
  /** Typed freely, beside the one from the list of suppliers. */
  supplier: string | null
  supplierId: string | null
  supplierName: string | null
  notes: string | null
  barcode: string | null
  /** The recipe ingredient that it feeds. */
  ingredientId: string | null
  ingredientName: string | null
  ingredientUnit: BaseUnit | null
  /** How much of the ingredient one unit holds, in the ingredient's unit. */
  ingredientPerUnit: number | null
  /** It feeds an ingredient, but nobody has said how much one unit holds. */
  conversionPending: boolean
  /** Hidden cards are off the lists; their stock stays. */
  isActive: boolean
  editVersion: number
}

/** What its editor sends; null clears, and what isn't sent stays. */
export interface StockProductInput {
  name?: string
  unit?: PackageUnit
  quantity?: number
  editVersion?: number
  minQuantity?: number
  parQuantity?: number
  packSize?: number
  packLabel?: string
  /** The server keeps it as the last gross price and works out the net one. */
  grossPrice?: number | null
  purchaseVatRate?: number | null
  salePiecesPerUnit?: number
  servedDirect?: boolean
  purchaseDate?: string | null
  expiryDate?: string | null
  warehouseId?: string | null
  groupSlug?: string | null
  categorySlug?: string
  supplier?: string
  supplierId?: string | null
  notes?: string
  barcode?: string
  ingredientId?: string | null
  ingredientPerUnit?: number
}

/** What came in at one time and isn't used up. */
export interface StockBatch {
  id: string
  purchaseDate: string | null
  qty: number
  initialQty: number
  /** "legacy": from before net and gross prices were kept apart. */
  priceBasis?: 'net' | 'gross' | 'legacy'
  unitGross?: number | null
  unitNet?: number | null
  /** The price of a legacy batch. */
  unitPrice?: number | null
  /** "rr7" from a flat-rate farmer, "none", "zw", "np", "oo", or the letter of a rate. */
  vatCode: string | null
  /** Percent. */
  vatRate?: number | null
  /** The document named no rate, so the card's or its category's was taken. */
  vatAssumed: boolean
  expiryDate: string | null
  /** "transfer", "internal", "rr", "receipt", "stocktake", "initial" or another document. */
  sourceKind: string
  sourceName: string | null
}

export interface ProductMeta {
  warehouses: Pick<Warehouse, 'id' | 'name' | 'categorySlugs'>[]
  domains: string[]
  /** The first one is that of a new card. */
  units: PackageUnit[]
  categories: string[]
}

/** A card that waits for somebody to say what one unit holds. */
export interface PendingProduct {
  id: string
  name: string
  unit: PackageUnit
  ingredientName: string
  ingredientUnit: BaseUnit
}

export interface LowStockReply {
  products: {
    id: string
    name: string
    quantity: number
    minQuantity: number
    unit: PackageUnit
    shortfall: number
  }[]
  ingredients: {
    id: string
    name: string
    stockQuantity: number
    minQuantity: number
    unit: BaseUnit
    shortfall: number
  }[]
}

/** A card whose quantity isn't the sum of its batches. */
export interface StockDrift {
  id: string
  name: string
  unit?: PackageUnit
  quantity: number
  batches: number
  isActive: boolean
}

/** Which ingredient a new stock card probably feeds, the likeliest first. */
export interface SuggestLinkReply {
  candidates: { id: string; name: string; unit: BaseUnit }[]
  ingredientId: string | null
  ingredientName: string | null
  /** How much of it one unit of the card holds. */
  ingredientPerUnit: number | null
}
