import type { BaseUnit } from '../../recipes/records'
import type { PackageUnit } from '../units'
import type { PackName } from './packNames'

/** What can be asked about all stock cards at once. */
export type StockBulkDimension = 'min' | 'pack' | 'supplier' | 'place' | 'link' | 'weight' | 'price'

export interface StockBulkBoard {
  dimensions: StockBulkDimension[]
  categories: StockBulkGroup[]
  suppliers: { id: string; name: string; isSelfPurchase: boolean }[]
  warehouses: { id: string; name: string }[]
  ingredients: { id: string; name: string; unit: BaseUnit }[]
  /** Only a venue that is being set up has its prices estimated. */
  aiPriceAllowed: boolean
}

/** The cards of one category; the slug is empty for those without one. */
export interface StockBulkGroup {
  slug: string
  /** Of the cards that have none of their own. */
  supplierId: string | null
  items: StockBulkItem[]
}

export interface StockBulkItem {
  id: string
  name: string
  unit: PackageUnit
  quantity: number
  /** 0 is none. */
  minQuantity: number
  /** How far purchases refill; 0 is only up to the minimum. */
  parQuantity: number
  /** 1 when it is bought singly. */
  packSize: number
  packLabel: string
  supplierId: string | null
  warehouseId: string | null
  ingredientId: string | null
  ingredientName: string | null
  ingredientUnit: BaseUnit | null
  /** Of the ingredient as a whole, in its own unit. */
  ingredientMinQuantity: number
  ingredientPerUnit: number | null
  conversionPending: boolean
  unitPrice: number | null
  grossPrice: number | null
  /** From before net and gross were kept apart. */
  priceLegacy: boolean
  unitPriceEstimated: boolean
  /** Null for what no dish needs; "leftover" when its ingredient has other cards. */
  linkKind: 'unlinked' | 'leftover' | 'linked' | null
  /** Somebody said that it feeds no ingredient. */
  ingredientDecided: boolean
  removable: boolean
}

/** What is said for all cards of a category; null takes the value away. */
export interface StockGroupAnswer {
  minQuantity?: number | null
  parQuantity?: number | null
  packSize?: number | null
  supplierId?: string | null
  warehouseId?: string | null
}

/** What is said for one card; null takes the value away. */
export interface StockCardAnswer extends StockGroupAnswer {
  packLabel?: string
  ingredientId?: string | null
  decidedNone?: boolean
  ingredientPerUnit?: number | null
  /** Gross. */
  unitPrice?: number | null
  unitPriceEstimated?: boolean
}

export interface StockBulkPatch {
  groups: (StockGroupAnswer & { categorySlug: string; onlyEmpty: boolean })[]
  items: (StockCardAnswer & { productId: string })[]
}

export interface StockHideReply {
  hidden: number
  /** They have stock or a history, or are the only ones of their ingredient. */
  kept: { name: string }[]
  board: StockBulkBoard
}

interface Proposal {
  /** What the assistant says of it. */
  note?: string
}

export interface PackProposal extends Proposal {
  packs: { productId: string; packSize: number; packLabelKey: PackName }[]
}

export interface WeightProposal extends Proposal {
  weights: { productId: string; ingredientPerUnit: number }[]
}

export interface PriceProposal extends Proposal {
  prices: { productId: string; grossPrice?: number | null; unitPrice?: number | null }[]
}

export interface LinkProposal extends Proposal {
  links: { productId: string; ingredientId: string }[]
}
