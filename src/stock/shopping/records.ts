import type { BaseUnit } from '../../recipes/records'
import type { PackageUnit } from '../units'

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
