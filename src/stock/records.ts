import type { BaseUnit } from '../recipes/records'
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
  unitPrice: number | null
  lastGrossPrice: number | null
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
  unitGross: number | null
  unitNet: number | null
  /** The price of a legacy batch. */
  unitPrice: number | null
  /** "rr7" from a flat-rate farmer, "none", "zw", "np", "oo", or the letter of a rate. */
  vatCode: string | null
  /** Percent. */
  vatRate: number | null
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

/** A place where stock is kept. */
export interface Warehouse {
  id: string
  name: string
  kind: WarehouseKind
  /** New cards of these categories go here. */
  categorySlugs: string[]
}

export type WarehouseKind =
  | 'fridge'
  | 'freezer'
  | 'dry'
  | 'cold_room'
  | 'veg'
  | 'cellar'
  | 'bar'
  | 'packaging'
  | 'chemical'
  | 'other'

type StoredCard = Pick<StockProduct, 'id' | 'name' | 'quantity' | 'unit'>

export interface WarehouseContents {
  locations: (Warehouse & { products: StoredCard[] })[]
  noLocation: StoredCard[]
}

export interface Supplier {
  id: string
  name: string
  nip: string
  street: string
  postalCode: string
  city: string
  contactName: string
  phone: string
  email: string
  acceptsEmailOrders: boolean
  /** Net; 0 is none. */
  minOrderValue: number
  /** Weekdays from 0, Sunday, joined by commas; empty without fixed days. */
  deliveryDays: string
  leadTimeDays: number
  notes: string
  /** Others get no orders. */
  isActive: boolean
  /** Stands for what the venue fetches itself. */
  isSelfPurchase: boolean
  /** How many cards name it. */
  productCount: number
}

export type SupplierInput = Partial<Omit<Supplier, 'id' | 'isSelfPurchase' | 'productCount'>>

/** A loss, or consumables taken from the store. */
export interface WriteOff {
  id: string
  type: WriteoffType
  name: string
  quantity: number
  /** A base unit or a package unit; dishes are counted in pieces. */
  unit: BaseUnit | PackageUnit
  stockDeducted: boolean
  /** What its goods cost. */
  costValue: number
  saleValue: number
  comment: string
  createdAt: string
  createdByName: string
  stationName: string
}

export type WriteoffType = 'waste' | 'staff' | 'shortage' | 'supply'

export type WriteoffTargetKind = 'menu_item' | 'product' | 'ingredient'

export interface WriteOffInput {
  type: WriteoffType
  targetKind: WriteoffTargetKind
  targetId: string
  quantity: number
  comment?: string
  /** The dish had been served, so its goods are off the stock already. */
  skipStock?: true
}

export interface WriteoffTargets {
  menuItems: { id: string; name: string }[]
  products: { id: string; name: string; unit: PackageUnit }[]
  ingredients: { id: string; name: string; unit: BaseUnit }[]
}

interface LossSum {
  count: number
  cost: number
}

export interface WriteoffReport {
  days: number
  totals: {
    waste: LossSum & { sale: number }
    staff: LossSum & { sale: number }
    shortage?: LossSum & { sale: number }
    all: LossSum
  }
  byItem: (LossSum & { name: string })[]
  byPerson: (LossSum & { name: string })[]
  byStation: (LossSum & { stationName: string })[]
}

/** A consumable that may be taken from the store. */
export interface SupplyTarget {
  id: string
  name: string
  unit: PackageUnit
  categorySlug: string
  quantity: number
}

export interface ShoppingList {
  /** To be bought now. */
  buy: ShoppingEntry[]
  /** Coming shortages, for the next order. */
  radar: ShoppingEntry[]
  /** On their way already. */
  ordered?: OrderedEntry[]
  counts: { buyTodo: number; radarTodo: number }
}

interface ShoppingNeed {
  id: string
  name: string
  buyAmount?: number | null
  buyUnit?: PackageUnit
  /** The need in the unit of recipes, where no purchase amount is known. */
  rawAmount?: number | null
  rawUnit?: BaseUnit
  /** A catering event that it is for. */
  eventId?: string
}

export interface ShoppingEntry extends ShoppingNeed {
  /** Everything but "todo" is done. */
  status: 'todo' | 'bought' | 'received' | 'ordered'
  source: 'manual' | 'buffet' | 'stock'
  /** The least that may be bought. */
  minAmount?: number | null
  packs?: number
  packLabel?: string
  categorySlug?: string | null
  worst?: 'critical'
  eventName?: string
  note?: string
  /** No stock card exists for it. */
  needsCard?: boolean
  ingredientId?: string | null
  refType?: string
  refId?: string
  /** YYYY-MM-DD */
  buyFrom?: string
  buyBy?: string
  /** Moved by hand to the other list. */
  promoted?: boolean
  demoted?: boolean
  /** Of an order that came in part, and what was ordered. */
  receivedAmount?: number
  partialFrom?: number
  productId?: string
  productName?: string
  supplierId?: string
  supplierName?: string
  orderedAt?: string
  bought?: boolean
}

export interface OrderedEntry extends ShoppingNeed {
  purchaseOrderId: string
  orderedAt: string
  supplierName: string
  expectedAt?: string
  lateDays?: number
}

/** How many portions of a dish the stock allows, and what limits them. */
export interface MenuAvailability {
  menuItemId: string
  name: string
  isAvailable: boolean
  portions: number | null
  /** Those that remain once the orders in progress are served. */
  sellable?: number | null
  potPortions?: number
  limiting: {
    /** The dish's own id when its pot is the limit. */
    ingredientId: string
    name: string
    unit: BaseUnit | 'porcja'
    available: number
    perPortion: number
  } | null
}

/** A dish under watch: from which number of portions on its goods are to be bought. */
export interface RestockItem {
  id: string
  name: string
  prepKind: 'kitchen' | 'bar' | ''
  isAvailable: boolean
  /** Served straight from the store; its card has the minimum. */
  direct: boolean
  stockMonitored: boolean
  portions: number | null
  minPortions: number
  criticalPortions: number
  status: RestockStatus
}

export type RestockStatus = 'disabled' | 'direct' | 'off' | 'na' | 'critical' | 'low' | 'ok'

export interface RestockReply {
  categories: { id: string; name: string; items: RestockItem[] }[]
  summary: { lowCount: number; criticalCount: number; monitoredCount: number }
}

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

/** Which ingredient a new stock card probably feeds, the likeliest first. */
export interface SuggestLinkReply {
  candidates: { id: string; name: string; unit: BaseUnit }[]
  ingredientId: string | null
  ingredientName: string | null
  /** How much of it one unit of the card holds. */
  ingredientPerUnit: number | null
}
